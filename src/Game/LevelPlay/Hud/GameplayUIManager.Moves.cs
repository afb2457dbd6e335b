using System.Numerics;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Shows how many moves are left, and draws attention to the last five.</summary>
public sealed partial class GameplayUIManager
{
    private const int FewMoves = 5, FirstLevelWithReminder = 20;

    private Routine? m_LowMovesEffectRoutine;

    /// <param name="message">Shows the player a text when moves run low; null for no text.</param>
    /// <param name="notify">Whether the number changed because the player made or bought moves. Only then do low moves get attention.</param>
    public void UpdateMoves(int movesLeft, bool gameOver, Action<string>? message, bool notify)
    {
        m_MovesCounter.Moves = movesLeft;
        if (!notify) return;
        if (movesLeft > FewMoves)
        {
            ShowInRed(false);
            return;
        }
        if (movesLeft is 1 or FewMoves)
        {
            message?.Invoke(movesLeft == 1 ? LocalizedTexts.LastsMoves1 : LocalizedTexts.LastsMoves);
            if (m_LowMovesEffectRoutine is not { IsDone: false }) m_LowMovesEffectRoutine = StartRoutine(PlayLowMovesEffect());
        }
        if (movesLeft == FewMoves && Gameplay.m_GameManager.m_CurrentLevel is { LvlIdx: >= FirstLevelWithReminder, isB: false })
        {
            foreach (var controller in m_PowerUpControllers) controller.ShowHighlight();
        }
        if (message == null || m_MovesCounter.IsRed) return;
        ShowInRed(true);
        m_FiveMovesLeftAnim.Play();
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.FIVE_MOVES_LEFT);
    }

    /// <summary>Where leftover moves and gifts fly off from, in the world of the board.</summary>
    public Vector3 GetMovesToBoostersSourcePosition() => InBoardWorld(m_MovesCounter.CanvasPosition);

    private void ShowInRed(bool isRed) => m_MovesCounter.IsRed = isRed;

    private IEnumerator PlayLowMovesEffect()
    {
        const float seconds = 2 / 3f;
        m_5MovesLeftEffect.Active = true;
        yield return m_5MovesLeftEffect.FadeTo(1, seconds).From(0).With(Ease.LINEAR);
        yield return m_5MovesLeftEffect.FadeTo(0, seconds).With(Ease.LINEAR);
        m_5MovesLeftEffect.Active = false;
    }
}
