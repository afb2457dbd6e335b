/*
 * Saves a sheet of event banners and two of the event buttons on the home screen. PaintPictures
 * gets its events from the catalogue through ReadEvents; PaintHome starts the menus, puts the
 * player into seven events with Join, feeds in the result of a won level and pictures the
 * progress. ReadEvents and Join draw on the same Rules, so the events joined are defined by the
 * content that also fills the catalogue.
 */
using Starveil.App;
using Starveil.Content;
using Starveil.Events;
using Starveil.Game.Tests;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Simulation;

namespace Starveil.Sheets;

/// <summary>The live events: what stands on the pictures of their popups, and their buttons at home, moment by moment after a level.</summary>
internal static class EventSheets
{
    private const int Tile = 400, Columns = 4;

    /// <summary>
    /// Read once and shared, since both the catalogue and each call of Join need the definitions.
    /// </summary>
    private static readonly ServerDatabase Rules = RulesContent.ReadForPlayers(ContentFiles.Folder);

    public static void Paint(Paper paper)
    {
        paper.LoadPieces();
        PaintPictures(paper);
        PaintHome(paper);
    }

    public static IReadOnlyList<EventDataDef> ReadEvents() =>
        CatalogueReader.Read(Rules, ContentFiles.Folder, [], Console.Error.WriteLine).m_AllTimeEvents;

    private static void PaintPictures(Paper paper)
    {
        var events = ReadEvents();
        // The number of rows is rounded up before it is multiplied by the tile: 9 events give (9 +
        // 3) / 4 = 3 rows, 1200 high.
        paper.Save("event-pictures", Columns * Tile, (events.Count + Columns - 1) / Columns * Tile, canvas =>
        {
            foreach (var (i, shown) in events.Index())
            {
                var area = SKRect.Create(i % Columns * Tile, i / Columns * Tile, Tile, Tile);
                canvas.Round(area, 0, shown.Tone.Light, shown.m_Color, shown.m_SecondaryColor);
                shown.m_BannerImage!.Draw(canvas, SKRect.Inflate(area, -20, -20));
                canvas.Text($"{shown.m_NameTID}", area.MidX, area.Top + 30, TypeScale.Label, Palette.Ivory);
            }
        });
    }

    private static void PaintHome(Paper paper)
    {
        using var pictures = new MenuPictures(paper, player => player.m_Level = 35);
        // Read after MenuPictures has started the program, since the menus exist from then on. One
        // reading of the clock serves all the ends below, so they keep their distances from each
        // other.
        var (host, home, now) = (pictures.Host, MenusScreenManager.Instance.m_HomeScreenController, GameClock.UtcNow);
        Join("pass_rain", now.AddDays(12.2));
        Join("moths", now.AddHours(30));
        Join("glints", now.AddDays(2.2));
        Join("window", now.AddHours(5.2));
        Join("strongbox", now.AddDays(2.5));
        Join("boats", now.AddDays(1));
        Join("stairs", now.AddDays(2.9));
        // Join writes to the player's data and does not touch the screen, so the buttons have to
        // be set up from that data before the first picture.
        home.m_EventContainerManager.InitializeEvents(1, GameUtils.PlayerData.GetAllEventsStateBase(includeOld: false));
        pictures.Take(1);

        // The stairs open by themselves.
        var popups = pictures.Managers.m_PopupManager;
        // The first picture is taken before the check, to catch what has opened. Closing one popup
        // may bring up another, so a second passes after each before the next check.
        for (pictures.Take(2); popups.HasAnyPopup(); host.Advance(1)) popups.PopPopup(skipAnimation: true);

        // A hard level with many sapphires.
        var game = new Simulator.GameplayStats
        {
            m_IsWin = true,
            m_Difficulty = $"{Level.DIFFICULTY.DIFFICULT}",
            m_BrokenPieces = { [3] = 42 },
            m_CreatedPieces = { [11] = 7 },
        };
        GameUtils.GameLogic.m_LastGameStats = game;
        // Works the made-up win into the events, so it must run before ShowEventsProgress has any
        // gains to show.
        GameUtils.GameLogic.ProcessEndOfLevelResults(game);
        var gains = home.StartRoutine(home.ShowEventsProgress(home.GetAnimsSpeed(fromGameplay: true)));
        // Stops when the routine is done, or after 40 rounds if it never is; without popups that
        // is 8 seconds. A popup on the way gets another second and a picture of its own, then is
        // closed so that the routine can go on.
        for (var i = 0; i < 40 && !gains.IsDone; i++)
        {
            pictures.Take(0.2);
            if (popups.GetCurrentPopup() is not { } popup) continue;
            pictures.Take(1);
            popup.ClosePopup();
        }
        pictures.Save("event-home");

        // Buttons that belong to no event.
        PopupEventOpener[] others =
        [
            new()
            {
                Sign = new PiecePicture(Sprite.CARDS),
                Tone = Palette.Go,
                m_PopupType = PopupManager.PopupType.CARDS_MINIGAME,
                m_EventTimeText = "Play",
            },
            new DoubleDiscoEventHandler(),
        ];
        // These openers stand for no joined event, so InitializeEvents does not make them; they
        // are added by hand and then initialized.
        foreach (var other in others) home.m_EventContainerManager.m_LeftContainer.Add(other).Initialize();
        pictures.Take(0.5);
        pictures.Save("event-openers");
    }

    private static void Join(string id, DateTimeOffset end)
    {
        var (player, start) = (GameUtils.PlayerData, GameClock.UtcNow);
        // The kind of definition decides which of the player's collections takes the event. An id
        // without a definition throws, and a definition of another kind is passed over. In each
        // case a new state is stored under the id, replacing an earlier one, and then filled from
        // the definition.
        switch (Rules.GetEventDefs().First(definition => definition.m_TemplateId == id))
        {
            case BattlePassEvent.BattlePassDef pass:
                (player.m_SubscribedBattlepass[id] = new()).InitializeData(pass, start, end);
                break;
            case GenericEvent.GenericEventDef tasks:
                (player.m_SubscribedGenericEvents[id] = new()).InitializeData(tasks, start, end);
                break;
            case RankingEvent.RankingEventDef ranking:
                (player.m_SubscribedRankingEvents[id] = new()).InitializeData(ranking, start, end);
                break;
            case ProgressivePurchaseEvent.ProgressivePurchaseDef offer:
                (player.m_SubscribedProgressivePurchase[id] = new()).InitializeData(offer, start, end);
                break;
        }
    }
}
