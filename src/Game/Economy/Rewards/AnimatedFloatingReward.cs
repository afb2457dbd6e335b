using System.Numerics;

namespace Starveil.Economy;

/// <summary>A claimed reward that floats up from where it lay, and fades.</summary>
public sealed class AnimatedFloatingReward : Element
{
    private const float RewardSize = 190, Rise = 330;

    private readonly RewardHandler m_Reward = new(RewardSize) { IsLit = true };
    private readonly Sequence m_Animation;

    public AnimatedFloatingReward()
    {
        (Anchors, Active, BlocksTouches) = (Anchors.TopLeft, false, false);
        Add(m_Reward);
        m_Animation = new Sequence(m_Reward)
            .Append(m_Reward.ScaleTo(1, 0.25f).From(new Vector2(0.6f)).With(Ease.OUT_BACK))
            .Insert(0, m_Reward.MoveTo(new Vector2(0, -Rise), 1.1f).From(Vector2.Zero).With(Ease.OUT_CUBIC))
            .Insert(0.75f, m_Reward.FadeTo(0, 0.35f).From(1f))
            .AppendCall(() => Active = false);
    }

    public bool IsPlaying() => Active;

    /// <param name="position">In canvas coordinates.</param>
    /// <param name="text">The amount; empty for rewards that have none.</param>
    public void PlayClaimAnimation(Vector2 position, IPicture? sprite, string text)
    {
        Active = true;
        CanvasPosition = position;
        m_Reward.Show(sprite, text);
        m_Animation.Rewind();
        m_Animation.Play();
    }
}
