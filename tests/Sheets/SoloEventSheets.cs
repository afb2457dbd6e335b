/*
 * Paints the popups of solo events, one sheet for each pair of language and kind. Paint makes a
 * new instance for every sheet, sets the language, runs one painting method and saves what it
 * took. The painting methods mostly join an event, write points and claimed steps straight into
 * its state, and call Open, which waits for images before it takes pictures. Close comes before
 * the next change of state, so that a newly opened popup starts from the new numbers.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Events;
using GameLanguage = Starveil.App.SettingsManager.GameLanguage;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Sheets;

/// <summary>The popups of events that one plays alone, in all their states: the season pass, task events, ladders and the game of cards.</summary>
internal sealed class SoloEventSheets : IDisposable
{
    private readonly MenuPictures m_Pictures;

    private SoloEventSheets(Paper paper) => m_Pictures = new MenuPictures(paper, player => player.m_Level = 40);

    private static PlayerData Player => GameUtils.PlayerData;
    private HeadlessHost Host => m_Pictures.Host;
    private PopupManager Popups => m_Pictures.Managers.m_PopupManager;

    /// <param name="names">Which of them; none for all.</param>
    public static void Paint(Paper paper, string[] names)
    {
        foreach (var (language, name) in new[] { (GameLanguage.English, "en"), (GameLanguage.German, "de"), (GameLanguage.Japanese, "ja") })
        {
            foreach (var (kind, paint) in new (string, Action<SoloEventSheets>)[]
            {
                ("pass", sheets => sheets.PaintPass()), ("jewel", sheets => sheets.PaintJewel()), ("panels", sheets => sheets.PaintPanels()),
                ("tasks", sheets => sheets.PaintTasks()), ("ladders", sheets => sheets.PaintLadders()), ("cards", sheets => sheets.PaintCards()),
            })
            {
                // A name can be a kind or a kind with its language: "tasks" gives three sheets,
                // "tasks-de" one, and no names all eighteen. A name that fits nothing is passed
                // over without a word.
                if (names.Length > 0 && !names.Contains(kind) && !names.Contains($"{kind}-{name}")) continue;
                // Disposed at the end of each round, before the next instance is made.
                using var sheets = new SoloEventSheets(paper);
                Localization.CurrentLanguage = (int)language;
                paint(sheets);
                sheets.m_Pictures.Save($"solo-{kind}-{name}");
            }
        }
    }

    public void Dispose() => m_Pictures.Dispose();

    private void PaintPass()
    {
        var id = Player.Join("pass_rain", days: 12.2);
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 0.6, 2.5);
        // A fixed point on the screen, so a change to the layout of the popup can make this tap
        // hit something else.
        Host.Tap(new Vector2(540, 1700));
        m_Pictures.Take(1);
        // A reference to the live pass: the changes below reach the popup through the same object
        // that the player data holds.
        var pass = Player.m_SubscribedBattlepass[id];
        Close();

        pass.m_State.m_CurrentPoints = 12;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 0.6, 0.4, 1.5);
        Close();
        pass.m_State.m_CurrentPoints = 112;
        // Marks main steps 0 to 15 as claimed. They stay so for all later states of this pass,
        // which add points, the premium flag and secondary steps.
        pass.m_State.m_ClaimedStepsMain.AddRange(Enumerable.Range(0, 16));
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 2);
        Close();
        pass.m_State.m_CurrentPoints = 133;
        pass.m_State.m_IsPremium = true;
        // Secondary steps 0 to 17 against main steps 0 to 15, so that steps 16 and 17 are claimed
        // on one side and not on the other.
        pass.m_State.m_ClaimedStepsSecondary.AddRange(Enumerable.Range(0, 18));
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 2);
        Close();
        pass.m_State.m_CurrentPoints = 255;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 2);
        Host.Drag(new Vector2(540, 1400), new Vector2(0, -900));
        m_Pictures.Take(1);
        Close();
        // Three seconds are left when the popup opens. The pauses add up to 3.7, so that the first
        // picture falls before the end of the season and the second after it.
        pass.m_State.m_EndDate = GameClock.UtcNow.AddSeconds(3);
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 1.2, 2.5);

        foreach (var other in new[] { "pass_rime", "pass_sun", "pass_ember" })
        {
            Open(PopupType.BATTLE_PASS, Player.Join(other, 20), EVENT_TYPE.BATTLEPASS, 3);
            Host.Tap(new Vector2(540, 1700));
            m_Pictures.Take(1);
            Close();
        }
    }

    private void PaintJewel()
    {
        var id = Player.Join("pass_rain", 135);
        var state = Player.m_SubscribedBattlepass[id].m_State;
        state.m_IsPremium = true;
        state.m_ClaimedStepsMain.Add(0);
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 1);
        // The slot and its reward are picked by their place in the tree, so a change in the order
        // of children moves the tap.
        var slot = Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<BattlepassSlotHandler>()[20];
        Host.Tap(slot.GetComponentsInChildren<BattlepassRewardHandler>()[1]);
        // Pauses add up, so the pictures come 0.2, 0.5, 0.8, 1.2, 1.8, 2.8 and 3.8 after the tap:
        // close together at first, then wider.
        foreach (var pause in new[] { 0.2, 0.3, 0.3, 0.4, 0.6, 1, 1 }) m_Pictures.Take(pause);
        Host.Tap(new Vector2(540, 400));
        foreach (var pause in new[] { 0.3, 0.2, 0.3, 0.5 }) m_Pictures.Take(pause);
    }

    private void PaintPanels()
    {
        var id = Player.Join("pass_rain", 112, days: 12.2);
        Player.m_SubscribedBattlepass[id].m_State.m_ClaimedStepsMain.AddRange(Enumerable.Range(0, 16));
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS, 1);
        Host.Tap("About");
        m_Pictures.Take(1.5);
        Host.Tap(new Vector2(20, 960));
        Host.Tap("ActivatePass");
        m_Pictures.Take(1);
        Host.Tap(new Vector2(20, 960));
        // Called on the handler itself, where the two panels before it are reached by tapping a
        // named element.
        Popups.GetCurrentPopup()!.GetComponent<PopupBattlePassHandler>()!.ShowEarnSeasonPoints();
        m_Pictures.Take(1);
    }

    private void PaintTasks()
    {
        // Solo events with the generic break popup are left out here, as PaintLadders shows that
        // popup.
        var tasks = EventSheets.ReadEvents().Where(shown =>
            shown is { m_Type: EVENT_TYPE.SOLO_PROGRESSION, m_PopupType: not PopupType.GENERIC_BREAK_EVENT_POPUP });
        foreach (var shown in tasks)
        {
            Open(shown.m_PopupType, Player.Join(shown.m_TemplateId, 3), EVENT_TYPE.SOLO_PROGRESSION, 1);
            Close();
        }
        // Relies on the loop above having joined this event: without an entry under this key the
        // lookup throws.
        var state = Player.m_SubscribedGenericEvents["moths-1"].m_State;
        (state.m_CurrentPoints, state.m_LastClaimedSlot) = (20, 2);
        // Opens at 20 points with slot 2 as the last claimed; the four pictures follow the popup
        // at 0.7, 1.2, 1.6 and 2.6.
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, "moths-1", EVENT_TYPE.SOLO_PROGRESSION, 0.7, 0.5, 0.4, 1);
        Close();
        (state.m_CurrentPoints, state.m_LastClaimedSlot) = (100, 5);
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, "moths-1", EVENT_TYPE.SOLO_PROGRESSION, 5);
    }

    private void PaintLadders()
    {
        foreach (var template in new[] { "hoard", "glints" })
        {
            var id = Player.Join(template, 30);
            var state = Player.m_SubscribedGenericEvents[id].m_State;
            Open(PopupType.GENERIC_BREAK_EVENT_POPUP, id, EVENT_TYPE.SOLO_PROGRESSION, 1);
            Close();
            (state.m_CurrentPoints, state.m_LastClaimedSlot) = (414, 6);
            Open(PopupType.GENERIC_BREAK_EVENT_POPUP, id, EVENT_TYPE.SOLO_PROGRESSION, 0.6, 0.5, 1);
            Host.Tap("About");
            m_Pictures.Take(1);
            // Two calls, since Close pops one popup: first what About opened, then the ladder
            // below it.
            Close();
            Close();
            (state.m_CurrentPoints, state.m_LastClaimedSlot) = (980, 11);
            Open(PopupType.GENERIC_BREAK_EVENT_POPUP, id, EVENT_TYPE.SOLO_PROGRESSION, 2);
            Close();
        }
    }

    private void PaintCards()
    {
        // Does not go through Open, because the cards are shown without an event id to initialize.
        m_Pictures.Managers.StartRoutine(Popups.Show(PopupType.CARDS_MINIGAME));
        m_Pictures.Take(1);
        foreach (var card in Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<MinigameCardVisuals>().Take(3))
        {
            // The next card is tapped 0.42 after this one, once both pictures are taken.
            Host.Tap(card);
            foreach (var pause in new[] { 0.12, 0.3 }) m_Pictures.Take(pause);
        }
        foreach (var pause in new[] { 0.5, 1 }) m_Pictures.Take(pause);
    }

    private void WaitForJewels()
    {
        // The query is lazy, so every check below walks all sets again and reads the present
        // loading flags.
        var jewels = GameUtils.DataManager.GetAllSets().SelectMany(set => set.m_JewelDataDefs);
        // An image that has not begun to load also passes this test, so the popup must have had
        // the chance to ask for its images first.
        m_Pictures.WaitFor(() => !jewels.Any(jewel => jewel.m_JewelPreview.m_BattlePassImage.m_Loading));
    }

    /// <summary>Opens a popup and takes a picture after each pause.</summary>
    private void Open(PopupType popup, string id, EVENT_TYPE type, params double[] pauses)
    {
        m_Pictures.Managers.StartRoutine(Popups.Show(popup, shown => shown.GetComponent<EventPopupBase>()!.Initialize(id, type)));
        // Lets the popup start up before WaitForJewels looks for images that are loading.
        Host.RunFrames(2);
        WaitForJewels();
        // Each pause counts from the picture before: 0.6, 0.4 and 1.5 give pictures at 0.6, 1.0
        // and 2.5.
        foreach (var pause in pauses) m_Pictures.Take(pause);
    }

    private void Close()
    {
        // Takes away the top popup alone; whatever lies below it stays open.
        Popups.PopPopup(skipAnimation: true);
        Host.Advance(0.5);
    }
}
