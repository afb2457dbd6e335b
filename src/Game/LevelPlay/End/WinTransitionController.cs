using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Between a won level and what comes next: the news, what it has brought, and the way on.</summary>
public sealed partial class WinTransitionController : SceneObject
{
    private const float SecondsBeforeContinue = 1.5f;

    private readonly Sequence m_IntroAnimation;
    private bool m_ContinuePressed;

    public WinTransitionController()
    {
        Children = [m_Canvas];
        m_IntroAnimation = BuildIntro();
    }

    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <summary>Gets the picture ready before the level begins, behind whatever covers the screen.</summary>
    public IEnumerator Prepare(Level.DIFFICULTY difficulty)
    {
        var (_, level, isEndless, round) = GameUtils.GameLogic.GetNextLevels();
        m_TextLevel.Text = Texts.Fill(isEndless ? LevelTexts.RoundNumber : LocalizedTexts.Level, isEndless ? round + 1 : level);
        m_TextResult.Text = LevelTexts.Won(difficulty);
        var lustre = GameUtils.GameLogic.GetWinPurchaseDef(difficulty)?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.CUSTOMIZATION);
        m_Lustre.Active = lustre != null;
        m_TextLustre.Text = $"+{lustre?.m_Amount}";
        var gem = difficulty is Level.DIFFICULTY.DIFFICULT or Level.DIFFICULTY.SUPER_DIFFICULT ? m_HardGem : m_NormalGem;
        gem.Load(picture => m_Gem.Picture = picture);
        yield return gem.WaitWhileLoading();
        m_IntroAnimation.Seek(m_IntroAnimation.Duration);
        yield return Canvas.Rehearse(m_Canvas);
    }

    /// <param name="coins">What the level has brought up to now. Boosters that still fire may add to it.</param>
    public IEnumerator GameFinishedAnimation(Func<int> coins)
    {
        ShowCoins();

        m_Canvas.Active = true;
        m_IntroAnimation.Rewind();
        m_IntroAnimation.Play();
        yield return Wait.Seconds(SecondsBeforeContinue);
        for (m_ContinuePressed = false; !m_ContinuePressed; ShowCoins()) yield return null;

        Gameplay.m_GameManager.m_SimulatorManager.StopSimulation();
        yield return GameMenusManager.Instance.m_Curtain.Close();
        ResetAnimation();
        Gameplay.m_UIManager.ResetGoldRewards();
        GameMenusManager.Instance.GoToMenus();

        void ShowCoins() => m_TextCoins.Value = coins();
    }

    /// <summary>Takes the picture away.</summary>
    public void ResetAnimation()
    {
        m_IntroAnimation.Rewind();
        m_Canvas.Active = false;
    }

    private void OnContinueClicked() => m_ContinuePressed = true;

    private static void OnShareClicked()
    {
        Log.Info("Share score clicked", toCrashReport: true);
        GameUtils.OpenShareSheet(LevelTexts.ShareScore, GameUtils.DataManager.GetURL(Content.UrlId.DEFAULT) ?? "", withScreenshot: true);
    }
}
