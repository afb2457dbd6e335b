/*
 * Takes the player from the pass to the jewel viewer and back, in one coroutine. It is static
 * because it pops the pass popup on the way and so must not depend on that instance; HandleOnClaim
 * runs it on the managers for the same reason.
 */
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

public sealed partial class PopupBattlePassHandler
{
    /// <summary>Celebrates a jewel of the season in the viewer, then returns to the pass.</summary>
    private static IEnumerator ShowClaimedJewel(int jewelId, TutorialConfigMenus? remark)
    {
        var (menus, popups) = (MenusScreenManager.Instance, Managers.m_PopupManager);
        // Needs both the definition and the player's own finished jewel. If either is missing, the
        // routine ends here, and the remark is not said either.
        if (GameUtils.DataManager.GetJewelDataDef(jewelId) is not { m_JewelDef: var definition }
            || GameUtils.PlayerData.GetFinishedJewels(forceOneJewel: true, addCollectibles: true).Find(own => own.defId == jewelId) is not { } jewel)
            yield break;
        menus.m_SetsController.m_JewelNotificationsHandler.AddPendingNotification(definition.m_SetId, jewelId);
        menus.m_SetsController.SetupExclamations();

        yield return GameUtils.FadeRoutineAction(OpenJewelInViewer());
        yield return popups.Show(PopupType.JEWEL_COMPLETED, popup =>
        {
            popup.GetComponent<PopupJewelCompletedHandler>()!.Setup(acquired: true, onClosed: null);
            menus.m_FullscreenWealthAnimHandler.Play(GameUtils.GameLogic.GetJewelCurrentValue(jewel.GetAssetId()));
        });
        yield return GameUtils.FadeRoutineAction(ReturnToBattlePass());
        // Waits until the pass has been pushed again, so that the remark appears over it.
        yield return Say(remark);

        IEnumerator OpenJewelInViewer()
        {
            menus.ShowPanels(false);
            popups.PopAllPopups();
            yield return menus.m_ViewerController.LoadJewelList(jewel, [jewel]);
        }

        IEnumerator ReturnToBattlePass()
        {
            menus.ShowPanels(true);
            menus.OnHomeEnter(resetJewel: false, runEntry: false);
            yield return menus.m_ViewerController.LoadProgressionJewelRoutine();
            // Skips the opening animation because this happens inside the fade.
            popups.PushPopup(PopupType.BATTLE_PASS, skipAnimation: true);
        }
    }
}
