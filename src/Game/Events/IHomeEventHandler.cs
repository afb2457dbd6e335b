using Starveil.Content;

namespace Starveil.Events;

/// <summary>What the home screen's button of an event, of an offer or of the daily tasks can do.</summary>
public interface IHomeEventHandler
{
    /// <summary>Shows an event. Until then the button is not to be seen.</summary>
    /// <param name="endDate">Null for what has no end, or knows it by itself.</param>
    IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation, float animSpeed);

    void UpdateView();

    /// <summary>What is placed on the screen, and destroyed in the end.</summary>
    Element GetObject();

    /// <summary>Shows what the last level has won here.</summary>
    IEnumerator ShowEventIncrease(float animSpeed);

    /// <summary>What the last level has won here and was not shown yet.</summary>
    int GetEventIncrease();

    /// <summary>Says good-bye.</summary>
    IEnumerator EndEvent();

    /// <summary>Something was claimed. Only a season lets rewards wait here.</summary>
    void UpdateUnclaimedBubble() { }
}
