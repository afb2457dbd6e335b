/*
 * Logs in to a real server over a line that breaks at a chosen request, restarts, logs in
 * undisturbed, and compares the player data in the game with what the server returns. Arrange
 * prepares the device's files, Restart makes a new start read them, and LogIn drives the managers
 * until there is player data. RealServer counts and breaks the login's requests, and Mend both
 * names the broken one and ends the fault. The order matters: files first, then the restart, then
 * the fault, then the login.
 */
using System.Text.Json.Nodes;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Game.Tests.Net.RealServer;

namespace Starveil.Game.Tests.Net;

/// <summary>
/// Whatever the device and the real server know of a player, whichever request fails, and even if the program is killed: after the next start, both
/// have the right game.
/// </summary>
public sealed class MeetingTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();

    public MeetingTests()
    {
        m_Server = Start(m_App.Calendar);
        m_App.CreateClient = m_Server.CreateClient;
        // True only while a request waits for its reply. A response that is being withheld doesn't
        // count, which is why LogIn has to pass that time itself.
        m_App.IsInRealTime = () => m_Server.IsAtWork;
        // After the date of the newest licence agreement.
        m_App.Restart(TimeSpan.FromDays(1000));
    }

    /// <summary>
    /// What the device holds before the interrupted login. PLAYED_ON has no case in Arrange,
    /// because it keeps the files and the account of the round before.
    /// </summary>
    public enum Meeting
    {
        NEW_PLAYER,
        PLAYED_WITHOUT_SERVER,
        PLAYED_WITHOUT_ACCOUNT_ON_A_KNOWN_DEVICE,
        PLAYED_ON,
        FORGOTTEN_BY_THE_SERVER,
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        m_Server.Dispose();
    }

    [Theory]
    [InlineData(Meeting.NEW_PLAYER, 1, 600)]
    [InlineData(Meeting.PLAYED_WITHOUT_SERVER, 7, 700)]
    [InlineData(Meeting.PLAYED_WITHOUT_ACCOUNT_ON_A_KNOWN_DEVICE, 30, 3000)]
    [InlineData(Meeting.PLAYED_ON, 30, 3000)]
    [InlineData(Meeting.FORGOTTEN_BY_THE_SERVER, 30, 3000)]
    public void DeviceAndServerHaveTheRightGameAfterAnInterruptedLogin(Meeting meeting, int level, int coins)
    {
        // The game of a device that the server knows.
        Save(level: 30);
        // This first login registers the device with a game of level 30 and 3000 coins, which the
        // cases of a known device expect to get back.
        Restart();
        LogIn();

        foreach (var fault in Enum.GetValues<LineFault>())
        {
            // Breaks the first request, then the second, and so on. Once the number exceeds the
            // requests of a login, nothing breaks, and that last undisturbed round is checked too
            // before the loop ends.
            for (var (request, wasHit) = (0, true); wasHit; request++)
            {
                Arrange(meeting);
                Restart();
                m_Server.BreakAfter(request, fault);
                LogIn();
                // Mend returns null if nothing broke, so the text ends with the space after "at",
                // as in "SILENCE at ".
                var what = $"{fault} at {m_Server.Mend()}";
                wasHit = !what.EndsWith(' ');

                Restart();
                LogIn();
                Assert.True(m_App.Managers.IsOnline() && GameUtils.PlayerData != null, $"{what}: {m_Errors}");
                PlayerData? there = null;
                m_App.Run(PlayerApi.GetSession((_, session, _) => there = session?.player), m_Errors);
                // The text is on both sides of the comparison, so it can't fail itself but names
                // the fault in the message.
                foreach (var game in new[] { GameUtils.PlayerData, there })
                    Assert.Equal((what, level, coins), (what, game!.m_Level, game.m_RealSoftCurrency));
            }
        }
    }

    /// <summary>The player is not even told.</summary>
    [Fact]
    public void AGameOpensWhileItsServerIsBusy()
    {
        Restart();
        LogIn();
        Restart();
        // The first request of the login succeeds and the second fails. LogIn still returns,
        // because it only waits for player data, not for a connection.
        m_Server.BreakAfter(requests: 1, LineFault.SERVER_FAILED);
        LogIn();
        Assert.EndsWith("cloud/auth/refresh", m_Server.Mend());
        Assert.False(m_App.Managers.IsOnline());
    }

    /// <summary>Their token is valid for up to an hour longer, so the server does not refuse it, but finds no player.</summary>
    [Fact]
    public void APlayerWhoseDataIsDeletedWhileTheyPlayIsRegisteredAgainAtOnce()
    {
        Save(level: 30);
        Restart();
        LogIn();
        var id = GameUtils.GetUserId();
        m_Server.Delete(id);
        // Otherwise, they have to accept the licence again.
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        // The change is made after the deletion, so it can only reach the server with the new
        // registration.
        var start = m_App.Host.World.Clock.RealTime;
        GameUtils.GameLogic.SetMenusTutorialFlag(20, true);
        GameUtils.GameLogic.Save();
        PlayerData? there = null;
        m_App.WaitFor(() =>
        {
            // Until there is a new id, the server has no document to look at. Change blocks, so
            // the document is set when it returns.
            if (!m_App.Managers.m_CloudManager.m_CloudHandler.IsUserLogged() || GameUtils.GetUserId() == id) return false;
            m_Server.Change(GameUtils.GetUserId(), game => there = game);
            return there!.m_Level == 30;
        }, m_Errors);
        Assert.InRange(m_App.Host.World.Clock.RealTime - start, 0, 5);
        Assert.Equal(GameUtils.PlayerData.m_MenusTutorialFlags, there!.m_MenusTutorialFlags);
    }

    private void Arrange(Meeting meeting)
    {
        switch (meeting)
        {
            case Meeting.NEW_PLAYER:
                Forget("*");
                break;

            case Meeting.PLAYED_WITHOUT_SERVER:
                Forget("*");
                Save(level: 7);
                break;

            case Meeting.PLAYED_WITHOUT_ACCOUNT_ON_A_KNOWN_DEVICE:
                Forget("*.dat");
                Forget("account.json");
                Save(level: 7);
                break;

            case Meeting.FORGOTTEN_BY_THE_SERVER:
                m_App.Preferences.Remove("deviceId");
                m_App.Preferences.Save();
                var account = JsonNode.Parse(File.ReadAllText(ServerAccount.PathIn(m_App.Managers.DataFolder)))!;
                account["refreshToken"] = "of another server";
                File.WriteAllText(ServerAccount.PathIn(m_App.Managers.DataFolder), account.ToJsonString());
                break;
        }
    }

    private void Forget(string files)
    {
        // Searches only the folder itself, not its subfolders.
        foreach (var file in Directory.GetFiles(m_App.Managers.DataFolder.Path, files)) File.Delete(file);
    }

    private void Save(int level)
    {
        // The player is created only after the game's data has loaded. Coins follow from the
        // level, so level 7 gives 700 and a mix-up of two games shows in both numbers.
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        var player = TestApp.CreatePlayer("local", level);
        player.m_RealSoftCurrency = 100 * level;
        SafeFile.Write(JsonFileUtility.GetDataPath("local"), MessageJson.ToJson(player));
    }

    private void Restart()
    {
        m_App.Restart(TimeSpan.FromSeconds(10));
        // Arrange may have deleted the accepted licence, so each start gets it anew.
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        m_App.Preferences.Save();
    }

    /// <summary>Whatever the server does, the player comes to play by trying again.</summary>
    private void LogIn()
    {
        m_App.Managers.StartRoutine(Steps());
        m_App.WaitFor(() =>
        {
            // A silent request ends only when the game cancels it, so game time passes a second
            // per frame until then.
            if (m_Server.IsSilent) m_App.Host.World.Frame(1);
            var canTryAgain = m_App.Host.Shows(LocalizedTexts.MenusTryAgain) && !m_App.Managers.m_PopupManager.m_IsInTransition;
            if (canTryAgain) m_App.Host.Tap(LocalizedTexts.MenusTryAgain);
            return GameUtils.PlayerData != null;
        }, m_Errors);

        IEnumerator Steps()
        {
            // The managers start with the first frame.
            yield return null;
            m_App.Managers.m_CloudManager.Setup();
            yield return m_App.Managers.CheckConnection();
            yield return m_App.Managers.Login();
        }
    }
}
