/*
 * Shows one set of jewels as a panel and lets the player claim its next star. Setup fills it from
 * the owned jewels: it gives each jewel a tile, adds up the totals and, when every jewel is
 * finished and a goal is left, calls SetupNextGoal. The index, the set, the stars and the goal's
 * progress are kept because the claim and info buttons use them later. A successful claim runs
 * Setup again with the new number of stars, which brings up the next goal or hides the goal row.
 */
using SkiaSharp;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Jewels;

/// <summary>One set of jewels: its tiles, their totals and, once all are finished, the goal for the next star.</summary>
public sealed class SetProgressionSlot : Element
{
    private const float SignSize = 84;

    private static readonly Tone Unowned = new(new(230, 230, 230), new(200, 200, 200), new(160, 160, 160));

    private readonly Tag m_TextIndex = new() { AlignY = Align.CENTER };

    private readonly Label m_TextTitle = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.Ink,
        Grow = 1,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Label m_TextWealth = new() { Style = TypeScale.Number, Color = Palette.Ink };
    private readonly Label m_TextStars = CreateTotal(), m_TextPieces = CreateTotal(), m_TextCustomizations = CreateTotal();
    private readonly Grid m_CustomGridLayout = new() { Gap = Space.S, CentersLastRow = true };

    private readonly PictureElement m_ImageNextGoalProgress = new() { Width = SignSize, Height = SignSize, AlignY = Align.CENTER };

    private readonly Label m_TextGoalDescriptionProgress = new()
    {
        Style = TypeScale.Label,
        Color = Palette.Ink,
        AlignX = Align.START,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 2,
    };

    private readonly ProgressBar m_SliderGoal = new() { Tone = Palette.Prize, Height = 42 };
    private readonly Button m_ContainerClaimeable = new() { Name = "Claim", Width = 250, Height = 104, AlignY = Align.CENTER };
    private readonly Element m_ContainerNextGoal;

    /// <summary>
    /// Grows when a set needs more tiles, and later setups reuse them. The first tile exists from
    /// the start so that the constructor can attach the lesson highlight to it.
    /// </summary>
    private readonly List<SetProgressionJewelSlotView> m_Tiles = [new()];

    // Lessons highlight the first set and its first jewel.
    private readonly TutorialHighlightHandler m_SetHighlight = new(HighlightedElement.COLLECTION_SLOT),
        m_JewelHighlight = new(HighlightedElement.FIRST_JEWEL_COLLECTION);
    private int m_Index, m_Stars, m_GoalProgress;

    public SetProgressionSlot()
    {
        Padding = new Edges(Space.M, Space.S, Space.M, Space.M);
        m_CustomGridLayout.Add(m_Tiles[0]).AddComponent(m_JewelHighlight);
        AddComponent(m_SetHighlight);
        m_ContainerClaimeable.OnClick = OnClaimClicked;
        m_ContainerNextGoal = new Hollow
        {
            Height = 148,
            Children =
            [
                new Row
                {
                    Gap = Space.S,
                    Children =
                    [
                        m_ImageNextGoalProgress,
                        new Column { Grow = 1, Gap = 8, Justify = Justify.CENTER, Children = [m_TextGoalDescriptionProgress, m_SliderGoal] },
                        m_ContainerClaimeable,
                        new RoundButton(Icons.About) { Name = "About the star", Tone = Palette.Info, AlignY = Align.CENTER, OnClick = OnInfoClicked },
                    ],
                },
            ],
        };
        Add(new Column
        {
            Gap = Space.S,
            Children =
            [
                new Column
                {
                    Gap = 8,
                    Children =
                    [
                        new Row { Gap = Space.S, Children = [m_TextIndex, m_TextTitle, m_TextWealth] },
                        new Row { Gap = Space.L, Children = [m_TextStars, m_TextPieces, m_TextCustomizations] },
                    ],
                },
                m_CustomGridLayout,
                m_ContainerNextGoal,
            ],
        });
    }

    public JewelSetDataDef m_JewelSet { get; private set; } = new();

