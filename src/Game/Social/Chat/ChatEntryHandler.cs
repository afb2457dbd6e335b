using System.Numerics;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A message, exactly as it was written.</summary>
public sealed class ChatEntryHandler : ChatBubble
{
    public ChatEntryHandler(TeamApi.TeamEvent entry)
        : base(entry, request: null) => Content.Add(new TimedText(entry.content ?? "", TimeOf(entry.creationTime)));

    /// <summary>Returns the time of day for today's messages, or else the date.</summary>
    private static string TimeOf(DateTimeOffset creationTime)
    {
        var time = creationTime.ToLocalTime();
        return time.Date == GameClock.UtcNow.ToLocalTime().Date ? $"{time:HH:mm}" : $"{time:d}";
    }

    /// <summary>A text with its time, which follows the last word if there is room, and is below the text otherwise.</summary>
    private sealed class TimedText : Element
    {
        private readonly Label m_TextMessage, m_TextDate;

        public TimedText(string message, string time) => Children =
        [
            m_TextMessage = new Label
            {
                Text = message,
                IsLiteral = true,
                Style = Words,
                Color = Palette.Ink,
                AlignX = Align.START,
                AlignY = Align.START,
            },
            m_TextDate = new Label { Text = time, Style = TypeScale.Caption, Color = Palette.InkSoft, AlignX = Align.END, AlignY = Align.END },
        ];

        protected override Vector2 MeasureContent(Vector2 available)
        {
            var (words, time) = (m_TextMessage.Measure(available), m_TextDate.Measure(available));
            var besides = words.X + Space.S + time.X;
            return besides <= available.X && words.Y < 2 * Words.Size
                ? new Vector2(besides, words.Y)
                : new Vector2(MathF.Max(words.X, time.X), words.Y + time.Y);
        }
    }
}
