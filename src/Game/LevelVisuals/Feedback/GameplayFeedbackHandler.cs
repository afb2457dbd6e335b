using Starveil.Ui;
using static Starveil.Audio.AudioManager;

namespace Starveil.LevelVisuals;

/// <summary>Praises a move that was followed by many matches, with a banner over the board.</summary>
public sealed class GameplayFeedbackHandler : Element
{
    // Praise stays English in every language.
    private readonly (PraiseBanner[] Banners, SoundEffectId Sound)[] m_Tiers =
    [
        ([new("Polished", 1), new("Sparkling", 1)], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_1),
        ([new("Brilliant", 2), new("Flawless", 2)], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_2),
        ([new("Stunning", 3)], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_3),
    ];

    private readonly Artwork m_Vignette = new(canvas => canvas.DarkCorners(0.8)) { Alpha = 0 };
    private Routine? m_PraiseRoutine;
    private bool m_IsLetGo;

    public GameplayFeedbackHandler()
    {
        BlocksTouches = false;
        Children = [m_Vignette, .. Banners];
    }

    /// <summary>All banners that can ever be shown.</summary>
    internal IEnumerable<Element> Banners => m_Tiers.SelectMany(tier => tier.Banners);

    public bool IsShowing => m_PraiseRoutine is { IsDone: false };

    /// <summary>Each tier of praise takes more matches than this.</summary>
    public int m_Level1PointsNeeded { get; init; } = 3;
    public int m_Level2PointsNeeded { get; init; } = 5;
    public int m_Level3PointsNeeded { get; init; } = 7;

    /// <summary>Praises the player for a score. Does nothing if the score is low or the last praise is still showing.</summary>
    public void ShowReward(int score)
    {
        var tier = score > m_Level3PointsNeeded ? 3 : score > m_Level2PointsNeeded ? 2 : score > m_Level1PointsNeeded ? 1 : 0;
        if (tier == 0 || IsShowing) return;
        var (banners, sound) = m_Tiers[tier - 1];
        var banner = banners[World!.Random.Next(banners.Length)];
        banner.Show();
        AudioShortcuts.PlaySoundEffect(sound);
        m_PraiseRoutine = StartRoutine(Praise(banner));
    }

    /// <summary>Hides the praise early because the player wants to use the board.</summary>
    public void LetGo() => m_IsLetGo = true;

    private IEnumerator Praise(PraiseBanner banner)
    {
        m_IsLetGo = false;
        m_Vignette.FadeTo(1, 0.5f).Play();
        yield return Stay(1);
        // The vignette may still be fading in, and that would otherwise end last and leave it visible.
        m_Vignette.KillTweens();
        m_Vignette.FadeTo(0, m_IsLetGo ? PraiseBanner.SECONDS_TO_LEAVE : 1).Play();
        yield return Stay(0.3);
        banner.Leave();
        yield return Wait.Seconds(PraiseBanner.SECONDS_TO_LEAVE);
        banner.Active = false;

        Wait Stay(double seconds)
        {
            var (clock, start) = (World!.Clock, World.Clock.Time);
            return Wait.Until(() => m_IsLetGo || clock.Time - start >= seconds);
        }
    }
}
