using System.Numerics;

namespace Starveil.Ui;

/// <summary>
/// Put on an element, it explains it while the pointer is there. The box opens towards the middle of the screen, from the middle of the edge
/// that lies that way.
/// </summary>
/// <param name="content">The text in the player's present language; nothing is shown while there is none.</param>
public sealed class InfoTooltipProvider(Func<string>? content = null) : Component
{
    private Func<string>? m_Content = content;

    /// <summary>A dark box, for elements on paper.</summary>
    public bool m_BlackTooltip { get; init; }

    private Element Element => (Element)Owner;

    private static InfoTooltipManager? Manager => App.PersistentManagers.Instance?.m_InfoTooltipManager;

    /// <summary>Shows at the next time.</summary>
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
