using Starveil.LevelPlay;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A booster. Golden ones have their own picture and animations, and are announced when they appear.</summary>
public class Booster3DVisuals(Sprite sprite, Sprite stacked) : Piece3DVisuals(sprite)
{
    private const int FirstTickOfNews = 10;

    private const float MessageTime = 2;

    private readonly Sprite m_DefaultMaterial = sprite, m_StackedMaterial = stacked;

    private Booster? m_Booster;

    private bool IsGolden => m_Booster is { m_BoosterLevel: > 0 };

    /// <summary>
    /// Whether a new golden booster is worth announcing. Those at the start of a level are not, nor those that other boosters create as they go off.
    /// </summary>
    private static bool IsNews =>
        Game?.m_SimulatorManager.m_GameSimulator?.m_Board is { m_CurrentTick: >= FirstTickOfNews } board && !board.HasEffects();

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_Booster = (Booster?)piece;
        if (m_Booster != null) m_Picture.Sprite = IsGolden ? m_StackedMaterial : m_DefaultMaterial;
    }

    public override int GetAnimationVersion() => IsGolden ? 1 : 0;

    public override IEnumerator OnCreated(bool playEffect)
    {
        if (IsGolden && IsNews) Announce(m_Booster!.m_BoosterType);
        yield return base.OnCreated(playEffect);
    }

    /// <summary>Announces a golden booster, unless a tutorial is about to do that.</summary>
    private static void Announce(Booster.BOOSTER_TYPE type)
    {
        if (PersistentManagers.Instance.m_TutorialManager.m_WaitingForGoldenBooster) return;
        var name = type switch
        {
            Booster.BOOSTER_TYPE.DRONE => LocalizedTexts.Drone,
            Booster.BOOSTER_TYPE.BOMB => LocalizedTexts.Bomb,
            Booster.BOOSTER_TYPE.DISCO => LocalizedTexts.Disco,
            _ => LocalizedTexts.Rocket,
        };
        var text = Texts.Fill(LocalizedTexts.GoldenBoosterCreated, name);
        var gameplay = GameplayManagers.Instance;
        gameplay.StartRoutine(gameplay.m_UIManager.ShowMessage(text, MessageAction.SHOW_AND_HIDE, MessageTime, TutorialStep.DialogueImage.ONDINE));
    }
}
