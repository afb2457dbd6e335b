using System.Numerics;
using Starveil.Characters;
using Starveil.LevelVisuals;
using Starveil.Tutorials;

namespace Starveil.LevelPlay;

/// <summary>The screen around the board of a level: moves, goals, gold, power-ups, messages and praise.</summary>
public sealed partial class GameplayUIManager : Component
{
    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <summary>Sets up the screen for a new level.</summary>
    /// <param name="icons">The pictures of the visible goals, in the same order.</param>
    public void Setup(int levelIndex, IReadOnlyList<Goal> goals, IReadOnlyList<IPicture> icons)
    {
        m_FiveMovesLeftAnim.Rewind();
        ShowInRed(false);
        m_LevelTracker.UpdateLevel();
        m_RibbonNumber.UpdateLevel();
        m_WonText.Text = LevelTexts.Won(Gameplay.GetCurrentLevel()!.d);
        m_WonAnimation.Rewind();
        m_GameplayFeedbackMessage.Clear();
        SetupCollectionGoalLayout(goals, icons);
        ResetGoldRewards();
        GameUtils.DataManager.GetGameplayBackgroundData()?.ApplyBackground(levelIndex, m_BackgroundImage, translucent: true);
    }

    /// <summary>Hides everything that the opening animation brings in, and paints in advance what would take long during the level.</summary>
    public IEnumerator Initialize()
    {
        m_ShowAnimation.Rewind();
        // Painting a character for the first time takes a while, so do it before the level begins.
        SpeakingFigure.Paint($"{TutorialStep.DialogueImage.ONDINE}");
        SpeakingFigure.Paint($"{TutorialStep.DialogueImage.MARIBEL}");
        yield return Canvas.Rehearse([m_ShuffleVFX, m_5MovesLeftEffect, .. m_GameplayFeedbackHandler.Banners]);
        yield return Wait.Seconds(0.25f);
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.SWOOSH_1);
        SetupEndOfMatchRewards();
    }

    /// <summary>Plays the opening animation.</summary>
    public IEnumerator Show()
    {
        yield return m_ShowAnimation;
    }

    public void ShowGoldenBoosterGauge(bool show)
    {
        m_GameplayFeedbackProgression.Alpha = show ? 1 : 0;
        m_GameplayFeedbackProgression.Interactable = m_GameplayFeedbackProgression.BlocksTouches = show;
    }

    public void SetupGoldenBoosterGauge(int count, int needed)
    {
        m_GameplayFeedbackProgression.SetupProgression(count, needed);
        Gameplay.m_GameManager.m_SimulatorManager.m_ImprovedBoosterSource.WorldPosition =
            InBoardWorld(m_GameplayFeedbackProgression.GoldenBoosterPosition);
    }

    public void UpdateGoldenBoosterProgress(int count) => m_GameplayFeedbackProgression.UpdateFeedbackIcons(count);

    /// <summary>Whether the next booster will be golden.</summary>
    public bool IsProgressionFull() => m_GameplayFeedbackProgression.IsProgressionFull();

    /// <summary>Lets a character say something. The text is dropped if another message is still showing.</summary>
    public IEnumerator ShowMessage(string text, MessageAction action, float seconds, TutorialStep.DialogueImage portrait)
    {
        if (m_SettingsController.IsShown())
        {
            m_SettingsController.HideSettings();
            yield return Wait.Seconds(0.1f);
        }
        m_GameplayFeedbackMessage.ShowText(action, text, seconds, portrait);
    }

    /// <summary>Hides messages and praise because the player wants to use the board.</summary>
    public void LetGoOfBoard()
    {
        m_GameplayFeedbackMessage.LetGo();
        m_GameplayFeedbackHandler.LetGo();
    }

    /// <summary>Whether no message and no praise covers the board.</summary>
    public bool IsBoardClear => !IsMessageShowing() && !m_GameplayFeedbackHandler.IsShowing;

    public bool IsMessageShowing() => m_GameplayFeedbackMessage.IsShowing();

    /// <summary>The face of the speaker, in the world of the board.</summary>
    public Vector3 GetMessagesImagePosition() => InBoardWorld(m_GameplayFeedbackMessage.ImageCenter);

    /// <summary>Praises the player for a move with many matches.</summary>
    public void PlayOpulent(int points) => m_GameplayFeedbackHandler.ShowReward(points);

    public void HideGameplaySettings() => m_SettingsController.HideSettings();

    public void EnablePowerUpsUI(bool enable)
    {
        foreach (var controller in m_PowerUpControllers) controller.SetEnabled(enable);
    }

    /// <summary>Converts a point of the canvas to the world of the board.</summary>
    private static Vector3 InBoardWorld(Vector2 canvasPosition) => Gameplay.m_VisualizationManager.m_Camera.ToWorld(canvasPosition);
}
