/*
 * Builds real jewel models in a window, which the headless tests do not need. One test walks
 * through the recipes in the library; the others load a jewel template into the window's world,
 * hand it saved data and look at the state of its parts.
 */
using Starveil.Engine.Tests;
using Starveil.Jewels;

namespace Starveil.Game.Tests;

public sealed class JewelModelTests
{
    /// <summary>Other tests only parse the recipes of the jewels. This one builds the blocks in them.</summary>
    [WindowFact]
    public void EveryJewelCanBeBuiltStepByStep()
    {
        using var window = new WindowHost("Test");
        Assert.NotEmpty(JewelLibrary.Recipes);
        foreach (var recipe in JewelLibrary.Recipes)
        {
            using var jewel = JewelLibrary.Build(recipe.Id);
            Assert.All(recipe.Steps, step => Assert.Contains(jewel.Parts, part => part.Step == step.Id));
            // Metal slots hold no stones, so they are left out. Any other slot needs a part with
            // at least one stone.
            Assert.All(recipe.Slots.Where(slot => slot.Substance != Substance.METAL),
                slot => Assert.Contains(jewel.Parts, part => part.Slot == slot && part.CountOfStones > 0));
            var (low, high) = jewel.Bounds;
            Assert.InRange((high - low).Length(), 0.5f, 8);
            Assert.NotNull(JewelLibrary.Stand(recipe.Kind));
        }
    }

    [WindowFact]
    public void ACraftingStepIsCompleteEvenIfItsAnimationIsSkipped()
    {
        using var window = new WindowHost("Test");
        var jewel = Load(window, id: 0);
        window.World.Root.Add(new StepMaking()).Prepare(jewel, step: 0);
        // No frame runs after Prepare, so the animation has had no time to finish. Setting the
        // saved state must complete the parts by itself, up to a Grown of 1.
        jewel.SetJewelToCurrentState(new JewelData { steps = [0] });
        var made = jewel.Model!.Parts.Where(part => part.Step == 0);
        Assert.NotEmpty(made);
        Assert.All(made, part => Assert.Equal((Showing.MADE, 1), (part.Showing, part.Grown)));
    }

    [WindowFact]
    public void AReadyMadeJewelShowsAllItsParts()
    {
        using var window = new WindowHost("Test");
        var jewel = Load(window, id: 29);
        // The data names no steps; the completion date alone has to make all parts visible.
        jewel.SetJewelToCurrentState(new JewelData { completionDate = DateTimeOffset.UnixEpoch });
        Assert.All(jewel.Model!.Parts, part => Assert.Equal(Showing.MADE, part.Showing));
    }

    private static Jewel Load(WindowHost window, int id)
    {
        var jewel = Jewel.FindTemplate(id).Instantiate();
        window.World.Root.Add(jewel.Owner);
        // Loading is a routine that advances with the frames, so the window is run until it is
        // done. The jewel joins the world first.
        var shape = jewel.StartRoutine(jewel.LoadShape());
        while (!shape.IsDone) window.RunFrame();
        return jewel;
    }
}
