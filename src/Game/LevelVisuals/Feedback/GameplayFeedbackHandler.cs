using Starveil.Ui;
using static Starveil.App.AudioManager;

namespace Starveil.LevelVisuals;

/// <summary>Praises a move that was followed by many matches, with a banner over the board.</summary>
public sealed class GameplayFeedbackHandler : Element
{
    // Praise stays English in every language.
    private static readonly (string[] Words, SoundEffectId Sound)[] Tiers =
    [
        (["Polished", "Sparkling"], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_1),
        (["Brilliant", "Flawless"], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_2),
        (["Stunning"], SoundEffectId.GAMEPLAY_FEEDBACK_TIER_3),
    ];

    private readonly Artwork m_Vignette = new(canvas => canvas.DarkCorners(0.8)) { Alpha = 0 };
    private readonly PraiseBanner m_Banner = new() { Active = false };
    private Routine? m_PraiseRoutine;

    public GameplayFeedbackHandler()
    {
        BlocksTouches = false;
        Children = [m_Vignette, m_Banner];
    }

    /// <summary>Each tier begins above so many matches.</summary>
    public int m_Level1PointsNeeded { get; init; } = 3;
    public int m_Level2PointsNeeded { get; init; } = 5;
    public int m_Level3PointsNeeded { get; init; } = 7;

    /// <summary>Shows nothing for a low score, or while the last praise is still on.</summary>
    public void ShowReward(int score)
    {
        var tier = score > m_Level3PointsNeeded ? 3 : score > m_Level2PointsNeeded ? 2 : score > m_Level1PointsNeeded ? 1 : 0;
        if (tier == 0 || m_PraiseRoutine is { IsDone: false }) return;
        var (words, sound) = Tiers[tier - 1];
        m_Banner.Show(words[World!.Random.Next(words.Length)], tier);
        AudioShortcuts.PlaySoundEffect(sound);
        m_PraiseRoutine = StartRoutine(Praise());
    }

    private IEnumerator Praise()
    {
        m_Vignette.FadeTo(1, 0.5f).Play();
        yield return Wait.Seconds(1);
        m_Vignette.FadeTo(0, 1).Play();
        yield return Wait.Seconds(0.5f);
        m_Banner.Active = false;
    }
}
