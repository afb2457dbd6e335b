using Starveil.Analytics;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Ui;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>Writing to the team, and asking it for lives and likes, which the player can do once a day each.</summary>
public sealed partial class ChatController
{
    private static readonly TimeSpan BetweenRequests = TimeSpan.FromHours(Global.TEAM_REQUESTS_COOLDOWN_HOURS);

    /// <summary>Returns a text that says how long the player has to wait before asking again.</summary>
    public static string GetMessageForTimeUntilRequest(bool lives)
    {
        var left = NextRequest(lives) - GameClock.UtcNow;
        // The server has just received a request, but its reply was lost.
        if (left <= TimeSpan.Zero) left = BetweenRequests;
        var time = left switch
        {
            { TotalHours: >= 1 } => Texts.Fill(LocalizedTexts.HoursAndMinutes, (int)left.TotalHours, left.Minutes),
            { Minutes: < 1 } => Texts.Fill(LocalizedTexts.Seconds, left.Seconds),
            _ => Texts.Fill(LocalizedTexts.MinutesAndSeconds, left.Minutes, left.Seconds),
        };
        return Texts.Fill(lives ? LocalizedTexts.WaitUntilLifes : LocalizedTexts.WaitUntilLikes, time);
    }

    private static bool CanRequest(bool lives) => (lives || GameUtils.PlayerData.HasOpenGallery()) && NextRequest(lives) <= GameClock.UtcNow;

    private static DateTimeOffset NextRequest(bool lives)
    {
        var player = GameUtils.PlayerData;
        return (lives ? player.lastTeamLivesRequestTime : player.lastTeamLikesRequestTime) + BetweenRequests;
    }

    /// <summary>The chat also shows the player's own requests, including those whose reply was lost.</summary>
    private void NoteOwnRequests()
    {
        var player = GameUtils.PlayerData;
        foreach (var entry in m_Chat.Entries.Where(entry => entry.userId == player.id))
        {
            if (entry.type == TeamEventType.REQUEST_LIVES && entry.creationTime > player.lastTeamLivesRequestTime)
                player.lastTeamLivesRequestTime = entry.creationTime;
            if (entry.type == TeamEventType.REQUEST_LIKES && entry.creationTime > player.lastTeamLikesRequestTime)
                player.lastTeamLikesRequestTime = entry.creationTime;
        }
        UpdateRequestButtons();
    }

    private void SetupInput()
    {
        m_EditorInputField.Interactable = IsChatAllowed;
        m_EditorInputField.Placeholder = IsChatAllowed ? LocalizedTexts.TypeMessage : LocalizedTexts.ParentalChatDisabled;
        m_SendButton.Glyph = IsChatAllowed ? Icons.Send : Icons.Shield;
        RefreshSendButton();
    }

    private void RefreshSendButton()
    {
        if (m_SendButton.State != ButtonState.BUSY)
            m_SendButton.State = IsChatAllowed && string.IsNullOrWhiteSpace(m_EditorInputField.Text) ? ButtonState.DISABLED : ButtonState.ENABLED;
    }

    /// <summary>Opens the parental controls, where the chat can be enabled with the PIN, and then updates the chat.</summary>
    private IEnumerator AskParents()
    {
        PopupParentalControlHandler.Open();
        yield return Managers.m_PopupManager.WaitUntilAllPopupsAreClosed();
        SetupInput();
        RefreshNewChatEntries();
    }

    private void UpdateRequestButtons()
    {
        m_ButtonRequestLives.Setup(Texts.Fill(LocalizedTexts.RequestLives, "<sprite name=font_icon_lives>"), CanRequest(lives: true),
            NextRequest(lives: true), UpdateRequestButtons);
        m_ButtonRequestLikes.Setup(Texts.Fill(LocalizedTexts.RequestLikes, "<sprite name=font_icon_likes>"), CanRequest(lives: false),
            NextRequest(lives: false), UpdateRequestButtons);
    }

    /// <summary>Sends the message like the button, or after the one that is being sent. The field keeps the focus for the next message.</summary>
    private void Submit()
    {
        m_EditorInputField.TakeFocus();
        if (m_SendButton.State != ButtonState.BUSY) m_SendButton.Click();
        else if (!string.IsNullOrWhiteSpace(m_EditorInputField.Text)) TakeText();
    }

