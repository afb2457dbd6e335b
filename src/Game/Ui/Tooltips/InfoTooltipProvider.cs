using System.Numerics;

namespace Starveil.Ui;

/// <summary>
/// Explains the element that it is added to while the pointer is over it. The tooltip opens towards the middle of the screen, from the edge of the
/// element on that side.
/// </summary>
/// <param name="content">Returns the text in the current language. If there is none, no tooltip is shown.</param>
public sealed class InfoTooltipProvider(Func<string>? content = null) : Component
{
    private Func<string>? m_Content = content;

    /// <summary>Whether to use the dark box, which is for elements on paper.</summary>
    public bool m_BlackTooltip { get; init; }

    private Element Element => (Element)Owner;

    private static InfoTooltipManager? Manager => App.PersistentManagers.Instance?.m_InfoTooltipManager;

    /// <summary>Changes the text from the next showing on.</summary>
    public void SetContentText(string text) => m_Content = () => text;

    public void ShowTooltip()
    {
        if (m_Content?.Invoke() is { Length: > 0 } text) Manager?.RequestTooltip(text, this);
    }

    public void HideTooltip() => Manager?.DisableInfoTooltip();

    public Vector2 GetTooltipPosition()
    {
        var area = Element.CanvasArea;
        return new Vector2(area.MidX, ToTop() ? area.Top : area.Bottom);
    }

    public bool ToTop() => Element.CanvasArea.MidY > Canvas.HEIGHT / 2;
    public bool ToRight() => Element.CanvasArea.MidX < Canvas.WIDTH / 2;

    protected override void OnEnabled()
    {
        Owner.OnEnter += Enter;
        Owner.OnLeave += Leave;
    }

    protected override void OnDisabled()
    {
        Owner.OnEnter -= Enter;
        Owner.OnLeave -= Leave;
    }

    private void Enter(PointerEvent pointer) => ShowTooltip();
    private void Leave(PointerEvent pointer) => HideTooltip();
}
