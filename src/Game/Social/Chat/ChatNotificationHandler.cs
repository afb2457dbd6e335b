using System.Numerics;
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>One line about something that has happened in the team. Achievements have a star and a golden frame.</summary>
public sealed class ChatNotificationHandler : Element
{
    private const string Wealth = "NOTIFICATIONS/TEAM/TID_WEALTH_REACHED";

    private readonly TeamApi.TeamEvent m_Event;
    private readonly Label m_TextMessage = new() { Style = TypeScale.Label with { Size = 28 }, Color = Palette.Mist };

    public ChatNotificationHandler(TeamApi.TeamEvent entry)
    {
        m_Event = entry;
        MinHeight = 50;
        var golden = new Edges(76, 18, 36, 18);
        Children = entry.type == TeamEventType.NOTIFICATION
            ? [new Element { Margin = new Edges(90, 0), Children = [m_TextMessage] }]
            : [new Plate { Corner = 37, MaxWidth = 900, AlignX = Align.CENTER, Padding = golden, Children = [m_TextMessage, new Star()] }];
        Children[0].Active = false;
    }

    /// <summary>Shows the line when the names of its author and of all other members in it have been loaded.</summary>
    protected override void OnCreated()
    {
        if (m_Event.content is not { } text) return;
        var data = GameUtils.DataManager;
        data.GetTeamMemberProfile(m_Event.userId, author => data.GetTeamMembersProfiles(m_Event.memberIds, members =>
        {
            if (IsDestroyed) return;
            // Some texts have a placeholder for a number after the names.
            var number = text == Wealth ? TextFormatter.FormatWealth(m_Event.counter) : $"{m_Event.counter:N0}";
            m_TextMessage.Text = Texts.Fill(TextFormatter.Translate(text), [Mark(author), .. members.Select(Mark), number]);
            Children[0].Active = true;
        }));
    }

    private static string Mark(Profile? profile) =>
        $"<b><color=#FFF6E4>{TextFormatter.FormatProfileName(profile, useNamelessText: true)}</color></b>";

    private sealed class Star : Element
    {
        public Star() => (Width, Height, Anchors, Pivot, Position) = (40, 40, Anchors.MiddleLeft, new Vector2(0.5f), new Vector2(-34, 0));

        protected override void Paint(SKCanvas canvas, SKRect area) =>
            canvas.Icon(Icons.Star, area.MidX, area.MidY, area.Width, Palette.GoldLight, Palette.Gold);
    }
}
