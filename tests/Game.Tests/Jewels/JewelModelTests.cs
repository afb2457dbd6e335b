using Starveil.Engine.Tests;
using Starveil.Jewels;

namespace Starveil.Game.Tests;

public sealed class JewelModelTests
{
    /// <summary>The designers' recipes are only read as words elsewhere; here the blocks that they name are built.</summary>
    [WindowFact]
    public void EveryJewelCanBeBuiltStepByStep()
    {
        using var window = new WindowHost("Test");
        Assert.NotEmpty(JewelLibrary.Recipes);
        foreach (var recipe in JewelLibrary.Recipes)
        {
            using var jewel = JewelLibrary.Build(recipe.Id);
            Assert.All(recipe.Steps, step => Assert.Contains(jewel.Parts, part => part.Step == step.Id));
            var (low, high) = jewel.Bounds;
            Assert.InRange((high - low).Length(), 0.5f, 8);
            Assert.NotNull(JewelLibrary.Stand(recipe.Kind));
        }
    }
}
