/*
 * Builds and fills the paper of the level popup. Layout arranges the rows and attaches the clicks;
 * Setup, in the other half of the class, chooses m_LevelNumber and then calls ShowLevel and
 * ShowRewards, which read the game rules and fill the rows. Rows that do not apply stay in the
 * tree and are switched through Active, so each fill has to set that flag both ways. Derived
 * popups can vary the result by overriding LayOutFoot and ShowLevel.
 */
using Starveil.Home;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Simulation.Booster;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.LevelPlay;

public partial class PopupPlayLevelHandler
{
    private protected readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private protected readonly SectionTitle m_GoalsTitle = new();
    private protected readonly Hollow m_ContainerGoals = new();
    /// <summary>
    /// The click handler is static, which is why it can be attached in a field initializer. The
    /// handler PlayLevel needs the instance and has to wait for Layout.
    /// </summary>
    private readonly MaribelsPresent m_StreakSection = new() { Active = false, OnClick = OnButtonInfoMaribelClicked };
    private readonly SectionTitle m_PreboostersTitle = new(), m_RewardMultiplierLabel = new();
    /// <summary>
    /// The order here is the order on screen, since Layout spreads the array into a row. Setup
    /// calls UpdateValues on each entry.
    /// </summary>
    private readonly PreBoosterController[] m_Preboosters =
    [
        new(BOOSTER_TYPE_GENERIC.ROCKET),
        new(BOOSTER_TYPE_GENERIC.BOMB),
        new(BOOSTER_TYPE_GENERIC.DISCO),
    ];

