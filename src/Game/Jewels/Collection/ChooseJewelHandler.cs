/*
 * Shows jewels in a two-column grid and reports the one that is clicked. Both Setup methods end in
 * Fill, which rebuilds the grid but does not open the list; that takes a call to Show. A click
 * closes the list and then runs the callback, while the close bar only closes it. Show also hides
 * the home bar at the bottom and restores it afterwards.
 */
using System.Numerics;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

/// <summary>A full-screen list from which the player chooses a jewel.</summary>
public sealed class ChooseJewelHandler : Element
{
    private readonly Label m_TextTitle = new() { Style = TypeScale.Title, Finish = FestiveText.Gold, MaxLines = 1, Overflow = TextOverflow.SHRINK };
    private readonly Label m_TextSubtitle = new() { Style = TypeScale.Body, Color = Palette.Mist };
    private readonly Grid m_GridLayout = new() { Columns = 2, Gap = Space.S, Margin = new Edges(Space.MARGIN, Space.S, Space.MARGIN, Space.L) };
    private readonly ScrollView m_ScrollRect;
    private readonly CloseBar m_CloseBar = new();
    /// <summary>
    /// Whether the home bar was visible when the list opened, and so has to come back.
    /// </summary>
    private bool m_HidesBar;

    public ChooseJewelHandler()
    {
        Active = false;
        m_CloseBar.OnClick = () => Show(false);
        // Created here because a field initializer cannot refer to another instance field, in this
        // case the grid.
        m_ScrollRect = new ScrollView { Grow = 1, Children = [m_GridLayout] };
        Children =
        [
            new Artwork(canvas => canvas.Quiet()) { Solid = true },
            new Column
            {
                Gap = Space.S,
                Margin = new Edges(0, 56, 0, CloseBar.HEIGHT),
                Children = [new Column { Gap = 8, Margin = new Edges(Space.L, 0), Children = [m_TextTitle, m_TextSubtitle] }, m_ScrollRect],
            },
            m_CloseBar,
        ];
    }

    /// <param name="onChosen">Receives the index of the jewel in the list.</param>
    public void Setup(string title, string subtitle, IReadOnlyList<JewelData> jewels, Action<int> onChosen) =>
        Fill(title, subtitle, jewels, onChosen, null, "");

    /// <param name="excluded">Jewels that cannot be chosen, and why.</param>
    public void Setup(string title, string subtitle, IReadOnlyList<JewelData> jewels, Action<JewelData> onChosen, IReadOnlyList<AssetId>? excluded,
        string excludedText) =>
        Fill(title, subtitle, jewels, index => onChosen(jewels[index]), excluded, excludedText);

    /// <summary>
    /// Calls should alternate: opening records the state of the bar, and a second opening would
    /// record the bar as this method left it.
    /// </summary>
    public void Show(bool show)
    {
        // Returns the list to its start, so that it does not open where the player last scrolled.
        m_ScrollRect.Offset = Vector2.Zero;
        Active = show;
        // The bar only comes back if it was visible before.
        var bar = MenusScreenManager.Instance.m_BottomHomeBar;
        if (show) m_HidesBar = bar.Active;
        if (m_HidesBar) bar.Active = !show;
    }

    private void Fill(string title, string subtitle, IReadOnlyList<JewelData> jewels, Action<int> onChosen, IReadOnlyList<AssetId>? excluded,
        string excludedText)
    {
        (m_TextTitle.Text, m_TextSubtitle.Text, m_CloseBar.Text) = (title, subtitle, JewelTexts.Close);
        m_GridLayout.DestroyChildren();
        foreach (var (index, jewel) in jewels.Index())
        {
            var slot = m_GridLayout.Add(new ChooseJewelSlotHandler(jewel));
            // The tutorial points at the first slot, whether or not it is locked.
            if (index == 0) slot.AddComponent(new TutorialHighlightHandler(HighlightedElement.CHOOSE_JEWEL_FIRST_SLOT));
            // An excluded jewel stays in the grid with the reason on it, and gets no click action
            // here. Indexes therefore still match the caller's list.
            if (excluded?.Any(jewel.IsEqual) == true) slot.SetLocked(excludedText);
            else slot.OnClick = () => Choose(index);
        }

        void Choose(int index)
        {
            // Closing comes first, so that a callback which opens this list again is not undone by
            // it.
            Show(false);
            onChosen(index);
        }
    }
}
