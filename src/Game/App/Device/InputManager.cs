namespace Starveil.App;

/// <summary>The switch for everything that the player does with pointer and keys, and a second block that only its owner lifts.</summary>
public sealed class InputManager : Manager
{
    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public void EnableInput() => throw new NotImplementedException();
    public void DisableInput() => throw new NotImplementedException();

    /// <summary>While it is on, enabling input changes nothing that the player would notice.</summary>
    public void HardBlockInput(bool block) => throw new NotImplementedException();

    public bool IsInputEnabled() => throw new NotImplementedException();
}
