using Starveil.Menus;
using Starveil.Ui;
using JewelEnvironment = Starveil.Jewels.JewelViewManager.JewelEnvironment;

namespace Starveil.Jewels;

/// <summary>Opening and closing the bench, and how steps are shown on it.</summary>
public sealed partial class JewelSceneManager
{
    private const float SecondsOfFade = 0.25f, SecondsOfHint = 1;

    private readonly Hold m_Crafting = new();

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>Whether the bench is opening, or a step is being made.</summary>
    public bool IsCrafting => m_Crafting.IsHeld;

    /// <summary>Opens the bench for the jewel.</summary>
    /// <param name="fromGallery">Whether the menus are hidden already.</param>
    public void OnCraftButtonClicked(bool fromGallery)
    {
        if (GetActiveJewel() is { } jewel && !m_Crafting.IsHeld) StartRoutine(OpenCrafting(jewel, fromGallery));
    }

    /// <summary>Brings the menus back after the bench has been closed.</summary>
    /// <param name="isFinished">
    /// Whether the jewel is finished. It then stays where it is, to be celebrated as soon as its rewards have arrived.
    /// </param>
    public void OnCraftClosed(bool isFinished = false)
    {
        if (isFinished) Menus.m_HomeScreenController.m_JewelPlate.Active = false;
        else m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.GALLERY);
        GetActiveJewel()?.ResetZoom();
        Menus.SetSection(MenusScreenManager.MenuSection.HOME);
        Menus.ReturnPanels();
    }

    /// <summary>Shows the jewel in its room, with the whole screen to itself.</summary>
    public void EnterHall(bool instant = false)
    {
        m_JewelViewManager.m_Place = JewelScenery.Hall;
        m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.GALLERY, instant);
    }

    /// <summary>Brings the jewel back to the alcove.</summary>
    public void LeaveHall()
    {
        m_JewelViewManager.m_Place = JewelScenery.Alcove;
        Menus.m_HomeScreenController.m_JewelPlate.Active = true;
        m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.GALLERY);
    }

    private IEnumerator OpenCrafting(Jewel jewel, bool fromGallery)
    {
        using var opening = m_Crafting.Take(nameof(OpenCrafting));
        using var block = World.Input.SoftBlock.Take(nameof(OpenCrafting));
        if (!fromGallery) yield return Menus.HideMenus();
        jewel.SetCraftRotatorOnCraftOpen(applyZoom: true, instant: false, stop: true);
        m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.WHITE);
        yield return Managers.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
        // Another popup may have been quicker, and then this one does not open.
        if (Managers.m_PopupManager.PushPopup(PopupManager.PopupType.UPGRADE_JEWEL) == null) OnCraftClosed();
    }

    /// <summary>Shows how a step is made that the rules have already completed.</summary>
    private void OnActiveJewelUpgraded(int step, int before, int now)
    {
        if (GetActiveJewel() is { } jewel) StartRoutine(PlayStep(jewel, step, before, now));
    }

    private IEnumerator PlayStep(Jewel jewel, int step, int before, int now)
    {
        using var crafting = m_Crafting.Take(nameof(PlayStep));
        var popup = MenusScreenManager.CraftingPopup;
        var scenery = m_JewelViewManager.m_Scenery;
        yield return ShowMaking(jewel, () =>
        {
            popup?.ChangeVisibility(false);
            scenery.m_Making.Prepare(jewel, step);
        }, scenery.m_Making.Play(jewel, step), progress => popup?.SetCanvasGroupAlpha(1 - progress));
        yield return scenery.m_Worth.Count(before, now);
        if (popup != null) yield return popup.CountWealth();
        scenery.m_Worth.Active = false;
        Menus.ShowMenus(afterCraft: true);
        Managers.m_TutorialManager.JewelAnimationFinished();
    }

    /// <summary>Shows how something is made, in the dark, until it is finished or the player skips the rest.</summary>
    /// <param name="prepare">Runs while the screen is black.</param>
    private IEnumerator ShowMaking(Jewel jewel, Action prepare, IEnumerator play, Action<float>? whileFading = null)
    {
        var (scenery, fade) = (m_JewelViewManager.m_Scenery, GameMenusManager.Instance);
        try
        {
            jewel.m_IsInAnimation = true;
            GameUtils.BlockInput(true);
            yield return fade.PerformFade(prepare, whileFading, SecondsOfFade, waitTime: 0);

            var making = scenery.m_Making.StartRoutine(play);
            scenery.m_SkipHint.Setup(JewelTexts.TapAgainToSkip, making.Stop, SecondsOfHint);
            yield return making;
            scenery.m_SkipHint.Disable();

            GameUtils.BlockInput(true);
            yield return fade.PerformFade(End, duringFade: null, SecondsOfFade, waitTime: 0.1f);
        }
        finally
        {
            End();
        }

        void End()
        {
            if (jewel.IsDestroyed || !jewel.m_IsInAnimation) return;
            jewel.m_IsInAnimation = false;
            scenery.m_SkipHint.Disable();
            scenery.m_Making.Hide();
            jewel.ShowSteps(m_JewelViewManager.GetJewelData()!);
            if (PerformanceManager.Instance is { } performance) jewel.ApplyResolutionScale(performance.CurrentResolutionScale);
        }
    }
}
