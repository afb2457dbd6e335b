/*
 * Checks the projection of a View by plain calculation, without a host. Project gives a place in
 * the picture from 0 to 1, with y growing downwards, and takes the ratio of width to height as an
 * optional second argument. The shared Views cover a straight, a turned, a perspective and a
 * look-at view, so one rule is tested on all of them.
 */
namespace Starveil.Engine.Tests;

public sealed class ViewTests
{
    private const float Wide = 2;

    public static readonly TheoryData<View> Views =
    [
        new View(new(3, -2, 1), Quaternion.Identity, 5),
        new View(new(3, -2, 1), Quaternion.CreateFromYawPitchRoll(0.4f, -0.3f, 0.2f), 5),
        new View(new(3, -2, 1), Quaternion.CreateFromYawPitchRoll(0.4f, -0.3f, 0.2f), 5, FieldOfView: 40),
        View.From(new(0, 4, 9), Vector3.Zero, 2),
    ];

    [Theory]
    [MemberData(nameof(Views))]
    public void TheTargetIsInTheMiddleAndSizeIsHalfTheHeight(View view)
    {
        // The axes of the view itself, so that the edges can be found however it is turned.
        var up = Vector3.Transform(Vector3.UnitY, view.Rotation);
        var right = Vector3.Transform(Vector3.UnitX, view.Rotation);

        AssertNear(new(0.5f, 0.5f), view.Project(view.Target, Wide));
        // One Size above the target is the upper edge. To the side, the edge is further away by
        // the ratio, here twice. This holds in perspective too, because both points are as deep as
        // the target.
        AssertNear(new(0.5f, 0), view.Project(view.Target + up * view.Size, Wide));
        AssertNear(new(1, 0.5f), view.Project(view.Target + right * view.Size * Wide, Wide));
    }

    [Fact]
    public void OnlyPerspectiveMakesFarThingsSmaller()
    {
        var point = new Vector3(1, 0, -5);
        var flat = new View(Vector3.Zero, Quaternion.Identity, 2);

        // The depth of -5 has no effect here: 1 of a half width of 2 gives 0.5 + 0.25.
        AssertNear(new(0.75f, 0.5f), flat.Project(point));
        Assert.InRange((flat with { FieldOfView = 40 }).Project(point).X, 0.51f, 0.7f);
    }

    [Fact]
    public void AMirroredViewShowsTheReflectionInTheFloor()
    {
        var view = View.From(new(0, 3, 9), new(0, 1, 0), 3);
        var mirrored = view.Mirrored(floor: -1);

        // Upside down, a point in the mirrored picture lies where its mirror image lies in the picture itself.
        var seen = mirrored.Project(new(0.5f, 2, 0.3f));
        // Reflected in a floor at -1, the height 2 becomes -2 - 2 = -4.
        AssertNear(view.Project(new(0.5f, -4, 0.3f)), seen with { Y = 1 - seen.Y });
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 1e-3f, $"{actual} is not {expected}");
}