    /// <summary>The tiles, in the order of the set.</summary>
    public IReadOnlyList<SetProgressionJewelSlotView> m_JewelSlots => m_Tiles;

    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <param name="index">The place of the set in the list, from 1.</param>
    /// <param name="stars">The stars that the player already has.</param>
    /// <returns>Whether the player owns anything of the set.</returns>
    public bool Setup(int index, JewelSetDataDef set, int stars)
    {
        (m_Index, m_JewelSet, m_Stars) = (index, set, stars);
        // Both highlights are tied to the set with the id 0, whatever its place in the list.
        m_SetHighlight.Enabled = m_JewelHighlight.Enabled = set.m_JewelSetDef.m_Id == 0;
        var jewels = set.m_JewelDataDefs;
        // Unfinished jewels are included: they count towards the tiles and the worth, though not
        // towards the finished pieces.
        var owned = Rules.GetOwnedJewelsFromSet(set.m_JewelSetDef.m_Id, onlyCompleted: false);
        // Four tiles look better in two rows.
        m_CustomGridLayout.Columns = jewels.Count == 4 ? 2 : 3;
        while (m_Tiles.Count < jewels.Count) m_Tiles.Add(m_CustomGridLayout.Add(new SetProgressionJewelSlotView()));
        var wealth = 0;
        // Zip ends at the shorter list. The loop above has made enough tiles, so no jewel is left
        // out.
        foreach (var (tile, jewel) in m_Tiles.Zip(jewels))
        {
            var copies = owned.FindAll(data => data.defId == jewel.m_JewelDef.m_Id);
            // Each copy counts: two copies worth 100 and 150 put 250 on the tile and into the
            // total of the set.
            var value = copies.Sum(data => GameLogicManager.GetJewelCurrentValue(jewel.m_JewelDef, data));
            if (copies.Count == 0) tile.SetupBase(jewel);
            else tile.SetupUnlocked(jewel, copies, value);
            wealth += value;
        }

        // Counts jewels, not copies: three finished copies of one jewel and an unfinished copy of
        // another give 1.
        var finished = owned.Where(data => data.IsCompleted()).DistinctBy(data => data.defId).Count();
        // Adds up the looks of every jewel in the set, owned or not, for the right-hand number of
        // the customization total.
        var looks = jewels.Sum(jewel => jewel.m_JewelDef.m_CustomizationOptionDefs.Sum(option => option.m_Customizations.Length));
        (m_TextIndex.Text, m_TextIndex.Tone) = ($"#{index}", owned.Count > 0 ? ToneOf(set.m_SetTagColor) : Unowned);
        (m_TextTitle.Text, m_TextWealth.Text) = ($"{set.m_LocalizedName}", TextFormatter.FormatWealth(wealth, withIcon: true));
        m_TextStars.Text = WithSign("star", $"{stars}");
        m_TextPieces.Text = WithSign("piece", $"{finished}/{jewels.Count}");
        m_TextCustomizations.Text = WithSign("customization", $"{owned.Sum(data => data.GetAmountOfCustomizationsUnlocked())}/{looks}");
        // The number of stars is also the index of the next goal. With 2 stars and 3 goals, the
        // goal at index 2 comes next; with 3 stars none is left and the row is hidden. This check
        // keeps the index in SetupNextGoal within range.
        m_ContainerNextGoal.Active = finished == jewels.Count && stars < set.m_SetCompletionData.Count;
        if (m_ContainerNextGoal.Active) SetupNextGoal(stars);
        return owned.Count > 0;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area, Radius.BUTTON);

    private static Label CreateTotal() => new() { Style = TypeScale.Label, Color = Palette.InkSoft };

    /// <summary>
    /// The sign "star", for example, selects the sprite font_icon_star, and the amount follows
    /// after a space.
    /// </summary>
    private static string WithSign(string sign, string amount) => $"<sprite tint=1 name=font_icon_{sign}> {amount}";

    private static Tone ToneOf(SKColor tag) => new(tag.Blend(SKColors.White, 0.3f), tag, tag.Blend(Palette.Night, 0.4f));

    private void SetupNextGoal(int stars)
    {
        var goal = m_JewelSet.m_SetCompletionData[stars];
        // Kept in a field so that the info popup shows the same progress as this row.
        m_GoalProgress = Rules.GetStarProgress(m_JewelSet.m_JewelSetDef, goal.m_RequirementType);
        m_ImageNextGoalProgress.Picture = goal.GetRequirementIcon();
        m_TextGoalDescriptionProgress.Text = goal.GetRequirementText(withIcon: false);
        m_SliderGoal.Value = m_GoalProgress / (float)goal.m_RequirementAmount;
        m_SliderGoal.Text = $"{TextFormatter.FormatNumber(m_GoalProgress)}/{TextFormatter.FormatNumber(goal.m_RequirementAmount)}";
        m_ContainerClaimeable.Text = LocalizedTexts.Claim;
        // Reaching the exact amount is enough. The claim button is then shown instead of the bar,
        // so just one of the two is active at a time.
        m_ContainerClaimeable.Active = m_GoalProgress >= goal.m_RequirementAmount;
        m_SliderGoal.Active = !m_ContainerClaimeable.Active;
    }

    private void OnClaimClicked()
    {
        // The rules decide whether the claim counts. If they refuse it, the player gets a toast
        // and the panel stays as it is.
        if (!Rules.ClaimSetProgressionNextStar(m_JewelSet.m_JewelSetDef.m_Id, out var star, out var reward))
        {
            GameUtils.ShowToast(LocalizedTexts.ErrorCoudntClaimStar);
            return;
        }
        Managers.StartRoutine(Managers.m_PopupManager.Show(PopupType.GENERIC_REWARDS, popup => popup.GetComponent<PopupGenericRewardsHandler>()!
            .Setup(LocalizedTexts.CongratulationsNewStar, LocalizedTexts.CongratulationsDesc, reward.m_Items ?? [], showFlyingRewards: false)));
        // The claimed star is counted from 0, so claiming star 0 leaves the set with 1. Setup then
        // works out the totals and the next goal anew.
        Setup(m_Index, m_JewelSet, star + 1);
        MenusScreenManager.Instance.m_HomeScreenController.SetupHomeMenusButtons();
    }

    /// <summary>
    /// The button lies in the goal row, which is active only while a goal is left, so m_Stars is a
    /// valid index here.
    /// </summary>
    private void OnInfoClicked() => Managers.m_PopupManager.PushPopup(PopupType.SET_STAR_INFO, onSetup: popup =>
        popup.GetComponent<PopupStarInfoHandler>()!.Setup(m_JewelSet.m_SetCompletionData[m_Stars], m_GoalProgress));
}
