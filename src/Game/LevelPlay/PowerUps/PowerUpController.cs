using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Simulation.PowerUp;

namespace Starveil.LevelPlay;

/// <summary>The button of one power-up, with the amount that the player has.</summary>
public sealed partial class PowerUpController : PressableButton
{
    private PlayerData? m_Player;

    public PowerUpController(POWERUP_TYPE type)
    {
        m_PowerUpType = type;
        (Name, Width, Height) = ($"{type}", 170, 176);
        Children = Parts;
        HasClickFeedback = false; // HandleClick gives it, because a click that the tutorial forbids must stay silent.
        OnClick = HandleClick;
    }

    public POWERUP_TYPE m_PowerUpType { get; }

    /// <summary>Whether the level forbids this power-up because the player has not unlocked it yet.</summary>
    public bool m_IsLocked { get; private set; }

    private static PowerUpsManager Manager => GameplayManagers.Instance.m_PowerUpsManager;

    private int UnlockLevel => m_PowerUpType switch
    {
        POWERUP_TYPE.SINGLE => Global.POWERUP_SINGLE_UNLOCK_LEVEL,
        POWERUP_TYPE.ROW => Global.POWERUP_ROW_UNLOCK_LEVEL,
        POWERUP_TYPE.COLUMN => Global.POWERUP_COLUMN_UNLOCK_LEVEL,
        POWERUP_TYPE.SHUFFLER => Global.POWERUP_SHUFFLER_UNLOCK_LEVEL,
        _ => Global.POWERUP_GOLDIFIER_UNLOCK_LEVEL,
    };

    /// <summary>Shows how many the player has, and whether the level allows them.</summary>
    public void UpdateValues()
    {
        var rules = GameUtils.GameLogic;
        if (rules.GetLevel(rules.GetNextLevelNumber()) is not { } level) return;
        m_IsLocked = level.BlPUps.Contains(m_PowerUpType);
        ShowAmount(rules.m_PlayerData!.GetPowerUpAmount(m_PowerUpType), rules.HasFreePowerUp(m_PowerUpType));
    }

    /// <param name="active">Whether the button is bright; false if another power-up is selected.</param>
    public void SetVisualsState(bool active, bool selected)
    {
        Alpha = active ? 1 : 0.45f;
        m_Selection.Active = selected;
    }

    /// <summary>Reminds the player of this power-up with a few glints.</summary>
    public void ShowHighlight()
    {
        if (!m_IsLocked) m_ContainerParticles.Particles.Play();
    }

    public void TutorialIgnoreInput(bool ignore) => BlocksTouches = !ignore;

    public void SetEnabled(bool enabled) => Interactable = BlocksTouches = enabled;

    protected override void OnEnabled()
    {
        m_Player = GameUtils.PlayerData;
        if (m_Player == null) return;
        m_Player.OnPowerUpsChanged += UpdateValues;
        UpdateValues();
    }

    protected override void OnDisabled()
    {
        if (m_Player != null) m_Player.OnPowerUpsChanged -= UpdateValues;
        m_Player = null;
        m_ContainerParticles.Particles.Stop();
    }

    private void HandleClick()
    {
        var rules = GameUtils.GameLogic;
        if (!PersistentManagers.Instance.m_TutorialManager.IsPowerUpAllowed(m_PowerUpType))
        {
            Log.Info("Powerup blocked due to the tutorial");
            return;
        }
        ClickFeedback.Give();
        if (m_IsLocked)
        {
            GameUtils.ShowToast(Texts.Fill(LocalizedTexts.PowerupLocked, UnlockLevel));
        }
        else if (rules.m_PlayerData!.GetPowerUpAmount(m_PowerUpType) == 0 && !rules.HasFreePowerUp(m_PowerUpType))
        {
            PopupPurchaseWithSoftCurrencyHandler.Offer(GameUtils.GetPowerUpName(m_PowerUpType));
        }
        else if (!GameplayManagers.Instance.m_GameManager.m_SimulatorManager.IsBoardStable())
        {
            Log.Info("Invalid action: trying to open powerup ui while board is not stable");
        }
        else
        {
            Manager.SetActivePowerUp(this);
        }
    }
}
