/*
 * Shows one row per option in a panel under the button that opens it. Toggle opens or closes it, a
 * tap outside fades it out, and choosing a row closes it at once. Both animations are built once
 * and rewound before they play. Active stays true until the fade has ended.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The menu behind the three dots: everything that can be done with a jewel apart from choosing its looks.</summary>
public sealed class ViewerOptionsController : Element
{
    private const float PanelWidth = 600, PanelTop = 292, SecondsToOpen = 0.16f;

    private readonly (ListRow Row, Func<string> Text)[] m_Buttons;
    private readonly Panel m_Panel;
    private readonly Sequence m_ShowAnimation, m_HideAnimation;

    /// <param name="options">The entries. Each one closes the menu first.</param>
    public ViewerOptionsController(params (string Name, SKPath Icon, Func<string> Text, Action Choose)[] options)
    {
        (Name, Active) = ("OptionsPanel", false);
        m_Buttons = [.. options.Select(option =>
            (new ListRow(option.Icon) { Name = option.Name, OnClick = () => Choose(option.Choose) }, option.Text))];
        m_Panel = new Panel
        {
            Anchors = Anchors.TopRight,
            Pivot = new Vector2(1, 0),
            Position = new Vector2(-Space.MARGIN, PanelTop),
            Width = PanelWidth,
            Padding = 12,
            Children = [new Column { Children = [.. m_Buttons.Select(button => button.Row)] }],
        };
        // A tap anywhere else closes it.
        Children = [new Element { Solid = true, OnTap = _ => HideButtons() }, m_Panel];
        // The panel is opaque after 0.08 s but grows until 0.16 s.
        m_ShowAnimation = new Sequence(m_Panel)
            .Append(m_Panel.ScaleTo(1, SecondsToOpen).From(new Vector2(0.7f)).With(Ease.OUT_BACK))
            .Join(m_Panel.FadeTo(1, SecondsToOpen / 2).From(0f));
        m_HideAnimation = new Sequence(m_Panel)
            .Append(m_Panel.FadeTo(0, SecondsToOpen / 2).From(1f))
            .AppendCall(() => Active = false);
    }

    public void Toggle()
    {
        // A tap during either animation is ignored, so the two never run against each other on the
        // same panel.
        if (m_ShowAnimation.IsPlaying || m_HideAnimation.IsPlaying) return;
        if (Active)
        {
            HideButtons();
            return;
        }
        // The texts are functions, so each opening shows their current wording.
        foreach (var (row, text) in m_Buttons) row.Text = text();
        Active = true;
        m_ShowAnimation.Rewind();
        m_ShowAnimation.Play();
    }

    public void HideButtons()
    {
        // A second tap must not restart the fade.
        if (m_HideAnimation.IsPlaying) return;
        m_HideAnimation.Rewind();
        m_HideAnimation.Play();
    }

    private void Choose(Action choose)
    {
        // Closes without the fade, and before the action, so the menu is gone when whatever the
        // action opens appears.
        Active = false;
        choose();
    }
}
