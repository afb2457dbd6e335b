using Starveil.Content;

namespace Starveil.Events;

/// <summary>A button on the home screen for an event, an offer or the daily tasks.</summary>
public interface IHomeEventHandler
{
    /// <summary>Sets up the button, which is hidden until then, and lets it appear.</summary>
    /// <param name="endDate">Null if there is no end, or if the button finds it out itself.</param>
    IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation, float animSpeed);

    void UpdateView();

    /// <summary>What is placed on the screen, and destroyed in the end.</summary>
    Element GetObject();

    /// <summary>Shows what the last level has won here.</summary>
    IEnumerator ShowEventIncrease(float animSpeed);

    /// <summary>Returns what the last level has earned here and has not been shown yet.</summary>
    int GetEventIncrease();

    /// <summary>Plays the last animation, before the button is removed.</summary>
    IEnumerator EndEvent();

    /// <summary>Updates the number of rewards to claim. Only seasons show one.</summary>
    void UpdateUnclaimedBubble() { }
}
