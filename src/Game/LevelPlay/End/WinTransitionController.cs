using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The screen after a won level: the good news, what the player has earned, and the button to continue.</summary>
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

    /// <summary>Prepares the screen before the level begins, while something covers the game.</summary>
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

    /// <param name="coins">Returns what the level has earned so far. Boosters that are still going off may add to it.</param>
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

    /// <summary>Hides the screen.</summary>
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
