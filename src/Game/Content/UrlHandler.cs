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
        foreach (var id in m_UrlIds) Open(GameUtils.DataManager.GetURL(id));
        if (m_UrlIds.Count == 0 && Label.LinkAt(pointer.Position) is { } link) Open(GameUtils.DataManager.GetURL(link));
    }

    private void Open(string? url)
    {
        if (!string.IsNullOrEmpty(url)) World.Device.OpenAddress(url);
    }
}
