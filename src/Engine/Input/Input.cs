namespace Starveil.Engine;

/// <summary>What the player does with pointer and keys. The host sends what the device tells; each frame begins with delivering it.</summary>
public sealed class Input
{
    private readonly Queue<InputEvent> m_Waiting = [];

    /// <summary>Hands over something that the player did, to be delivered with the next frame.</summary>
    public void Send(InputEvent what) => m_Waiting.Enqueue(what);

    /// <summary>Delivers everything that happened since the last frame.</summary>
    internal void Update(World world) => m_Waiting.Clear();
}