    private void OnChatButtonClicked()
    {
        if (!IsChatAllowed)
        {
            StartRoutine(AskParents());
            return;
        }
        m_EditorInputField.TakeFocus();
        TakeText();
        SendNext();
    }

    /// <summary>
    /// Moves the text from the field to the outbox. If several messages have come back, it can be too long for one, and is divided between words.
    /// </summary>
    private void TakeText()
    {
        var text = m_EditorInputField.Text.TrimEnd();
        m_EditorInputField.Text = "";
        while (text.Length > m_EditorInputField.Limit && text.LastIndexOf(' ', m_EditorInputField.Limit) is > 0 and var end)
        {
            m_Outbox.Enqueue(text[..end]);
            text = text[(end + 1)..];
        }
        m_Outbox.Enqueue(text);
    }

    private void SendNext()
    {
        if (!m_Outbox.TryDequeue(out var text)) return;
        m_SendButton.State = ButtonState.BUSY;
        Send(told => TeamApi.SendMessage(text, told), (code, message) =>
        {
            m_SendButton.State = ButtonState.ENABLED;
            if (code == ResponseCode.SUCCESS)
            {
                TrackingService.TrackTeamChatTalk();
                SendNext();
            }
            else
            {
                // Restore the text, so that the player does not have to write it again.
                m_EditorInputField.Text = string.Join(' ', [text, .. m_Outbox, m_EditorInputField.Text]).TrimEnd();
                m_Outbox.Clear();
                Managers.StartRoutine(Complain(code, LocalizedTexts.ErrorSendingMessage + message));
            }
            RefreshSendButton();
        });
    }

    /// <summary>Shows why a message was not sent. Afterwards the player can continue typing.</summary>
    private IEnumerator Complain(ResponseCode code, string message)
    {
        if (m_EditorInputField.HasFocus) World!.Input.Focus = null;
        GameUtils.ShowErrorPopup(code, message);
        yield return Managers.m_PopupManager.WaitUntilAllPopupsAreClosed();
        if (IsActive) m_EditorInputField.TakeFocus();
    }

    private void OnRequestLivesClicked()
    {
        if (!CanRequest(lives: true)) GameUtils.ShowToast(GetMessageForTimeUntilRequest(lives: true));
        else if (GameUtils.PlayerData.m_StoredTries.Count >= Global.MAX_STORED_LIVES) GameUtils.ShowToast(LocalizedTexts.MaximumLifesStored);
        else Ask(m_ButtonRequestLives, TeamApi.RequestLives);
    }

    private void OnRequestLikesClicked()
    {
        if (CanRequest(lives: false)) Ask(m_ButtonRequestLikes, TeamApi.RequestSocialPoints);
        else if (GameUtils.PlayerData.HasOpenGallery()) GameUtils.ShowToast(GetMessageForTimeUntilRequest(lives: false));
        else GameUtils.ShowToast(LocalizedTexts.OpenGalleryFirst);
    }

    private void Ask(RequestButton button, Func<Action<ResponseCode, TeamApi.TeamEvent?, string>, IEnumerator> request)
    {
        button.State = ButtonState.BUSY;
        Send(request, (code, message) =>
        {
            button.State = ButtonState.ENABLED;
            if (code != ResponseCode.SUCCESS) GameUtils.ShowErrorPopup(code, message);
            UpdateRequestButtons();
        });
    }

    /// <summary>
    /// Sends something that becomes an entry of the chat. Runs on the managers, so that the reply is handled even if the player has left the chat.
    /// </summary>
    private void Send(Func<Action<ResponseCode, TeamApi.TeamEvent?, string>, IEnumerator> request, Action<ResponseCode, string> onAnswered)
    {
        var chat = m_Chat;
        Managers.StartRoutine(request((code, entry, message) =>
        {
            if (IsDestroyed) return;
            // The player can be in another team by now.
            if (entry != null && chat == m_Chat) Add(entry);
            onAnswered(code, message);
        }));
    }
}
