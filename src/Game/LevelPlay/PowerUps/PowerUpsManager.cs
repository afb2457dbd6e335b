using Starveil.Ui;
using static Starveil.LevelPlay.ScreenSpaceFade;
using static Starveil.Simulation.PowerUp;

namespace Starveil.LevelPlay;

/// <summary>The power-up that the player has chosen, and what it does on the board.</summary>
public sealed partial class PowerUpsManager : Component
{
    /// <summary>The name under which a running power-up blocks all other input on the board.</summary>
    private const string Lease = "power-up";

    /// <summary>The chosen power-up, which waits for a cell; null if there is none.</summary>
    public PowerUpController? ActivePowerUp { get; private set; }

    public bool IsPowerUpActive => ActivePowerUp != null;

    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static GameplayUIManager Hud => Gameplay.m_UIManager;
    private static SimulatorManager Simulation => Gameplay.m_GameManager.m_SimulatorManager;
    private static Tutorials.TutorialManager Tutorials => PersistentManagers.Instance.m_TutorialManager;

    public IReadOnlyList<PowerUpController> GetPowerUpControllers() => Hud.m_PowerUpControllers;

    /// <summary>Updates the buttons for a new level.</summary>
    public void Initialize()
    {
        foreach (var controller in GetPowerUpControllers()) controller.UpdateValues();
    }

    /// <summary>Stops the running power-up and cancels the chosen one.</summary>
    public void Reset()
    {
        StopRoutines();
        if (IsPowerUpActive) UnsetHighlight();
    }

    /// <summary>Selects a power-up, which then waits for a cell. If it could do nothing on this board, the player is told instead.</summary>
    public void SetActivePowerUp(PowerUpController controller)
    {
        if (IsPowerUpActive) return;
        var refusal = controller.m_PowerUpType switch
        {
            POWERUP_TYPE.GOLDIFIER when !Rules.UserCanGoldifyBoostersInBoard() => LocalizedTexts.GoldifyUnavaliable,
            POWERUP_TYPE.SHUFFLER when !Rules.UserCanShuffleBoard() => LocalizedTexts.ShuffleUnavaliable,
            _ => null,
        };
        if (refusal != null)
        {
            GameUtils.ShowToast(refusal);
            return;
        }
        Simulation.UnsetHints();
        ActivePowerUp = controller;
        ShowPowerUpHighlight(controller);
    }

    /// <summary>Uses the chosen power-up on a cell. If that is not possible there, the power-up stays selected.</summary>
    public bool Click(int x, int y) => Tutorials.IsCellClickable(x, y) && TryUse(x, y);

    /// <summary>Uses the chosen shuffler.</summary>
    public void ConfirmShuffle()
    {
        if (Tutorials.IsShuffleLegal()) TryUse(0, 0);
    }

    /// <summary>Cancels the chosen power-up.</summary>
    public void UnsetActivePowerUp()
    {
        UnsetHighlight();
        Simulation.SetHints();
    }

    private bool TryUse(int x, int y)
    {
        if (ActivePowerUp is not { } controller || !Rules.CanApplyPowerUpInBoard(x, y, controller.m_PowerUpType)) return false;
        Tutorials.PowerUpUsed();
        StartRoutine(UsePowerUpRoutine(controller.m_PowerUpType, x, y));
        return true;
    }

    private IEnumerator UsePowerUpRoutine(POWERUP_TYPE type, int x, int y)
    {
        using var block = Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.Take(Lease);
        Hud.EnablePowerUpsUI(false);
        try
        {
            UnsetHighlight();
            yield return PowerUpSequence(type, x, y);
        }
        finally
        {
            // The window may have been closed in the meantime.
            if (!IsDestroyed)
            {
                Hud.EnablePowerUpsUI(true);
                Simulation.SetHints();
            }
        }
    }

    private void ShowPowerUpHighlight(PowerUpController selected)
    {
        if (selected.m_PowerUpType == POWERUP_TYPE.SHUFFLER)
            Hud.m_Fader.ShowFade(FadeInputMode.FRONT_GAMEPLAY, UnsetActivePowerUp, ConfirmShuffle, LocalizedTexts.ShuffleButton, true);
        else
            Hud.m_Fader.ShowFade(FadeInputMode.BACK_GAMEPLAY, UnsetActivePowerUp, null, "", true);

        if (!Tutorials.InProgress)
        {
            if (selected.m_PowerUpType == POWERUP_TYPE.GOLDIFIER) Simulation.HighlightBoosters(true, 0);
            else if (selected.m_PowerUpType != POWERUP_TYPE.SHUFFLER) Simulation.HighlightAllPieces(true);
        }
        Hud.m_PowerUpInstructionsPanel.Initialize(selected);
        foreach (var controller in GetPowerUpControllers()) controller.SetVisualsState(controller == selected, controller == selected);
    }

    private void UnsetHighlight()
    {
        ActivePowerUp = null;
        Hud.m_PowerUpInstructionsPanel.Hide();
        Hud.m_Fader.HideFade();
        Simulation.HighlightAllPieces(false);
        foreach (var controller in GetPowerUpControllers()) controller.SetVisualsState(true, false);
    }
}
