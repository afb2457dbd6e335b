using SkiaSharp;
using Starveil.App;
using Starveil.Content;

namespace Starveil.Ui;

/// <summary>
/// Put on a label, it opens the pages that the links in its text name. Their addresses come from the server, and one that it does not know
/// leads to the page for everything else.
/// </summary>
public sealed class UrlHandler : Component
{
    private SKColor m_BaseColor;

    /// <summary>When there are any, a tap anywhere on the label opens all of these instead.</summary>
    public IReadOnlyList<UrlId> m_UrlIds { get; init; } = [];

    /// <summary>The whole label changes its colour under the pointer.</summary>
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
