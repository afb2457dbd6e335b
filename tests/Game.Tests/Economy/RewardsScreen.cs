/*
 * Sets up the menus without a server for the tests of rewards and daily tasks. The constructor
 * starts the app offline, gives the player fixed balances and then builds the menus on a canvas of
 * their own, so the counters begin with those amounts. Tests reach the host, the menus and the
 * popups through its properties, and disposing it ends the app.
 */
using Starveil.App;
using Starveil.Economy;
using Starveil.Home;
using Starveil.Menus;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.Economy;

/// <summary>The menus with a player who has 1,000 coins, 20 diamonds, 300 of the currency for looks and all lives.</summary>
public sealed class RewardsScreen : IDisposable
{
    private readonly TestApp m_App = new();

    public RewardsScreen()
    {
        m_App.StartOffline();
        Popups.OnSceneChanged(SceneType.MENUS);
        GameUtils.BlockInput(false);
        (Player.m_RealSoftCurrency, Player.m_RealHardCurrency, Player.m_RealCustomizationCurrency) = (1000, 20, 300);
        Scene = Host.Root.Add(new Canvas { Name = "Menus" });
        Menus = Scene.AddComponent(new MenusScreenManager());
        // Lets the new menus run for two frames before a test touches them.
        Host.RunFrames(2);
    }

    public HeadlessHost Host => m_App.Host;
    public Canvas Scene { get; }
    public MenusScreenManager Menus { get; }
    public HomeScreenController Home => Menus.m_HomeScreenController;
    public PersistentManagers Managers => m_App.Managers;
    public PopupManager Popups => Managers.m_PopupManager;
    public static PlayerData Player => GameUtils.PlayerData;

    public static Item Coins(int amount) => new(ItemType.CURRENCY, (int)Currency.SOFT, amount);

    /// <summary>
    /// A popup must be open, otherwise there is no owner to search.
    /// </summary>
    public IEnumerable<RewardHandler> ShownRewards() => Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<RewardHandler>();

    public void Dispose() => m_App.Dispose();
}
