namespace Starveil.Engine;

/// <summary>Advances the running tweens of a world.</summary>
internal sealed class TweenRunner(Clock clock)
{
    private readonly List<Tween> m_Tweens = [];

    public void Add(Tween tween) => m_Tweens.Add(tween);

    public void RunFrame()
    {
        // Tweens that start during the loop are beyond the count and begin in the next frame.
        var count = m_Tweens.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var tween = m_Tweens[i];
            if (tween.Advance(clock)) m_Tweens[kept++] = tween;
        }
        m_Tweens.RemoveRange(kept, count - kept);
    }

    public void Kill(SceneObject owner, bool complete)
    {
        for (var i = 0; i < m_Tweens.Count; i++)
            if (m_Tweens[i].Owner == owner) m_Tweens[i].Kill(complete);
    }
}
