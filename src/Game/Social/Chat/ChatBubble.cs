using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A bubble with a message or a request, beside the member's portrait. The player's own bubbles are golden and on the right.</summary>
public abstract class ChatBubble : Element
{
    protected static readonly TextStyle Words = TypeScale.Body with { Size = 34 };

    private const float Widest = 780, FaceSize = 104;

    private readonly AvatarView m_Avatar = new(FaceSize) { AlignY = Align.START };
    private readonly Label m_TextPlayerName = new() { AlignX = Align.START };
    private readonly string? m_Request;
    private Profile? m_Profile;

    /// <param name="request">The text of the request, with a placeholder for the name; null for a message.</param>
    protected ChatBubble(TeamApi.TeamEvent entry, string? request)
    {
        (m_Event, m_Request, IsOwn) = (entry, request, entry.userId == GameUtils.PlayerData.id);
        (m_TextPlayerName.Style, m_TextPlayerName.Color) =
            request == null ? (TypeScale.Label with { Size = 28 }, Palette.Calm.Base) : (Words with { Size = 31 }, Palette.InkSoft);
        m_TextPlayerName.Active = request != null || !IsOwn;
        m_Avatar.OnTap = m_TextPlayerName.OnTap = _ => OpenViewProfilePopup();
        Content = new Column { Gap = request == null ? 0 : 10, Justify = Justify.CENTER, Children = [m_TextPlayerName] };
        var paper = new Sheet(IsOwn)
        {
            MinWidth = request == null ? 0 : Widest,
            MaxWidth = Widest,
            MinHeight = FaceSize,
            AlignY = Align.START,
            Children = [Content],
        };
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Padding = new Edges(Space.MARGIN, 0),
                Justify = IsOwn ? Justify.END : Justify.START,
                Children = IsOwn ? [paper, m_Avatar] : [m_Avatar, paper],
            },
        ];
    }

    protected TeamApi.TeamEvent m_Event { get; set; }

    protected bool IsOwn { get; }

    /// <summary>The content of the bubble, below the name.</summary>
    protected Column Content { get; }

    protected override void OnCreated() => GameUtils.DataManager.GetTeamMemberProfile(m_Event.userId, profile =>
    {
        if (!IsDestroyed) OnProfileLoaded(profile);
    });

    /// <summary>Called when the author's profile has been loaded; null if it could not be found.</summary>
    protected virtual void OnProfileLoaded(Profile? profile)
    {
        m_Profile = profile;
        m_Avatar.Setup(profile);
        var name = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TextPlayerName.Text = m_Request == null ? name : Texts.Fill(m_Request, $"<b><color=black>{name}</color></b>");
    }

    private void OpenViewProfilePopup() => PopupViewProfileHandler.Open(m_Profile);

    private sealed class Sheet : Element
    {
        private readonly bool m_IsOwn;

        public Sheet(bool isOwn) => (m_IsOwn, Padding) = (isOwn, new Edges(Space.S, 16));

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Shadow(area, Radius.TILE, 6, 7, 0.4);
            canvas.Round(area, Radius.TILE, m_IsOwn ? Palette.GoldLight : Palette.Ivory, m_IsOwn ? Palette.Prize.Light : Palette.Ivory);
        }
    }
}
