/*
 * Starts the whole app offline on a headless host and puts the home screen into it, ready for
 * input. The constructor must add its own catalogue before the start, and can set level and
 * diamonds only when the player's data exists. Join subscribes the player to an event whose
 * template is in that catalogue. The home screen then gets a Diarist as its button, which writes
 * what it is told to do into Diary.
 */
using System.Collections;
using Starveil.App;
using Starveil.Content;
using Starveil.Events;
using Starveil.Home;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Game.Tests.Home;

/// <summary>The home screen of a player, without levels around it. A live event named "EVENT" has a button there that keeps a diary.</summary>
internal sealed class HomeStage : IDisposable
{
    /// <summary>
    /// Links the events made by Join with the definition added in ReadCatalogue. If the two
    /// differed, the event would have no handler.
    /// </summary>
    public const string EVENT = "EVENT";

    private readonly TestApp m_App = new();

    public HomeStage(int level = 5, int diamonds = 0)
    {
        var assets = Managers.m_OrrinDataManager.m_Assets;
        assets.Add(ContentFolder.Catalogue.Source, _ => Task.Run<object>(ReadCatalogue));
        Managers.StartRoutine(Managers.OfflineStart());
        // The start runs as a routine, so the player's data is not there at once. Level and
        // diamonds are set before the rest of the start finishes.
        m_App.WaitFor(() => GameUtils.PlayerData != null);
        Player.m_Level = level;
        Player.m_RealHardCurrency = diamonds;
        m_App.WaitFor(Managers.m_Initializer.AllInitialized);
        Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);

        var menus = m_App.Host.Root.Add(new Canvas()).AddComponent(new MenusScreenManager());
        Home = menus.m_HomeScreenController;
        menus.SetSection(MenusScreenManager.MenuSection.HOME, force: true);
        Home.OnShowMenus(afterCraft: false);
        m_App.Managers.m_InputManager.EnableInput();
        m_App.Host.Advance(1);
    }

    public HomeScreenController Home { get; }
    public HeadlessHost Host => m_App.Host;
    public PersistentManagers Managers => m_App.Managers;
    public EventManager Hub => Managers.m_EventManager;
    /// <summary>
    /// Shared by the buttons of all joined events, so it also shows the order among them.
    /// </summary>
    public List<string> Diary { get; } = [];

    /// <summary>
    /// Static like the game's own data: it belongs to the app and not to one stage object.
    /// </summary>
    public static PlayerData Player => GameUtils.PlayerData;

    public void Dispose() => m_App.Dispose();

    /// <summary>Runs steps of the home screen to their end. The player closes whatever opens.</summary>
    public void Run(IEnumerator steps)
    {
        var routine = Managers.StartRoutine(steps);
        Host.RunUntil(() =>
        {
            // Steps can wait for a popup to close, so the top one is closed at each check.
            // Otherwise such steps would never end.
            Managers.m_PopupManager.GetCurrentPopup()?.ClosePopup();
            return routine.IsDone;
        });
    }

    /// <summary>Lets the player take part in the event.</summary>
    public void Join(string id, PlayerData.PendingServerEvents? reward = null) => Player.m_SubscribedGenericEvents[id] = new GenericEvent
    {
        m_Def = new() { m_TemplateId = EVENT, m_MainProgression = [new(new PurchaseDef(), 100)] },
        m_State = new() { m_EndDate = GameClock.UtcNow.AddDays(1), m_Reward = reward },
    };

    private DataCollection ReadCatalogue()
    {
        // Problems that the reader reports go to Assert.Fail, so faulty content stops the start
        // instead of passing unnoticed.
        var catalogue = CatalogueReader.Read(RulesContent.ReadForPlayers(ContentFiles.Folder), ContentFiles.Folder, [], Assert.Fail);
        ((List<EventDataDef>)catalogue.m_AllTimeEvents).Add(
            new EventDataDef { m_TemplateId = EVENT, m_EventHandler = new(() => new Diarist(Diary)) });
        return catalogue;
    }

    private sealed class Diarist(List<string> diary) : Element, IHomeEventHandler
    {
        private string m_Id = "";

        public IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation, float animSpeed)
        {
            m_Id = eventServerId;
            // Joined events that are new give "a appears at 2", with the speed as the last word.
            // Those shown without animation give "a is there".
            diary.Add($"{m_Id} {(skipAppearAnimation ? "is there" : $"appears at {animSpeed}")}");
            yield return null;
        }

        public void UpdateView() { }
        public Element GetObject() => this;
        /// <summary>
        /// Never 0, so there is a win to show whenever progress is handled.
        /// </summary>
        public int GetEventIncrease() => 1;

        public IEnumerator ShowEventIncrease(float animSpeed)
        {
            diary.Add($"{m_Id} wins");
            yield return null;
        }

        public IEnumerator EndEvent()
        {
            diary.Add($"{m_Id} ends");
            yield return null;
        }
    }
}
