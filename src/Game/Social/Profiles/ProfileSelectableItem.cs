/*
 * Builds the cards from which a player picks an avatar, a frame or a theme. The abstract base
 * fixes the height, the locked look and the outline of the selected card; each subclass passes its
 * number, whether it is unlocked and its own content to the base constructor. A frame card can
 * also carry a countdown that removes the card when it ends.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The card of a choice for the profile: framed if it is selected, faded with a lock if it still has to be earned.</summary>
public abstract class ProfileSelectableItem : CheckedChoice
{
    private const float CardCorner = 36;

    private readonly Element m_Content;
    /// <summary>
    /// The pivot is the middle of the sign, so its centre lies 30 units in from the top and right
    /// edges of the card.
    /// </summary>
    private readonly Sign m_Lock = new(Icons.Lock, Palette.Calm, 56)
    {
        Anchors = Anchors.TopRight,
        Pivot = new Vector2(0.5f),
        Position = new Vector2(-30, 30),
        BlocksTouches = false,
    };

    /// <summary>
    /// One flag decides three things together: a locked card is disabled, its content drops to half
    /// opacity and the lock appears. The lock is a sibling of the content, so it is not faded with
    /// it.
    /// </summary>
    protected ProfileSelectableItem(int id, bool isUnlocked, Element content) : base(mark: new(-24, 26))
    {
        (m_Id, m_Content, Height) = (id, content, 196);
        (State, content.Alpha, m_Lock.Active) = isUnlocked ? (ButtonState.ENABLED, 1, false) : (ButtonState.DISABLED, 0.5f, true);
        Children = [content, m_Lock, Mark];
    }

    /// <summary>Its number in the catalogue.</summary>
    public int m_Id { get; }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area, CardCorner);
        // The outline lies 3 units outside the card on each side. Its corner grows by the same 3,
        // from 36 to 39, so both curves keep the same centre.
        if (IsSelected) canvas.Outline(SKRect.Inflate(area, 3, 3), CardCorner + 3, 8, Palette.Go.Light, Palette.Go.Base);
    }
}

/// <summary>A portrait. The uploaded one has the number -1.</summary>
public sealed class SelectableAvatar(int id, bool isUnlocked, PictureElement picture)
    : ProfileSelectableItem(id, isUnlocked, new Element { Clip = true, ClipRadius = 26, Margin = 14, Children = [picture] });

/// <summary>A frame, shown around the selected portrait. Frames of a season show how long they can still be used.</summary>
public sealed class SelectableFrame : ProfileSelectableItem
{
    public SelectableFrame(FrameDataDef frame, bool isUnlocked, DateTimeOffset? end)
        : this(frame, isUnlocked, new AvatarView(168) { Anchors = Anchors.Middle })
    {
        // Without an end the frame is not limited in time and the card gets no countdown.
        if (end is not { } time) return;
        var countdown = new TimerHandler { m_ShowClock = false, Style = TypeScale.Caption, Color = SKColors.White };
        // Destroy is the card's own method, handed over as the callback for the end of the
        // countdown.
        countdown.Setup(time, Destroy, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        Add(new TimeLeft
        {
            Anchors = Anchors.Bottom,
            Pivot = new Vector2(0.5f),
            Position = new Vector2(0, -26),
            BlocksTouches = false,
            Children = [countdown],
        });
    }

    /// <summary>
    /// This second constructor exists because the view is needed twice: inside the content for the
    /// base call, and in m_View afterwards. Both must be the same object, or SetFrame would change
    /// a view that is not on the card.
    /// </summary>
    private SelectableFrame(FrameDataDef frame, bool isUnlocked, AvatarView view)
        : base(frame.m_FrameDef.m_Id, isUnlocked, new Element { Children = [view] })
    {
        m_View = view;
        view.SetFrame(frame);
    }

    /// <summary>The portrait inside the frame.</summary>
    public AvatarView m_View { get; }

    private sealed class TimeLeft : Element
    {
        public TimeLeft() => Padding = new Edges(18, 8);

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.BadgeBody(area, Palette.Info);
    }
}

/// <summary>The two colours of a profile.</summary>
public sealed class SelectableTheme(ThemeDataDef theme, bool isUnlocked) : ProfileSelectableItem(theme.m_ThemeDef.m_Id, isUnlocked, new Row
{
    Gap = 28,
    Margin = 26,
    Children =
    [
        new Swatch(theme) { Width = 144 },
        new Label
        {
            Text = TextFormatter.Translate($"THEMES/TID_THEME_{theme.m_ThemeDef.m_Id}"),
            Style = TypeScale.Body,
            Color = Palette.Ink,
            AlignX = Align.START,
            Overflow = TextOverflow.SHRINK,
        },
    ],
})
{
    private sealed class Swatch(ThemeDataDef theme) : Element
    {
        private const float Corner = 24;

        /// <summary>
        /// Fills the area with the main colour and lays the accent over its lower right part,
        /// divided by a diagonal.
        /// </summary>
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, Corner, theme.m_Color);
            canvas.Save();
            // The clip is set before the rotation, so the rounded edge stays upright while the
            // accent is turned.
            using (var edge = new SKRoundRect(area, Corner)) canvas.ClipRoundRect(edge, antialias: true);
            canvas.RotateDegrees(-45, area.MidX, area.MidY);
            // In the rotated space this rectangle starts 20 units past the centre. At a width of
            // 144 it measures 288 by 144, so it reaches beyond the sides and the clip trims it.
            canvas.Round(SKRect.Create(area.MidX - area.Width, area.MidY + 20, area.Width * 2, area.Width), 0, theme.m_Accent);
            canvas.Restore();
            canvas.Outline(area, Corner, 3, SKColors.White.Fade(0.6), SKColors.White.Fade(0.1));
        }
    }
}
