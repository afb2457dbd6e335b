/*
 * Runs the game against the real server, to check that a gift code pays out once and that the gift
 * survives another login. The constructor starts the server on the app's calendar and restarts the
 * app with a client for it; the test then writes a saved game, starts the application and types
 * the same code twice. Errors from the log are passed to the waits. Dispose ends the app before
 * the server that it talks to.
 */
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests.Settings;

/// <summary>Gift codes, typed into the game and judged by the real server.</summary>
public sealed class RealCodesTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();

    public RealCodesTests()
    {
        m_Server = RealServer.Start(m_App.Calendar);
        m_App.CreateClient = m_Server.CreateClient;
        m_App.Restart(TimeSpan.FromDays(1000));
        // The function is asked again later, so the answer follows what the server is doing at
        // that moment.
        m_App.IsInRealTime = () => m_Server.IsAtWork;
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        m_Server.Dispose();
    }

    [Fact]
    public void AGiftCodeCanBeRedeemedOnce()
    {
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        // The saved game has to be in place before StartApplication runs.
        SafeFile.Write(JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID),
            MessageJson.ToJson(TestApp.CreatePlayer(PlayerData.LOCAL_ID, level: 30, savedAt: 1)));
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        m_App.Managers.StartRoutine(m_App.Managers.StartApplication());
        m_App.WaitFor(() => GameMenusManager.Instance != null && m_App.IsInside(), m_Errors);
        m_App.CloseWhatWaitsAtHome();

        var before = GameUtils.PlayerData.m_RealCustomizationCurrency;
        // The first pass earns 50 and the second only an error, so the same sum, before + 50, is
        // right after both.
        foreach (var isNew in new[] { true, false })
        {
            m_App.Managers.m_PopupManager.PushPopup(PopupManager.PopupType.SETTINGS, skipAnimation: true);
            Tap("Code");
            // The code ends with a space and must be accepted all the same.
            m_App.Host.Type("hightide ");
            Tap("Accept");
            m_App.WaitFor(() => m_App.Host.Shows(isNew ? LocalizedTexts.Claimed : LocalizedTexts.ReedemError), m_Errors);
            m_App.Host.Advance(1.5);
            if (isNew) Pictures.Save(m_App.Host, "gift");
            m_App.CloseWhatWaitsAtHome();
            Assert.Equal(before + 50, GameUtils.PlayerData.m_RealCustomizationCurrency);
        }
        // The next login brings the same from the server.
        m_App.Run(m_App.Managers.ReloadPlayer(), m_Errors);
        m_App.CloseWhatWaitsAtHome();
        Assert.Equal(before + 50, GameUtils.PlayerData.m_RealCustomizationCurrency);
        // Fails without the jewel as well as with two of them.
        Assert.Single(GameUtils.PlayerData.m_Jewels, jewel => jewel.defId == 32);

        void Tap(string button)
        {
            m_App.Host.Advance(0.5);
            m_App.Host.Tap(button);
            m_App.Host.Advance(0.5);
        }
    }
}
