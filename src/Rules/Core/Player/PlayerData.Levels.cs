namespace Starveil.Rules;

/// <summary>What the result of a level does to the player, and the gift for a streak of wins.</summary>
public sealed partial class PlayerData
{
    public void OnLevelWin(bool increaseLevel, bool inEndlessLoop) => throw new NotImplementedException();
    public void OnLevelLose() => throw new NotImplementedException();
    public bool IsPlaying() => m_Playing;

    public bool CanAccessMaribelsHelp() => throw new NotImplementedException();
    public bool HasMaribelsGiftActive() => throw new NotImplementedException();

    /// <summary>The wins still needed to start the gift.</summary>
    public int NeededLevelsToAccessMaribelsGift() => throw new NotImplementedException();

    // The super light ball is not part of the game any more.
    public bool CanAccessSuperLightBall() => false;
    public bool IsSuperLightBallActive() => false;

    /// <summary>Turns the document into a new player's. Identity, journal and test group stay.</summary>
    public void ResetToDefault(int firstJewelId) => throw new NotImplementedException();
}
