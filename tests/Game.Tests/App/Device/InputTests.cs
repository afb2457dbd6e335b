/*
 * Checks how the hard and the soft input block combine, by tapping a button and comparing the
 * outcome with the reported state.
 */
namespace Starveil.Game.Tests.App.Device;

public sealed class InputTests : IDisposable
{
    private readonly TestApp m_App = new();
    private int m_Taps;

    public InputTests()
    {
        var button = new Element { Name = "Button", Width = 200, Height = 200, Solid = true, OnTap = _ => m_Taps++ };
        m_App.Host.Root.Add(new Canvas { Children = [button] });
    }

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void HardAndSoftInputBlocksAreReleasedSeparately()
    {
        // The soft block is already set when the app starts.
        ExpectInput(false);
        GameUtils.BlockInput(false);
        ExpectInput(true);

        GameUtils.BlockInput(true, hard: true);
        // Releasing the soft block leaves the hard one in force, and the last steps of this test
        // show the reverse.
        GameUtils.BlockInput(false);
        ExpectInput(false);
        GameUtils.BlockInput(false, hard: true);
        ExpectInput(true);

        GameUtils.BlockInput(true, hard: true);
        GameUtils.BlockInput(true);
        GameUtils.BlockInput(false, hard: true);
        ExpectInput(false);
    }

    [Fact]
    public void AQuestionCanBeAnsweredWhileInputIsBlocked()
    {
        GameUtils.BlockInput(true, hard: true);
        using (m_App.Managers.m_InputManager.LetAnswer())
        {
            ExpectInput(true);
            // A block set during LetAnswer has no effect until the scope ends.
            GameUtils.BlockInput(true);
            ExpectInput(true);
        }
        ExpectInput(false);
    }

    /// <summary>
    /// Compares the tap with the flag, so a block that is reported but not enforced fails as well.
    /// </summary>
    private void ExpectInput(bool enabled)
    {
        var before = m_Taps;
        m_App.Host.RunFrames();
        m_App.Host.Tap("Button");
        Assert.Equal((enabled, !enabled), (m_Taps > before, GameUtils.IsInputDisabled()));
    }
}
