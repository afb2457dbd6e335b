using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Fills the screen behind the menus with a jewel on its stand and, where one is wanted, with a room around it.</summary>
public sealed class JewelScenery : Element
{
    /// <summary>Where the stand touches the floor, and the room for it and the jewel above that place.</summary>
    /// <param name="Below">Room for the front of a wide stand.</param>
    public readonly record struct Spot(Vector2 Foot, Vector2 Extent, float Below = float.PositiveInfinity);

    /// <summary>In the alcove of the home screen, which is painted there.</summary>
    public static readonly Spot Alcove = new(new(540, 1090), new(720, 640), Below: 112);

    /// <summary>On the bench, with room for tasks around and below.</summary>
    public static readonly Spot Bench = new(new(540, 1240), new(760, 640), Below: 170);

    /// <summary>Alone on the screen.</summary>
    public static readonly Spot Hall = new(new(540, 1330), new(900, 800));

    private const float SecondsOfMove = 0.35f, SecondsOfFade = 0.25f, WallAboveFoot = 130;

    private readonly RoomBackdrop m_Room = new() { Alpha = 0 };
    private readonly JewelDisplay m_Display = new() { Anchors = Anchors.TopLeft, Pivot = new(0.5f, 1) };

    public JewelScenery()
    {
        Name = "Scenery";
        Children = [m_Room, m_Display, new DragSurface(), m_Making, m_Worth, m_SkipHint];
        StandAt(Alcove);
    }

    /// <summary>Covers everything else while a step is made.</summary>
    public StepMaking m_Making { get; } = new();

    public JewelWorth m_Worth { get; } = new();
    public ClickAgainToSkipHandler m_SkipHint { get; } = new();

    /// <summary>Whose picture is shown; null for none.</summary>
    public Jewel? Jewel
    {
        get => m_Display.Jewel;
        set => m_Display.Jewel = value;
    }

    /// <inheritdoc cref="JewelDisplay.FindStep"/>
    public Vector2? FindStep(int step, Vector2 label) => m_Display.FindStep(step, label);

    /// <summary>Gets a room ready in which the jewel will be shown soon.</summary>
    public void Prepare(Spot place, Room room) => m_Room.Prepare(room, place.Foot.Y - WallAboveFoot);

    /// <summary>Puts the jewel somewhere else, into a room or, without one, in front of whatever lies behind.</summary>
    public void Present(Spot place, Room? room, bool instant)
    {
        // A move that is under way ends here.
        m_Room.KillTweens();
        m_Display.KillTweens();
        var (foot, size) = (m_Display.Position, m_Display.FitInto(m_Display.Size) * m_Display.Scale.X);
        StandAt(place);
        m_Display.Shine = room?.Shine ?? 0.45f;
        m_Display.Surroundings = room?.Reflected ?? JewelRenderer.Salon;
        if (room != null) m_Room.Show(room, place.Foot.Y - WallAboveFoot);
        var visible = room == null ? 0 : 1;
        if (instant || World == null)
        {
            m_Room.Alpha = visible;
            return;
        }
        m_Room.FadeTo(visible, SecondsOfFade).Play();
        m_Display.MoveTo(place.Foot, SecondsOfMove).From(foot).With(Ease.IN_OUT_SINE).Play();
        m_Display.ScaleTo(1, SecondsOfMove).From(new Vector2(size / m_Display.FitInto(place.Extent))).With(Ease.IN_OUT_SINE).Play();
    }

    private void StandAt(Spot place)
    {
        (m_Display.Width, m_Display.Height, m_Display.RoomBelow) = (place.Extent.X, place.Extent.Y, place.Below);
        (m_Display.Position, m_Display.Scale) = (place.Foot, Vector2.One);
    }
}
