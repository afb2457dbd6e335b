/*
 * Builds the fixed elements of the chat: a scrolling list of rows, a banner for an empty chat in
 * the same area, and a dock below with the request buttons and the message field. The constructor
 * also connects clicks and typing to the methods that ask and send. It fills in no rows or request
 * texts: ShowEntries adds the rows and switches the banner, and UpdateRequestButtons passes text,
 * state and waiting time to each RequestButton, which paints itself from them.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Social;

public sealed partial class ChatController
{
    /// <summary>
    /// Both the list and the banner leave this much room at the bottom, so the dock doesn't cover
    /// the newest row. Padding, buttons, gap and field take 22 + 98 + 22 + 100 + 22 = 264 of it, so
    /// a taller row in the dock needs a larger value here.
    /// </summary>
    private const float DockHeight = 286;

    private readonly ScrollView m_ScrollRectChat = new() { Margin = new Edges(0, 0, 0, DockHeight) };
    /// <summary>
    /// Must hold nothing but chat rows, because ShowEntries uses the place of a row as its index
    /// among the children.
    /// </summary>
    private readonly Column m_ContainerChatEntries = new() { Gap = Space.S, Justify = Justify.END, Padding = new Edges(0, 90, 0, Space.S) };
    private readonly Column m_Empty = new() { Justify = Justify.CENTER, Gap = Space.L, Margin = new Edges(0, 0, 0, DockHeight) };
    private readonly PictureElement m_EmptyBanner = new() { Width = 320, Height = 384, AlignX = Align.CENTER, Alpha = 0.4f };
    private readonly Label m_EmptyText = new() { Style = TypeScale.Body with { Size = 42 }, Color = Palette.Mist };

    private readonly RequestButton m_ButtonRequestLives = new() { Name = "RequestLives" }, m_ButtonRequestLikes = new() { Name = "RequestLikes" };
    /// <summary>
    /// TakeText divides longer texts by the same Limit, which matters when unsent messages are
    /// joined and put back into the field.
    /// </summary>
    private readonly TextField m_EditorInputField = new() { Name = "ChatInput", Grow = 1, Height = 100, Limit = Global.TEAM_MESSAGE_CHARACTER_LIMIT };
    private readonly RoundButton m_SendButton = new(Icons.Send, 100) { Name = "Send" };

    public ChatController()
    {
        m_ScrollRectChat.Children = [m_ContainerChatEntries, new ScrollBar()];
        m_Empty.Children = [m_EmptyBanner, m_EmptyText];
        var requests = new Row { Gap = Space.S, Children = [m_ButtonRequestLives, m_ButtonRequestLikes] };
        // Attached to the row rather than to a button, so the tutorial highlights both requests
        // together.
        requests.AddComponent(new TutorialHighlightHandler(HighlightedElement.TEAM_REQUESTS)
        {
            Ground = TutorialHighlightHandler.LiftedGround.VELVET,
        });
        (m_ButtonRequestLives.OnClick, m_ButtonRequestLikes.OnClick) = (OnRequestLivesClicked, OnRequestLikesClicked);
        (m_EditorInputField.OnChange, m_EditorInputField.OnSubmit, m_SendButton.OnClick) =
            (_ => RefreshSendButton(), _ => Submit(), OnChatButtonClicked);
        Children =
        [
            m_Empty, m_ScrollRectChat,
            new Dock
            {
                Height = DockHeight,
                AlignY = Align.END,
                Padding = new Edges(Space.MARGIN, 22, Space.MARGIN, 22),
                Children =
                [
                    new Column
                    {
                        Gap = 22,
                        Children = [requests, new Row { Gap = Space.S, Children = [m_EditorInputField, m_SendButton] }],
                    },
                ],
            },
        ];
    }

    private sealed class Dock : Element
    {
        public Dock() => Solid = true;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Shadow(area, 0, -8, 12, 0.5);
            canvas.Round(area, 0, Palette.Velvet, Palette.Plum);
            // Replacing just the bottom edge leaves a strip 4 high along the top. It comes last,
            // or the fill would cover it.
            canvas.Round(area with { Bottom = area.Top + 4 }, 0, Palette.Mauve);
        }
    }

    /// <summary>A button that asks the team for something. If the player has to wait before asking again, it shows the remaining time.</summary>
    private sealed class RequestButton : PressableButton
    {
        private readonly TextFlow m_OneLine = new() { Wraps = false, Overflow = TextOverflow.SHRINK };
        private readonly TimerHandler m_Timer = new() { Style = TypeScale.Label, Color = Palette.Ivory, m_ShowClock = false };
        /// <summary>
        /// Whether this is active also tells Paint how much room the words have.
        /// </summary>
        private readonly Plate m_TimerPlate;

        public RequestButton()
        {
            (Tone, Grow, Height) = (Palette.Calm, 1, 98);
            // The pivot is the middle of the plate's right edge, so the plate ends 20 before the
            // right edge of the button.
            Add(m_TimerPlate = new Plate
            {
                Width = 176,
                Height = 54,
                Padding = 0,
                Anchors = Anchors.MiddleRight,
                Pivot = new Vector2(1, 0.5f),
                Position = new Vector2(-20, -5),
                Children = [m_Timer],
            });
        }

        public string Text { get; set => Repaint(ref field, value); } = "";

        public override string? ShownText => Text;

        /// <param name="until">When the player can ask again.</param>
        public void Setup(string text, bool isPossible, DateTimeOffset until, Action onEnd)
        {
            Text = text;
            // A countdown or a new entry can cause this call while a request is under way, and the
            // button must stay busy then. Ask therefore leaves BUSY itself before it updates the
            // buttons. A button that only looks disabled still takes clicks, which explain in a
            // toast why asking is impossible.
            if (State != ButtonState.BUSY) State = isPossible ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
            // Asking for likes is also impossible without an open gallery. The time may have
            // passed then, and there is nothing to count down.
            m_TimerPlate.Active = !isPossible && until > GameClock.UtcNow;
            // The end of the countdown leads back here through UpdateRequestButtons, which enables
            // the button and hides the plate.
            if (m_TimerPlate.Active) m_Timer.Setup(until, onEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var middle = canvas.ButtonBody(area, ShownTone, Sink, area.Height * 0.4f);
            if (State == ButtonState.BUSY)
            {
                canvas.Spinner(middle.X, middle.Y, area.Height * 0.24f, SpinnerTurn, SKColors.White);
                return;
            }
            var (color, edge) = InkOn(ShownTone);
            var taken = m_TimerPlate.Active ? m_TimerPlate.Width!.Value : 0;
            var words = new TextBlock(Text, TypeScale.Button with { Size = 38 }, m_OneLine)
                .Within(new Vector2(area.Width - taken - 2 * Space.S, area.Height));
            // Centres the words in the space left of the plate. Words 200 wide beside the plate of
            // 176 start 188 left of the middle and end 12 right of it; without the plate they
            // reach 100 to both sides.
            words.Draw(canvas, middle.X - (taken + words.Size.X) / 2, middle.Y - words.Size.Y / 2, color, TextFinish.Edge(edge));
        }
    }
}
