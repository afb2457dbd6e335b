using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Tutorials;

namespace Starveil.LevelPlay;

/// <summary>What a message at the bottom of a level does with its banner.</summary>
public enum MessageAction { UNDEFINED, SHOW, HIDE, SHOW_AND_HIDE, UPDATE }

/// <summary>What surrounds the board of a level: moves, goals, power-ups, messages.</summary>
public sealed class GameplayUIManager : Component
{
    /// <param name="message">Shows the player a text when moves run low; null when nobody has to be told.</param>
    /// <param name="notify">The player has made or bought moves, so that low ones get attention.</param>
    public void UpdateMoves(int movesLeft, bool gameOver, Action<string>? message, bool notify) => throw new NotImplementedException();

    /// <summary>Counts a goal down; a negative amount counts it up again.</summary>
    /// <param name="externalId">The kind of piece that the goal asks for.</param>
    /// <param name="animate">Gives it a little light and a shake.</param>
    public void UpdateCollectionGoalLayout(int externalId, int amount, bool animate) => throw new NotImplementedException();

    /// <summary>Shows which goals are reached.</summary>
    public void UpdateCompletedGoals() => throw new NotImplementedException();

    /// <summary>The panel of the goal that asks for such a piece; null when none does.</summary>
    public CollectionGoalPanel? GetTargetCollectionPanel(Piece piece) => GetTargetCollectionPanel(piece.m_ExternalID);

    public CollectionGoalPanel? GetTargetCollectionPanel(long externalId) => throw new NotImplementedException();

    /// <summary>In the world of the board: where leftover moves and gifts set out.</summary>
    public Vector3 GetMovesToBoostersSourcePosition() => throw new NotImplementedException();

    public void UpdateGoldenBoosterProgress(int count) => throw new NotImplementedException();

    /// <summary>The next booster will be golden.</summary>
    public bool IsProgressionFull() => throw new NotImplementedException();

    /// <summary>Brings the gold of a won level to the middle of the screen.</summary>
    public IEnumerator PlayGoldRewardsToCenter() => throw new NotImplementedException();

    /// <summary>Lets a character say something. While another message is on, it is lost.</summary>
    public IEnumerator ShowMessage(string text, MessageAction action, float seconds, TutorialStep.DialogueImage portrait) => throw new NotImplementedException();

    public bool IsMessageShowing() => throw new NotImplementedException();

    /// <summary>In the world of the board: the face of whoever speaks.</summary>
    public Vector3 GetMessagesImagePosition() => throw new NotImplementedException();

    /// <summary>Praises a move that had many matches.</summary>
    public void PlayOpulent(int points) => throw new NotImplementedException();

    /// <summary>Counts a piece that a live event collects.</summary>
    public IEnumerator ShowImageAndFade(PieceVisuals piece) => throw new NotImplementedException();
}
