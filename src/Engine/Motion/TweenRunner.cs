namespace Starveil.Engine;

/// <summary>Moves the playing tweens of a world on.</summary>
internal sealed class TweenRunner(Clock clock)
{
    public Clock Clock { get; } = clock;

    public void RunFrame() { }
}
