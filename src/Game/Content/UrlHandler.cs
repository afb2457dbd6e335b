using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>
/// Opens the pages to which the links in its label's text refer. The addresses come from the server. If it does not know a page, the default page
/// opens.
/// </summary>
public sealed class UrlHandler : Component
{
    private SKColor m_BaseColor;
    private Routine? m_Opening;

    /// <summary>If there are any, a tap anywhere on the label opens all of these pages instead.</summary>
    public IReadOnlyList<UrlId> m_UrlIds { get; init; } = [];

    /// <summary>Whether the label changes its colour under the pointer.</summary>
    public bool m_ModifyColor { get; init; } = true;

    public SKColor m_HoveringColor { get; init; } = Palette.Info.Base;

    private Label Label => (Label)Owner;

    protected override void OnCreated() => m_BaseColor = Label.Color;

    protected override void OnEnabled()
    {
        Owner.OnTap += Open;
        Owner.OnEnter += Enter;
        Owner.OnLeave += Leave;
    }

    protected override void OnDisabled()
    {
        Owner.OnTap -= Open;
        Owner.OnEnter -= Enter;
        Owner.OnLeave -= Leave;
        Label.Color = m_BaseColor;
    }

    private void Enter(PointerEvent pointer)
    {
        if (m_ModifyColor) Label.Color = m_HoveringColor;
    }

    private void Leave(PointerEvent pointer)
    {
        if (m_ModifyColor) Label.Color = m_BaseColor;
    }

    private void Open(PointerEvent pointer)
    {
        if (m_Opening is { IsDone: false }) return;
        if (m_UrlIds.Count > 0) m_Opening = StartRoutine(Open([.. m_UrlIds.Select(id => $"{id}")]));
        else if (Label.LinkAt(pointer.Position) is { } link) m_Opening = StartRoutine(Open([link]));
    }

    private IEnumerator Open(string[] pages)
    {
        foreach (var page in pages)
        {
            if (GameUtils.DataManager.GetURL(page) == null) yield return PersistentManagers.Instance.AskHomeServerForPages();
            if (GameUtils.DataManager.GetURL(page) is { Length: > 0 } url) World.Device.OpenAddress(url);
        }
    }
}
