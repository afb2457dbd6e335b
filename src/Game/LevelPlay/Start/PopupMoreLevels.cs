/*
 * Lays out a full-screen celebration instead of the usual paper: a splendour, a large figure, a
 * title, two lines of text and a beating hint to tap. Layout builds the tree and makes its root
 * close the popup on a tap, so there is no button. Setup fills in the words and decides whether
 * the line about being online is needed.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Characters;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Celebrates that the player has won every level, and says what comes next: the Long Night.</summary>
[Popup(PopupManager.PopupType.MORE_LEVELS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupMoreLevels : CustomPopupBehaviour
{
    /// <summary>
    /// Sets the size of the figure on its own: the width is derived from it through the proportions
    /// of Figure, so changing this number does not distort the picture.
    /// </summary>
    private const float FigureHeight = 1050;

    /// <summary>
    /// The anchor is a fraction of the canvas, so the vertical position of 250 is divided by the
    /// canvas height. The texts at 600 and 1780 are placed in the same way.
    /// </summary>
    private readonly SameWidthMultipleLineText m_Title = new()
    {
        Style = TypeScale.Display,
        Finish = FestiveText.Gold,
        Anchors = Anchors.Point(0.5f, 250 / Canvas.HEIGHT),
        MaxWidth = 900,
        m_Spacing = 0.76f,
    };

    private readonly Label m_Text = new() { Style = TypeScale.Heading, Color = Palette.Ivory, MaxWidth = 860, AlignX = Align.CENTER };
    private readonly Label m_Condition = new() { Style = TypeScale.Body, Color = Palette.GoldLight, MaxWidth = 860, AlignX = Align.CENTER };

    private readonly Label m_TapToContinue = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Point(0.5f, 1780 / Canvas.HEIGHT),
    };

    protected internal override Element Layout(PopupHandler popup)
    {
        popup.m_IntroAudioSound = AudioManager.SoundEffectId.TASK_COMPLETE;
        // The beat belongs to the label as a component and starts here, before Setup gives the
        // label its text.
        m_TapToContinue.AddComponent(new BeatText()).StartBeating();
        return new Element
        {
            OnTap = _ => popup.ClosePopup(),
            Children =
            [
                new Splendour { Margin = new Edges(0, 260, 0, 0) },
                new PopupGuest("ONDINE_WOW")
                {
                    Anchors = Anchors.Bottom,
                    Pivot = new Vector2(0.5f, 1),
                    Width = FigureHeight * Figure.WIDTH / Figure.HEIGHT,
                    Height = FigureHeight,
                },
                m_Title,
                new Column { Anchors = Anchors.Point(0.5f, 600 / Canvas.HEIGHT), Width = 900, Gap = Space.S, Children = [m_Text, m_Condition] },
                m_TapToContinue,
            ],
        };
    }

    protected internal override void Setup()
    {
        m_Title.SetText(LocalizedTexts.LevelsCompleted);
        (m_Text.Text, m_Condition.Text, m_TapToContinue.Text) =
            (LevelTexts.EveryLevelWon, LocalizedTexts.OnlineRequired, LocalizedTexts.TapToContinue);
        // Checked only when Setup runs, so the line does not follow a connection that comes or
        // goes while the popup is open.
        m_Condition.Active = !PersistentManagers.Instance.IsOnline();
    }
}
