namespace Starveil.App;

/// <summary>
/// The switch for all pointer and keyboard input, which is off until the game is ready. A second, hard block cannot be lifted by the ordinary switch.
/// </summary>
public sealed class InputManager : Manager
{
    private readonly Hold m_Questions = new();
    private bool m_IsOn;
    private bool m_IsBlockedHard;
    private IDisposable? m_Block;
    private IDisposable? m_HardBlock;

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public bool IsInputEnabled() => m_Block == null && m_HardBlock == null;

    public void EnableInput()
    {
        m_IsOn = true;
        Apply();
    }

    public void DisableInput()
    {
        m_IsOn = false;
        Apply();
    }

    public void HardBlockInput(bool block)
    {
        m_IsBlockedHard = block;
        Apply();
    }

    /// <summary>Until disposed, lets the player answer a question in front of everything else, even if input is disabled or blocked.</summary>
    public IDisposable LetAnswer() => m_Questions.Take(nameof(LetAnswer));

    protected override void OnCreated()
    {
        m_Questions.Changed += Apply;
        Apply();
    }

    private void Apply()
    {
        Hold(ref m_Block, World.Input.SoftBlock, !m_IsOn && !m_Questions.IsHeld);
        Hold(ref m_HardBlock, World.Input.HardBlock, m_IsBlockedHard && !m_Questions.IsHeld);
    }

    private static void Hold(ref IDisposable? block, Hold input, bool isWanted)
    {
        if (isWanted == (block != null)) return;
        block?.Dispose();
        block = isWanted ? input.Take(nameof(InputManager)) : null;
    }
}
