/*
 * Plays the customization panel of the jewel viewer on a headless host, against a scripted server
 * and a save with two finished jewels. Jewel 0 has no collectible data and its looks change
 * locally; jewel 28 has some, so its change goes through a POST first. A test opens a jewel, picks
 * looks by button index, and compares the state of the save button, the balance and the worn look.
 * The app has to be started before a helper is used, since the helpers reach the viewer through
 * the global menus instance.
 */
using System.Net;
using Starveil.App;
using Starveil.Economy;
using Starveil.Game.Tests.Net;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;
using Notification = Starveil.Net.Notification;
using SaveButtonState = Starveil.Jewels.CustomizationPanelUIHandler.SaveButtonState;

namespace Starveil.Game.Tests.Jewels;

/// <summary>New looks for a jewel of the player's own, and for one whose looks the server keeps.</summary>
public sealed class CustomizationTests : IDisposable
{
    private const string Customize = "POST players/self/jewels/current/customize";

    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly Notification m_News = new() { timestamps = [], notifications = [] };

    public CustomizationTests()
    {
        m_App = new TestApp(m_Server);
        // The handler returns the same m_News object for each request, so an entry that a test
        // adds later arrives with the next poll.
        m_Server.On("GET notifications/self", _ => Answer.Ok(new NotificationsResponse { notification = m_News }));
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_RealCustomizationCurrency, player.m_RealMaxCollectionValue) = (9, 100, 5000);
            player.m_Jewels = [Finished(0), Finished(28)];
            // Collectible data is what makes the second jewel save through the server. The first
            // has none, and its test ends by asserting that no customize request was sent.
            player.m_Jewels[1].collectibleData = new CollectibleData { id = "c17", number = 17 };
        });
    }

    private HeadlessHost Host => m_App.Host;
    private static ViewerUIHandler Viewer => MenusScreenManager.Instance.m_ViewerController.m_ViewerHandler;
    private static CustomizationPanelUIHandler Panel => Viewer.m_CustomizationPanel;
    private static JewelData Jewel => Viewer.GetJewelData()!;
    private static int Lustre => GameUtils.PlayerData.GetCurrentCustomizationCurrency();

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ALookIsTriedOnFirstAndPaidOnce()
    {
        Open(0);
        var cost = Viewer.GetJewel()!.m_CustomizationOptions[0].m_Customizations[0].m_Cost;
        Assert.Equal(SaveButtonState.SAVED, Panel.m_ButtonSaveCustomizationState);
        Choose(1);
        Assert.Equal((SaveButtonState.BUY, 100), (Panel.m_ButtonSaveCustomizationState, Lustre));

        // The player is asked before their changes are discarded.
        Viewer.m_CustomizationBubbles[1].Click();
        Host.Tap("Discard");
        Host.Advance(0.5);
        Assert.Equal((SaveButtonState.SAVED, null), (Panel.m_ButtonSaveCustomizationState, Worn(0)));

        Viewer.m_CustomizationBubbles[0].Click();
        Choose(1);
        Host.Tap("Save look");
        // The counter runs down to the new balance.
        Host.Advance(0.1);
        var counter = Viewer.GetComponentsInChildren<CurrencyTracker>().Single();
        // The range leaves out both ends, so the counter must be caught on its way: with a cost of
        // 20 it would have to lie between 81 and 99 here, and at 80 after another 0.4 seconds.
        Assert.InRange(counter.GetAmount(), 100 - cost + 1, 99);
        Host.Advance(0.4);
        Assert.Equal(100 - cost, counter.GetAmount());
        // Button indices are one ahead of look indices, because button 0 is the jewel's own look.
        // Choosing button 1 therefore equips m_Customizations[0], and Worn gives 0, while null
        // means the own look.
        Assert.Equal((SaveButtonState.PURCHASED, 100 - cost, 0), (Panel.m_ButtonSaveCustomizationState, Lustre, Worn(0)));
        Host.Tap("Save look");
        Host.Advance(0.3);
        Assert.True(Host.Shows(LocalizedTexts.NoChanges));

        // Its own look is always there, and so is what was paid for.
        Choose(0);
        Assert.Equal(SaveButtonState.SELECT, Panel.m_ButtonSaveCustomizationState);
        Host.Tap("Save look");
        Assert.Equal((SaveButtonState.SAVED, null), (Panel.m_ButtonSaveCustomizationState, Worn(0)));
        Choose(1);
        Assert.Equal((SaveButtonState.SELECT, 100 - cost), (Panel.m_ButtonSaveCustomizationState, Lustre));
        Assert.Empty(m_Server.Sent(Customize));
    }

    [Fact]
    public void AnUnaffordableLookIsNotSavedAndLeavesNoUnsavedChange()
    {
        GameUtils.PlayerData.m_RealCustomizationCurrency = 1;
        Open(0);
        Choose(1);
        // This is the state that also follows a completed purchase, so the state alone does not
        // prove that the player owns the look. The balance and the worn look are checked after the
        // tap for that reason.
        Assert.Equal(SaveButtonState.PURCHASED, Panel.m_ButtonSaveCustomizationState);
        Host.Tap("Save look");
        Host.Advance(0.3);
        Assert.Equal((null, 1), (Worn(0), Lustre));
        // The shop has opened, with jars of it.
        PersistentManagers.Instance.m_PopupManager.PopPopup(skipAnimation: true);
        Panel.m_RoomCustomization.Click();
        // Going to another section with an unsaved change would raise the discard question. Its
        // absence shows that the look that could not be paid for no longer counts as a change.
        Assert.False(Host.Shows("Discard"));

        // The first room is not that of the set.
        Choose(0);
        Host.Tap("Save look");
        Assert.Equal((SaveButtonState.SAVED, true), (Panel.m_ButtonSaveCustomizationState, Jewel.skyboxId != null));
    }

    [Fact]
    public void TheLookOfACollectibleChangesOnlyIfTheServerAccepts()
    {
        // The answers are used in order: the first save is refused and must leave balance and look
        // alone, the second is accepted.
        m_Server.On(Customize, HttpStatusCode.Forbidden, Answer.Ok(new JewelData()));
        Open(28);
        Choose(1);
        Host.Tap("Save look");
        Host.Advance(0.5);
        Assert.Equal((SaveButtonState.BUY, 100, null), (Panel.m_ButtonSaveCustomizationState, Lustre, Worn(0)));

        // The player saves while changing to another part. The viewer waits for the response first.
        var answer = m_Server.Delay(Customize);
        Viewer.m_CustomizationBubbles[1].Click();
        Host.Tap("Save");
        Host.Advance(1);
        Assert.Equal((100, null), (Lustre, Worn(0)));
        answer.SetResult();
        Host.RunUntil(() => Worn(0) == 0);
        Host.Advance(0.5);
        Assert.True(Lustre < 100);
        Assert.False(Host.Shows("Discard"));
        Assert.Equal(ButtonState.DISABLED, Viewer.m_CustomizationBubbles[1].State);
        // The refused attempt was recorded too, so the last request is the one that was accepted.
        var sent = m_Server.Sent(Customize)[^1].Read<JewelCustomizeRequest>();
        // The room was not touched, which the request expresses as -1. The looks are sent as a map
        // from part to look index, here part 0 to look 0.
        Assert.Equal((28, "c17", -1), (sent.id!.defId, sent.id.id, sent.skyboxId));
        Assert.Equal(new Dictionary<int, int?> { [0] = 0 }, sent.customizationEquipments);
    }

    [Fact]
    public void ALockedLookOrRoomSaysItsNameAndWhatItNeeds()
    {
        // With a highest collection value of 0, the fourth look and the fourth room are still
        // locked, whereas the 5000 of the shared save could unlock them.
        GameUtils.PlayerData.m_RealMaxCollectionValue = 0;
        Open(0);
        Tap(3);
        Panel.m_RoomCustomization.Click();
        Host.Advance(0.5);
        Tap(3);

        // Hovering must show the name in a tooltip, and tapping must replace it with an alert that
        // begins with this name and goes on for more than 10 characters. For a name of 8
        // characters, the alert needs at least 19. The place counts buttons in the order of the
        // hierarchy, not by m_ButtonIdx.
        void Tap(int place)
        {
            var button = Panel.GetComponentsInChildren<CustomizationMaterialButton>()[place];
            var tooltip = m_App.Managers.m_InfoTooltipManager.m_TooltipHandler;
            Host.MovePointer(button.ToCanvas(button.Size / 2));
            Host.Advance(0.5);
            Assert.True(tooltip.Active);
            var name = tooltip.m_TooltipText.Text;
            Host.Tap(button);
            Host.Advance(0.5);
            var message = m_App.Managers.m_AlertMessageManager.m_AlertMessage.m_MessageLabel.Text;
            Assert.True(message.StartsWith(name) && message.Length > name.Length + 10, message);
            Assert.False(tooltip.Active);
        }
    }

    /// <param name="open">What the player is doing when the jewel leaves them. It must not be open again over the next one.</param>
    [Theory]
    [InlineData("question")]
    [InlineData("camera")]
    [InlineData("print")]
    public void TheViewerClosesWhenItsJewelIsRemoved(string open)
    {
        Open(28);
        if (open == "question")
        {
            Choose(1);
            Viewer.m_CustomizationBubbles[1].Click();
            Host.Advance(0.5);
            Assert.True(Host.Shows("Discard"));
        }
        else
        {
            MenusScreenManager.Instance.m_ViewerController.EnterScreenshotMode();
            if (open == "print") MenusScreenManager.Instance.m_ViewerController.RequestScreenshot();
            Host.Advance(1);
            Assert.False(Host.Shows("Save look"));
        }
        // The payload is made from the jewel in the viewer, so this has to run while the viewer is
        // still open.
        m_News.notifications!.Add(new Notification.NotificationInstance
        {
            type = Global.NOTIFICATION_TYPE.REMOVE_JEWEL,
            timestamp = 2,
            payload = MessageJson.ToJson(Jewel),
        });
        // The clock jumps six minutes before 32 seconds of frames run; within these the app asks
        // for news again and takes the jewel away.
        Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddMinutes(6));
        Host.Advance(32);
        Assert.False(Viewer.Active);
        Assert.Equal([0], GameUtils.PlayerData.m_Jewels.Select(jewel => jewel.defId));
        Open(0);
        Assert.Equal((true, false, false), (Host.Shows("Save look"), Host.Shows("Discard"), Viewer.InScreenshotMode));
    }

    /// <summary>
    /// Lists all step ids of the jewel's definition besides setting the completion date. It reads
    /// the DataManager, so it can't be used before the game data is loaded.
    /// </summary>
    private static JewelData Finished(int id) => new()
    {
        defId = id,
        steps = [.. GameUtils.DataManager.GetJewelDataDef(id)!.m_JewelDef.m_StepDefs.Select(step => step.m_Id)],
        completionDate = GameClock.UtcNow,
    };

    private static int? Worn(int part) => Jewel.GetJewelCustomizationData(part).equippedIdx;

    /// <summary>
    /// The player must own the jewel, as the result of Find is used without a check for null. The
    /// extra half second lets the viewer settle before a test taps anything.
    /// </summary>
    private void Open(int jewel)
    {
        var menus = MenusScreenManager.Instance;
        m_App.Run(menus.OpenCollectionRoutine(GameUtils.PlayerData.m_Jewels.Find(data => data.defId == jewel)!, MenuSection.COLLECTION));
        Host.Advance(0.5);
    }

    private void Choose(int index)
    {
        Host.Tap(Panel.GetComponentsInChildren<CustomizationMaterialButton>().Find(button => button.m_ButtonIdx == index)!);
        Host.Advance(0.4);
    }
}
