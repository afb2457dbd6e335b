/*
 * Lets the player share an invitation or send a friend request by code. Layout builds the page and
 * connects the buttons, and Setup fills in the texts and resets the field. OnAddFriendClicked
 * checks the code on the device and starts a request only if every check passes.
 * OnFriendRequestSent then receives the result, releases the button and records a new request in
 * the cache of friend requests.
 */
using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Shows the player's own friend code, and a field for the code of another player.</summary>
[Popup(PopupManager.PopupType.ADD_FRIEND, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupAddFriendHandler : CustomPopupBehaviour
{
    /// <summary>
    /// Only the shortest length is checked on sending, since the limit of the input field takes
    /// care of the longest.
    /// </summary>
    private const int ShortestCode = 8, LongestCode = 16;

    // In the upper half, so that a keyboard fits below.
    private readonly PopupPaper m_Paper = new() { Name = "AddFriendPopup", Anchors = Anchors.Point(0.5f, 820 / Canvas.HEIGHT), Gap = Space.S };
    private readonly AvatarView m_AvatarView = new(200);
    private readonly Label m_GiveCode = Hint(), m_EnterCode = Hint();
    private readonly Button m_InviteButton = new()
    {
        Name = "Invite",
        Tone = Palette.Calm,
        Glyph = Icons.Share,
        Height = 112,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
    };
    private readonly SectionTitle m_Or = new();
    private readonly TextField m_InputField = new()
    {
        Name = "Code",
        Limit = LongestCode,
        Style = TypeScale.Heading with { Tracking = 0.08f },
        Height = 116,
        AlignX = Align.FILL,
    };
    private readonly Button m_SendButton = new() { Name = "Send", Glyph = Icons.AddPerson };

    public static void Open() => PersistentManagers.Instance.m_PopupManager.PushPopup(PopupManager.PopupType.ADD_FRIEND);

    /// <summary>Opens the share sheet with an invitation to the game.</summary>
    public static void Invite()
    {
        // The address of a server on the player's own machine is useless to others.
        var isPublic = Uri.TryCreate(GameUtils.DataManager.GetURL(UrlId.DEFAULT), UriKind.Absolute, out var page) && !page.IsLoopback;
        // A missing address, or one that does not parse as absolute, also counts as not public.
        // The message is then shared without a link.
        GameUtils.OpenShareSheet(LocalizedTexts.InviteFriendMessage, isPublic ? $"{page}" : "", withScreenshot: false);
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_InviteButton.OnClick, m_SendButton.OnClick, m_InputField.OnSubmit) = (Invite, OnAddFriendClicked, _ => m_SendButton.Click());
        m_AvatarView.OnTap = _ => m_AvatarView.OpenViewProfilePopup();
        m_Paper.Rows =
        [
            new Row
            {
                Gap = Space.S,
                Children = [m_AvatarView, new Column { Gap = 14, Grow = 1, Justify = Justify.CENTER, Children = [m_GiveCode, new FriendCode()] }],
            },
            m_InviteButton, m_Or, m_EnterCode, m_InputField,
        ];
        m_Paper.Foot = new PopupAnswers { Children = [m_SendButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Paper.Title, m_GiveCode.Text, m_InviteButton.Text, m_Or.Text) =
            (LocalizedTexts.AddFriend, SocialTexts.GiveCode, SocialTexts.Invite, SocialTexts.Or);
        (m_EnterCode.Text, m_InputField.Placeholder, m_SendButton.Text) = (SocialTexts.EnterCode, SocialTexts.CodeFormat, SocialTexts.Send);
        // Clears what an earlier use may have left behind, both the typed code and a busy button.
        m_InputField.Text = "";
        m_SendButton.State = ButtonState.ENABLED;
        m_AvatarView.Setup(GameUtils.GetProfile());
    }

    private void OnAddFriendClicked()
    {
        // After an error message, the player can continue typing.
        m_InputField.TakeFocus();
        // Normalizes before any check, because the comparison with the player's own code is exact.
        // A typed " ab12cd34 " becomes "AB12CD34", whose 8 characters are just long enough.
        var code = m_InputField.Text.Trim().ToUpperInvariant();
        if (code.Length < ShortestCode)
        {
            GameUtils.ShowToast(LocalizedTexts.CodeTooShort);
        }
        else if (code == GameUtils.PlayerData.friendCode)
        {
            GameUtils.ShowToast(LocalizedTexts.CannotAddSelf);
        }
        else if (FriendLimits.IsReached)
        {
            GameUtils.ShowToast(LocalizedTexts.MaximumReached);
        }
        else
        {
            // Stays busy until OnFriendRequestSent enables it again, whatever the result.
            m_SendButton.State = ButtonState.BUSY;
            PersistentManagers.Instance.StartRoutine(PlayerApi.SendFriendRequest(code, OnFriendRequestSent));
        }
    }

    private void OnFriendRequestSent(ResponseCode code, PlayerApi.FriendRequest? request, string message)
    {
        // Comes before the result is examined, so that the player can try again after an error.
        // The code stays in the field unless the request succeeded.
        m_SendButton.State = ButtonState.ENABLED;
        if (code == ResponseCode.SUCCESS)
        {
            m_InputField.Text = "";
            // A success may come without a request. The player still sees the confirmation, but
            // nothing is added to the cache.
            if (request != null) PersistentManagers.Instance.m_GameCachesManager.m_FriendRequestsManager.AddSentRequest(request);
            GameUtils.ShowToast(LocalizedTexts.FriendRequestSent);
        }
        else if (code == ResponseCode.PRECONDITION_FAILED)
        {
            // For this code, FriendLimits words the explanation from the code and the server's
            // message; other errors show the message unchanged in a toast.
            GameUtils.ShowErrorPopup(code, FriendLimits.Explain(code, message));
        }
        else
        {
            GameUtils.ShowToast(message);
        }
    }

    private static Label Hint() => new() { Style = TypeScale.Label, Color = Palette.InkSoft };
}
