/*
 * Shows one requester as a row: a tap opens the profile, and the two round buttons answer the
 * request through Resolve. The row sends the answer itself, then takes the request out of the
 * shared cache and hides. The owner is told through m_OnJoined, and only after an acceptance that
 * came back with a team.
 */
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A request to join the player's team, with the buttons for accepting and declining it.</summary>
public sealed class TeamJoinRequestHandler : PressableButton
{
    private readonly RoundButton m_ButtonAccept = new(Icons.Check, 98) { Name = "AcceptMember", AlignY = Align.CENTER };
    private readonly RoundButton m_ButtonCancel = new(Icons.Cross, 98) { Name = "DeclineMember", Tone = Palette.Craft, AlignY = Align.CENTER };
    private readonly string m_RequestId;
    private readonly Action<TeamApi.Team> m_OnJoined;

    /// <param name="onJoined">Called with the updated team when a request has been accepted.</param>
    public TeamJoinRequestHandler(string requestId, Profile requester, Action<TeamApi.Team> onJoined)
    {
        (m_RequestId, m_OnJoined, Height, OnClick) = (requestId, onJoined, 132, () => PopupViewProfileHandler.Open(requester));
        (m_ButtonAccept.OnClick, m_ButtonCancel.OnClick) = (() => Resolve(accept: true), () => Resolve(accept: false));
        var (avatar, name) = (new AvatarView(112) { AlignY = Align.CENTER }, RowText.Name());
        avatar.Setup(requester);
        name.Text = TextFormatter.FormatProfileName(requester, useNamelessText: true);
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Padding = new Edges(20, 4, 16, 4),
                Children = [avatar, new Element { Grow = 1, Children = [name] }, m_ButtonCancel, m_ButtonAccept],
            },
        ];
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area);
        canvas.Round(area, Radius.TILE, Palette.Calm.Light.Fade(0.16), Palette.Calm.Light.Fade(0.28));
        canvas.Outline(area, Radius.TILE, 4, Palette.Calm.Light, Palette.Calm.Base);
    }

    private void Resolve(bool accept)
    {
        // Both buttons are locked, so that one request cannot be accepted and declined at the same
        // time.
        m_ButtonAccept.State = m_ButtonCancel.State = ButtonState.DISABLED;
        var managers = PersistentManagers.Instance;
        // Runs on the managers, so the cache is still updated if this row is gone when the reply
        // arrives.
        managers.StartRoutine(TeamApi.ResolveJoinRequest(m_RequestId, accept, (code, team, message) =>
        {
            // Comes before the check of the code, so that the player can try again after a
            // failure.
            m_ButtonAccept.State = m_ButtonCancel.State = ButtonState.ENABLED;
            if (code != ResponseCode.SUCCESS)
            {
                GameUtils.ShowToast(message);
                return;
            }
            // An answered request leaves the cache whether it was accepted or declined, and before
            // m_OnJoined runs, so the callback already finds it gone.
            managers.m_GameCachesManager.m_TeamRequestsManager.RemoveRequest(m_RequestId);
            Active = false;
            if (accept && team != null) m_OnJoined(team);
        }));
    }
}
