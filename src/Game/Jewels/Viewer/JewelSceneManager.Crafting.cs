using Starveil.Menus;
using Starveil.Ui;
using JewelEnvironment = Starveil.Jewels.JewelViewManager.JewelEnvironment;

namespace Starveil.Jewels;

/// <summary>The way to the bench and back, and what happens on it.</summary>
public sealed partial class JewelSceneManager
{
    private const float SecondsOfFade = 0.25f, SecondsOfHint = 1;

    private readonly Hold m_Crafting = new();

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>Goes over to the making of the jewel.</summary>
    /// <param name="fromGallery">The menus are out of the way already.</param>
    public void OnCraftButtonClicked(bool fromGallery)
    {
        if (GetActiveJewel() is { } jewel && !m_Crafting.IsHeld) StartRoutine(OpenCrafting(jewel, fromGallery));
    }

    /// <summary>Brings the menus back when the making is over.</summary>
    /// <param name="isFinished">The jewel stays in its room, where it is celebrated as soon as its rewards have arrived.</param>
    public void OnCraftClosed(bool isFinished = false)
    {
        if (isFinished) Menus.m_HomeScreenController.m_JewelPlate.Active = false;
        else m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.GALLERY);
        GetActiveJewel()?.ResetZoom();
        Menus.SetSection(MenusScreenManager.MenuSection.HOME);
        Menus.ReturnPanels();
    }

    /// <summary>Gives the jewel the screen for itself, in its room.</summary>
    public void EnterHall(bool instant = false)
    {
        m_JewelViewManager.m_Place = JewelScenery.Hall;
        m_JewelViewManager.SetJewelEnvironment(JewelEnvironment.GALLERY, instant);
    }

    /// <summary>Brings it back to the alcove.</summary>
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
        // Somebody else may be quicker, and then nothing happens.
        if (Managers.m_PopupManager.PushPopup(PopupManager.PopupType.UPGRADE_JEWEL) == null) OnCraftClosed();
    }

    /// <summary>A step is paid for and done in the rules; now it is made before the player's eyes.</summary>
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

    /// <summary>Shows how something is made, in the dark, until it is there or the player skips it.</summary>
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
