using Starveil.App;
using Starveil.Events;

namespace Starveil.Menus;

/// <summary>The way into an endless loop of levels. For players who have won every level, its invitation replaces the next one.</summary>
public sealed partial class MenusScreenManager
{
    // Updates the play button when a loop ends while the player stays at home.
    private readonly CountdownTimer m_EndlessLoopEnd = new();
    private string m_EndlessLoopEventId = "";

    /// <summary>Shows on the play button what comes next: a level, or an endless loop that the player can join.</summary>
    public void UpdatePlayButtonInfo()
    {
        var (player, button) = (GameUtils.PlayerData, m_HomeScreenController.m_PlayButtonHandler);
        var joined = player.GetEndlessLoopEvent(player.GetActiveEndlessLoop());
        var offered = joined == null ? Managers.m_EventManager.GetActiveEventOfType(EVENT_TYPE.ENDLESS_LOOP) : null;
        if (offered?.requiredLevel > player.m_Level) offered = null;

        if (offered != null) button.ShowEndlessLoopButton(offered, ShowEndlessLoopPopup);
        else button.UpdateLevel();
        m_EndlessLoopEventId = offered?.id ?? "";
        if ((offered?.endDate ?? joined?.m_State.m_EndDate) is { } end)
            m_EndlessLoopEnd.Setup(end, OnEndlessLoopEnded, onTick: null, CountdownTimer.CountdownEndState.ENDED);
        else m_EndlessLoopEnd.Stop();
    }

    /// <summary>Offers what the play button shows: the next level, or an endless loop that the player can join.</summary>
    public void ShowWhatComesNext()
    {
        if (m_EndlessLoopEventId != "") ShowEndlessLoopPopup();
        else ShowPlayLevelPopup();
    }

    private void ShowEndlessLoopPopup() => PopupEndlessLoopHandler.Open(m_EndlessLoopEventId);

    private void OnEndlessLoopEnded()
    {
        UpdatePlayButtonInfo();
        Managers.StartRoutine(Managers.m_EventManager.UpdateEvents(forceUpdate: true, isSetup: false));
    }
}
