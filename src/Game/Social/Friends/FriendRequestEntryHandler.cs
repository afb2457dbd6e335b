/*
 * Shows one received friend request and sends the player's answer to the server. Setup binds the
 * row to a request and can be called again with another one, so Resolve keeps the request it began
 * with and compares it with the current one before it touches the row. After a successful answer
 * the row slides out and the request leaves the cache; after a failed one the buttons work again
 * and a popup gives the reason.
 */
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A friend request, with the buttons for accepting and declining it.</summary>
public sealed class FriendRequestEntryHandler : PressableButton
{
    private const float SecondsOfLeaving = 0.2f;

    private readonly ThemeView m_Theme = new() { Corner = 22 };
    private readonly AvatarView m_AvatarPlayer = new(124) { Anchors = Anchors.Middle };
    private readonly Label m_TextName = RowText.Name(), m_TextTeam = RowText.Second();
    private readonly RoundButton m_ButtonAccept = new(Icons.Check) { Name = "Accept", AlignY = Align.CENTER };
    private readonly RoundButton m_ButtonCancel = new(Icons.Cross) { Name = "Decline", Tone = Palette.Craft, AlignY = Align.CENTER };
    /// <summary>
    /// Starts as an empty request, so that the first Setup has an id to compare with.
    /// </summary>
    private PlayerApi.FriendRequest m_Request = new();

    public FriendRequestEntryHandler()
    {
        Height = 140;
        OnClick = () => PopupViewProfileHandler.Open(m_Request.profile);
        (m_ButtonAccept.OnClick, m_ButtonCancel.OnClick) = (OnAcceptClicked, () => Resolve(accept: false));
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Padding = new Edges(12, 4, 16, 4),
                Children =
                [
                    new Element { Width = 132, Children = [m_Theme, m_AvatarPlayer] },
                    new Column { Grow = 1, Justify = Justify.CENTER, Children = [m_TextName, m_TextTeam] },
                    m_ButtonCancel, m_ButtonAccept,
                ],
            },
        ];
    }

    /// <summary>
    /// The request must have a profile. BuildFriendsAndRequests leaves out those without one before
    /// it fills the rows.
    /// </summary>
    public void Setup(PlayerApi.FriendRequest request)
    {
        // If the list is refilled with the same request, an answer may still be on its way.
        if (request.id != m_Request.id) SetEnabled(true);
        // Leave may have moved this row out of view for an earlier request, so its position is
        // reset along with the request.
        m_Request = request;
        (Position, Alpha) = (default, 1);
        var profile = request.profile!;
        m_Theme.Setup(profile);
        m_AvatarPlayer.Setup(profile);
        m_TextName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TextTeam.Text = TextFormatter.FormatProfileTeam(profile, withIcon: true);
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Card(area);

    private void SetEnabled(bool enabled) => m_ButtonAccept.State = m_ButtonCancel.State = enabled ? ButtonState.ENABLED : ButtonState.DISABLED;

    /// <summary>
    /// Only the player's own limit can be checked before sending. If the other player has reached
    /// theirs, the reply fails and FriendLimits.Explain says so.
    /// </summary>
    private void OnAcceptClicked()
    {
        if (FriendLimits.IsReached) GameUtils.ShowToast(LocalizedTexts.MaximumReached);
        else Resolve(accept: true);
    }

    private void Resolve(bool accept)
    {
        var (request, managers) = (m_Request, PersistentManagers.Instance);
        // Both buttons are disabled until the reply, so that the request cannot be answered twice
        // from this row.
        SetEnabled(false);
        managers.StartRoutine(PlayerApi.ResolveFriendRequest(request.id ?? "", accept, (code, message) =>
        {
            if (code == ResponseCode.SUCCESS)
            {
                managers.StartRoutine(Leave());
                return;
            }
            // By now the row may show a different request, whose buttons must not be changed by
            // this reply.
            if (m_Request == request) SetEnabled(true);
            GameUtils.ShowErrorPopup(code, FriendLimits.Explain(code, message));
        }));

        IEnumerator Leave()
        {
            // The slide is skipped if the row is hidden or has been given another request; the
            // cache is updated in either case.
            if (IsActive && m_Request == request)
            {
                var way = this.MoveTo(new System.Numerics.Vector2(accept ? Canvas.WIDTH : -Canvas.WIDTH, 0), SecondsOfLeaving).With(Ease.IN_CUBIC);
                way.Play();
                yield return way;
            }
            // This comes after the slide because a removal announces that the friends have
            // changed, and a refilled list would disturb the moving row.
            managers.m_GameCachesManager.m_FriendRequestsManager.RemoveReceivedRequest(request.id ?? "");
            if (accept) yield return managers.m_GameCachesManager.m_FriendsManager.ForceRefresh();
        }
    }
}
