using SkiaSharp;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// The ranking in an event's popup. The player's own row stays visible when its place is scrolled out of view. If the same event is shown again, the
/// old rows stay until the server has answered.
/// </summary>
internal sealed class EventRanking<TRow> : Element where TRow : Element
{
    private readonly ScrollView m_Viewport = new();
    private readonly Column m_ContainerEntries = new() { Gap = 14, Padding = new Edges(4, 4, 26, Space.S) };
    private readonly Repeater<TRow> m_Rows;
    private readonly Element m_Separator = new Rule();
    private readonly RadialLoading m_ContainerLoading = new() { Anchors = Anchors.Middle, Color = Palette.GoldShade };
    private readonly Label m_TextProblem = new() { Style = TypeScale.Body, Color = Palette.InkSoft, Margin = Space.L };

    // The popup may be closed and opened again, or show another event, before the answer comes.
    private readonly LatestOnly m_Requests = new();
    private string m_EventId = "";

    public EventRanking(Func<TRow> createRow)
    {
        (Grow, m_Rows) = (1, new(m_ContainerEntries, createRow));
        m_Viewport.Children = [m_ContainerEntries, new EdgeFade(m_Viewport), new ScrollBar()];
        Children = [m_Viewport, m_ContainerLoading, m_TextProblem];
    }

    /// <summary>Requests a ranking from the server. The callbacks are not called if the popup closes or sends another request first.</summary>
    /// <param name="onFailed">Called with the reason, which is also shown if the list is empty.</param>
    public void Load<TReply>(string eventId, Func<Action<ResponseCode, TReply?, string>, IEnumerator> request,
        Action<TReply> onLoaded, Action<ResponseCode, string> onFailed)
        where TReply : class
    {
        if (m_EventId != eventId) Fill<object>([], (_, _, _) => false);
        m_EventId = eventId;
        m_Viewport.Offset = default;
        (m_TextProblem.Active, m_ContainerLoading.Active) = (false, !m_Rows.Shown.Any());
        var ticket = m_Requests.Next();
        PersistentManagers.Instance.StartRoutine(request((code, reply, message) =>
        {
            if (!ticket.IsLatest) return;
            m_ContainerLoading.Active = false;
            if (code == ResponseCode.SUCCESS && reply != null)
            {
                onLoaded(reply);
                return;
            }
            if (!m_Rows.Shown.Any()) ShowProblem(message);
            onFailed(code, message);
        }));
    }

    /// <summary>Ignores the reply to the last request.</summary>
    public void Cancel() => m_Requests.Cancel();

    /// <summary>Shows why the list is empty.</summary>
    public void ShowProblem(string message) => (m_ContainerLoading.Active, m_TextProblem.Active, m_TextProblem.Text) = (false, true, message);

    /// <param name="setup">Fills a row, and returns whether it is the player's own.</param>
    /// <param name="separateAt">The index of the row that gets a line above it; -1 for none.</param>
    public void Fill<T>(IReadOnlyList<T> standings, Func<TRow, int, T, bool> setup, int separateAt = -1)
    {
        m_Separator.SetParent(null);
        m_Viewport.Pinned = null;
        m_Rows.Fill(standings, (row, index, standing) =>
        {
            if (setup(row, index, standing)) m_Viewport.Pinned = row;
        });
        if (separateAt >= 0) m_Separator.SetParent(m_ContainerEntries, separateAt);
    }

    /// <summary>The line between players with points and players without.</summary>
    private sealed class Rule : Element
    {
        public Rule() => (Name, Height) = ("Separator", Space.S);

        protected override void Paint(SKCanvas canvas, SKRect area) =>
            canvas.Round(new SKRect(area.Left + 60, area.MidY - 2, area.Right - 60, area.MidY + 2), 2, Palette.Sand);
    }
}