    private readonly Row m_ContainerRewardsPanel = new() { Height = 92, Justify = Justify.CENTER, Gap = 2 * Space.L };
    private readonly Label
        m_TextRewardCustomizationCurrency = RewardLabel(), m_TextRewardWealth = RewardLabel(), m_TextRewardBattlepass = RewardLabel();
    /// <summary>
    /// A row of its own, so that ShowRewards can hide the key and the number together.
    /// </summary>
    private readonly Row m_ContainerRewardBattlepass = new() { Gap = 12 };
    private readonly Button m_EndlessLoopObject = new() { Name = "Ranking", Glyph = Icons.Trophy, Tone = Palette.Calm, Height = 104, Active = false };
    private protected readonly Button m_PlayButton = new() { Name = "Play" };

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_PlayButton.OnClick, m_EndlessLoopObject.OnClick) = (PlayLevel, OnRankingClicked);
        m_ContainerRewardBattlepass.Children = [new Glyph(Icons.Key, 56) { Color = Palette.GoldShade }, m_TextRewardBattlepass];
        m_ContainerRewardsPanel.Children = [m_TextRewardCustomizationCurrency, m_TextRewardWealth, m_ContainerRewardBattlepass];
        // The highlight components let the tutorial find these parts by their HighlightedElement,
        // so they go on the whole row rather than on single labels.
        m_ContainerRewardsPanel.AddComponent(
            new TutorialHighlightHandler(HighlightedElement.PLAY_LEVEL_REWARDS) { Ground = TutorialHighlightHandler.LiftedGround.PAPER });
        m_StreakSection.AddComponent(new TutorialHighlightHandler(HighlightedElement.MARIBEL_PLAY_LEVEL_DATA));
        var boosters = new Row { Gap = Space.S, Children = [.. m_Preboosters] };
        boosters.AddComponent(new TutorialHighlightHandler(HighlightedElement.PRE_BOOSTERS) { Ground = TutorialHighlightHandler.LiftedGround.PAPER });
        m_Paper.Rows =
        [
            m_GoalsTitle, m_ContainerGoals, m_StreakSection, m_PreboostersTitle, boosters,
            m_RewardMultiplierLabel, m_ContainerRewardsPanel, m_EndlessLoopObject,
        ];
        m_Paper.Foot = LayOutFoot(m_PlayButton);
        return m_Paper;
    }

    /// <summary>
    /// Returns the whole foot of the paper. An override can put more around the play button, but
    /// has to include it in what it returns, or the level cannot be started from the popup.
    /// </summary>
    private protected virtual Element LayOutFoot(Button play)
    {
        (play.Width, play.Height, play.Style) = (580, 166, TypeScale.Title with { Size = 76 });
        return play;
    }

    /// <summary>Fills in the parts that differ between the popups before and after a level.</summary>
    private protected virtual void ShowLevel()
    {
        (m_Paper.Title, m_GoalsTitle.Text, m_PlayButton.Text) = (LevelTexts.NextLevel(), LevelTexts.Goals, LevelTexts.Play);
        // A bonus level only counts coins and has no goals.
        var goals = Rules.GetLevel(m_LevelNumber)?.g.Where(goal => goal.ID is not (0 or Simulator.COIN_ID)).ToList() ?? [];
        // Without this, a second call would add another row of goals beside the old one.
        m_ContainerGoals.DestroyChildren();
        m_ContainerGoals.Add(new Row { Children = [.. goals.Select(PanelOf)] });
        // A level that GetLevel does not return gives an empty list too, so the heading and the
        // container disappear together in that case as well.
        m_GoalsTitle.Active = m_ContainerGoals.Active = goals.Count > 0;

        (m_EndlessLoopObject.Active, m_EndlessLoopObject.Text) = (Rules.GetNextLevels().inEndlessLoop, HomeTexts.Ranking);
        // Level 9 hides the card and level 10 shows it. Whether the present is unlocked is a
        // separate question that Refresh answers, so a visible card can still show its lock.
        m_StreakSection.Active = Player.m_Level >= FirstLevelWithPresent;
        m_StreakSection.Refresh();
        var difficulty = GameUtils.GetNextLevelDifficulty().Difficulty;
        // Other difficulties also get the text for hard here, which does not show because the next
        // statement hides the remark for them.
        m_Paper.Remark.Text = difficulty == Level.DIFFICULTY.SUPER_DIFFICULT ? LocalizedTexts.SuperHard : LocalizedTexts.MenusHard;
        m_Paper.Remark.Active = IsHard(difficulty);
    }

    private Row PanelOf(Level.Goal goal)
    {
        var picture = new PictureElement { Width = 116, Height = 116 };
        // The row is returned without waiting for the piece. The callback sets the picture when
        // the piece arrives, and a null template leaves it empty.
        StartRoutine(GameUtils.DataManager.LoadPiece(goal.ID, template => picture.Picture = template?.Model.GetGoalSprite()));
        return new Row
        {
            Grow = 1,
            Gap = Space.S,
            Justify = Justify.CENTER,
            Children = [picture, new Label { Text = $"{goal.amount}", Style = TypeScale.Heading, Color = Palette.Ink }],
        };
    }

    /// <summary>
    /// Fills the heading, the currencies and the battle pass points for a win. The two currencies
    /// come from the purchase definition of the difficulty, the points from Global.
    /// </summary>
    private void ShowRewards(Level.DIFFICULTY difficulty)
    {
        var isHard = IsHard(difficulty);
        m_PreboostersTitle.Text = LevelTexts.TakeAlong;
        m_RewardMultiplierLabel.Text = isHard ? LocalizedTexts.ExtraRewards : LevelTexts.ForAWin;
        m_RewardMultiplierLabel.IsTag = isHard;

        var reward = Rules.GetWinPurchaseDef(difficulty);
        // Without a definition the panel goes together with its heading, which also hides the
        // battle pass points inside it.
        m_ContainerRewardsPanel.Active = m_RewardMultiplierLabel.Active = reward != null;
        Show(m_TextRewardCustomizationCurrency, Global.CURRENCY_TYPE.CUSTOMIZATION, TextFormatter.FormatCustomizationCurrency);
        Show(m_TextRewardWealth, Global.CURRENCY_TYPE.WEALTH, TextFormatter.FormatWealth);
        // The points are written either way, but are visible only to a player subscribed to the
        // active battle pass.
        m_ContainerRewardBattlepass.Active = Player.IsSubscribedToActiveBattlepass();
        m_TextRewardBattlepass.Text = $"{Global.GetBattlepassPointsGainedByDifficulty(difficulty)}";

        void Show(Label label, Global.CURRENCY_TYPE currency, Func<int, bool, string> format)
        {
            // A missing definition and a definition without this currency both give null. The
            // label is then hidden and keeps its old text.
            var item = reward?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)currency);
            label.Active = item != null;
            if (item != null) label.Text = format(item.m_Amount, true);
        }
    }

    /// <summary>
    /// Shared by the remark and the reward heading, so that both agree on which difficulties count
    /// as hard.
    /// </summary>
    private static bool IsHard(Level.DIFFICULTY difficulty) => difficulty is Level.DIFFICULTY.DIFFICULT or Level.DIFFICULTY.SUPER_DIFFICULT;

    private static Label RewardLabel() => new() { Style = TypeScale.Heading, Color = Palette.Ink };
}
