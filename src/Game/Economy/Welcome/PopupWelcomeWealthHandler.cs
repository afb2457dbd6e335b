/*
 * Shows a wealth summary above an area for friends that is in one of three states: loading, list
 * or error. SetupLoading stores the close callback and starts the spinner, and SetupFriends or
 * SetupError then replaces the spinner with its result. The figures come through
 * SetupWealthGained, which leaves the state alone, so it may run before or after the others. Rows
 * for friends are kept and reused between calls.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>Shows returning players how much their collection has gained in value, with compliments from their friends.</summary>
[Popup(PopupManager.PopupType.WELCOME_WEALTH, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed class PopupWelcomeWealthHandler : CustomPopupBehaviour
{
    private const float HeightOfNews = 316, HeightOfList = 900;

    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly Label m_TextWealthIncrease = new() { Style = TypeScale.Display with { Size = 116 }, Finish = FestiveText.Gold };
    private readonly Label m_TextWealth = CreateValue(), m_Likes = CreateValue();
    private readonly Column m_ContainerEntries = new() { Gap = 18, Margin = new Edges(0, 10, 0, Space.M) };
    private readonly ScrollView m_ContainerFriends;
    private readonly RadialLoading m_ContainerLoading = new() { Anchors = Anchors.Middle };
    private readonly Label m_ContainerError = new() { Style = TypeScale.Body, Color = Palette.InkSoft };
    private readonly List<WelcomeWealthEntryHandler> m_Entries = [];

    private Action? m_OnClose;

    /// <summary>
    /// Built here because a field initializer cannot refer to m_ContainerEntries, another instance
    /// field.
    /// </summary>
    public PopupWelcomeWealthHandler() => m_ContainerFriends = new ScrollView { Children = [m_ContainerEntries] };

    /// <param name="onClose">Runs once when the popup closes.</param>
    public void SetupLoading(Action? onClose)
    {
        // Replaces a callback that is still waiting, which then does not run.
        m_OnClose = onClose;
        Show(m_ContainerLoading);
    }

    /// <summary>
    /// The plus sign is added whatever the value is, so the increase is expected not to be
    /// negative.
    /// </summary>
    public void SetupWealthGained(int likes, int wealth, int increase)
    {
        m_Likes.Text = TextFormatter.FormatLikes(likes);
        m_TextWealth.Text = TextFormatter.FormatWealth(wealth, withIcon: true);
        m_TextWealthIncrease.Text = $"+{TextFormatter.FormatWealth(increase)}";
    }

    public void SetupFriends(IReadOnlyList<Profile>? friends)
    {
        Show(m_ContainerFriends);
        // Null counts as an empty list, so the spinner gives way to a list without rows.
        var count = friends?.Count ?? 0;
        while (m_Entries.Count < count) m_Entries.Add(m_ContainerEntries.Add(new WelcomeWealthEntryHandler()));
        // Rows are added but not removed: with five rows from an earlier call and three friends,
        // rows 0 to 2 are filled again and rows 3 and 4 are switched off. An active row implies i
        // < count, so friends is not null there.
        foreach (var (i, entry) in m_Entries.Index())
        {
            entry.Active = i < count;
            if (entry.Active) entry.Setup(friends![i]);
        }
    }

    public void SetupError()
    {
        m_ContainerError.Text = LocalizedTexts.ConnectionError;
        Show(m_ContainerError);
    }

    /// <summary>Fills the popup with sample data. For developers.</summary>
    public void SetupDebugTest()
    {
        var friends = new List<Profile>();
        GameUtils.AddBuiltInFriends(friends);
        SetupWealthGained(likes: 4, GameUtils.PlayerData.GetTotalWealth(), increase: 4);
        SetupFriends(friends);
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows =
        [
            new Plate
            {
                Corner = 48,
                Height = HeightOfNews,
                Children =
                [
                    new Column
                    {
                        Justify = Justify.CENTER,
                        Gap = Space.S,
                        Children = [m_TextWealthIncrease, new Row { Gap = Space.L, Justify = Justify.CENTER, Children = [m_TextWealth, m_Likes] }],
                    },
                ],
            },
            new Element { Height = HeightOfList, Children = [m_ContainerFriends, m_ContainerLoading, m_ContainerError] },
        ];
        return m_Paper;
    }

    protected internal override void Setup() => m_Paper.Title = LocalizedTexts.WelcomeBackTitle;

    protected internal override bool OnClose()
    {
        // The field is cleared before the call, so a callback that closes the popup again does not
        // run twice.
        var onClose = m_OnClose;
        m_OnClose = null;
        onClose?.Invoke();
        return true;
    }

    private static Label CreateValue() => new() { Style = TypeScale.Heading, Color = Palette.Ivory };

    /// <summary>
    /// Activates the given element and deactivates the other two. They share one space in the
    /// layout, so two active ones would overlap.
    /// </summary>
    private void Show(Element shown)
    {
        foreach (var state in new Element[] { m_ContainerFriends, m_ContainerLoading, m_ContainerError }) state.Active = state == shown;
    }
}
