namespace Starveil.App;

/// <summary>
/// The switch for everything that the player does with pointer and keys, off until the game is ready; and a second block that the ordinary
/// switch cannot lift.
/// </summary>
public sealed class InputManager : Manager
{
    private IDisposable? m_Block;
    private IDisposable? m_HardBlock;

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public bool IsInputEnabled() => m_Block == null && m_HardBlock == null;

    public void EnableInput() => Release(ref m_Block);

    public void DisableInput() => m_Block ??= World.Input.SoftBlock.Take(nameof(DisableInput));

    public void HardBlockInput(bool block)
    {
        if (block) m_HardBlock ??= World.Input.HardBlock.Take(nameof(HardBlockInput));
        else Release(ref m_HardBlock);
    }

    protected override void OnCreated() => DisableInput();

    private static void Release(ref IDisposable? block)
    {
        block?.Dispose();
        block = null;
    }
}
