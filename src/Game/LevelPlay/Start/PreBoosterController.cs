using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Simulation.Booster;

namespace Starveil.LevelPlay;

/// <summary>The button of one booster that can be taken along into a level.</summary>
public sealed partial class PreBoosterController : PressableButton
{
    private PlayerData? m_Player;

    public PreBoosterController(BOOSTER_TYPE_GENERIC type)
    {
        m_BoosterType = type;
        (Name, Grow, Height) = ($"{type}", 1, 270);
        m_TimerPanel.Children = [m_TimerHandler];
        Children = Parts;
        OnClick = HandleClick;
    }

    public BOOSTER_TYPE_GENERIC m_BoosterType { get; }

    /// <summary>Whether the level forbids this booster.</summary>
    public bool m_IsLocked { get; private set; }

    /// <summary>Whether the player takes this booster into the level.</summary>
    public bool m_IsSelected { get; private set => Repaint(ref field, value); }

    /// <summary>Shows how many the player has, and whether the next level allows them. Clears the player's earlier choice.</summary>
    public void UpdateValues()
    {
        if (GameUtils.GameLogic is not { } rules) return;
        if (rules.GetLevel(rules.GetNextLevelNumber()) is { } level) SetState(level.BlPreB.Contains(m_BoosterType), false);
    }

    /// <param name="toggled">Whether the player has chosen the booster. An unlimited one is always taken along.</param>
    public void SetState(bool locked, bool toggled)
    {
        var (amount, isInfinite, until) = GameUtils.PlayerData.GetBoosterAmount(m_BoosterType);
        m_IsLocked = locked;
        m_IsSelected = !locked && (toggled || isInfinite);
        ShowState(amount, !locked && isInfinite, until);
        GameUtils.PlayerLocalState.SetPreBooster(m_BoosterType, m_IsSelected);
    }

    protected override void OnEnabled()
    {
        m_Player = GameUtils.PlayerData;
        if (m_Player != null) m_Player.OnPreBoostersChanged += UpdateValues;
    }

    protected override void OnDisabled()
    {
        if (m_Player != null) m_Player.OnPreBoostersChanged -= UpdateValues;
        m_Player = null;
    }

    private void HandleClick()
    {
        if (m_IsLocked) GameUtils.ShowToast(Texts.Fill(LocalizedTexts.BoosterLocked, Global.PREBOOSTER_UNLOCK_LEVEL));
        else if (GameUtils.PlayerData.GetBoosterAmount(m_BoosterType).Count > 0) SetState(false, !m_IsSelected);
        else PopupPurchaseWithSoftCurrencyHandler.Offer(GameUtils.GetPreBoosterKey(m_BoosterType));
    }
}
