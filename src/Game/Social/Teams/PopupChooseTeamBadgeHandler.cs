using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The banners that a team can choose from.</summary>
[Popup(PopupManager.PopupType.TEAM_BADGE_SELECTOR, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupChooseTeamBadgeHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "Banners" };
    private readonly PictureElement m_SelectedBadge = new() { Width = 266, Height = 320, AlignX = Align.CENTER };
    private readonly Grid m_ContainerBadges = new() { Columns = 5, Gap = 20 };
    private readonly ChoiceGroup m_Badges = new();
    private readonly Button m_SaveButton = new() { Name = "Save" };

    private Action<int>? m_OnBadgeChosen;

    private ChooseBadgeSlot? Selected => (ChooseBadgeSlot?)m_Badges.Selected;

    /// <param name="onChosen">Called with the index of the banner when the player saves the choice.</param>
    public static void Open(int index, Action<int> onChosen) => PersistentManagers.Instance.m_PopupManager.PushPopup(
        PopupManager.PopupType.TEAM_BADGE_SELECTOR, onSetup: popup => popup.GetComponent<PopupChooseTeamBadgeHandler>()!.Setup(index, onChosen));

    protected internal override Element Layout(PopupHandler popup)
    {
        var banners = GameUtils.DataManager.GetTeamBannersData()?.m_Banners ?? [];
        m_ContainerBadges.Children = [.. banners.Select((banner, index) => new ChooseBadgeSlot(index, banner) { Group = m_Badges })];
        m_Badges.OnChange = _ => ShowSelected();
        m_SaveButton.OnClick = OnSaveClicked;
        m_Paper.Rows = [m_SelectedBadge, m_ContainerBadges];
        m_Paper.Foot = new PopupAnswers { Children = [m_SaveButton] };
        return m_Paper;
    }

    protected internal override void Setup() => (m_Paper.Title, m_SaveButton.Text) = (TeamTexts.Banner, LocalizedTexts.Save);

    private void Setup(int index, Action<int> onChosen)
    {
        m_OnBadgeChosen = onChosen;
        m_Badges.Clear();
        // A newer version of the game may have more banners.
        var slots = m_ContainerBadges.Children.OfType<ChooseBadgeSlot>().ToList();
        m_Badges.Select(slots.Find(slot => slot.Index == index) ?? slots[0]);
    }

    private void ShowSelected()
    {
        m_SelectedBadge.Picture = Selected!.Banner;
        m_SelectedBadge.TurnTo(0, 0.25f).From(-5f).With(Ease.OUT_BACK).Play();
    }

    private void OnSaveClicked()
    {
        m_OnBadgeChosen?.Invoke(Selected!.Index);
        m_PopupHandler.ClosePopup();
    }

    private sealed class ChooseBadgeSlot : CheckedChoice
    {
        public ChooseBadgeSlot(int index, IPicture banner) : base(mark: new(-16, 14))
        {
            (Index, Banner, Height, Name) = (index, banner, 180, $"Banner{index}");
            Children = [new PictureElement { Picture = banner, Margin = new Edges(20, 12) }, Mark];
        }

        public int Index { get; }
        public IPicture Banner { get; }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Card(area);
            if (!IsSelected) return;
            canvas.Round(area, Radius.TILE, Palette.Prize.Light.Fade(0.45), Palette.Prize.Light);
            canvas.Outline(area, Radius.TILE, 4, Palette.Gold, Palette.GoldDeep);
        }
    }
}
