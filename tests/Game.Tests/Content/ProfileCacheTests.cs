/*
 * Checks how team member profiles are gathered from the player's own data, the profiles already
 * held and the game server. The constructor makes the player "me", and a delayed answer shows that
 * the callback waits for the whole group.
 */
using System.Net;
using Starveil.App;
using Starveil.Content;
using Starveil.Game.Tests.Net;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Content;

public sealed class ProfileCacheTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public ProfileCacheTests()
    {
        m_App = new TestApp(m_Server);
        Data.m_GameLogicManager.SetPlayerData(new PlayerData { id = "me" }, null, OnSave: null, saveLocal: false);
    }

    private OrrinDataManager Data => m_App.Managers.m_OrrinDataManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void RequestedProfilesAreReturnedTogetherAndInOrder()
    {
        m_Server.On("GET players/ada/profile", Answer.Ok(new Profile { uId = "ada", name = "Ada" }));
        m_Server.On("GET players/gone/profile", HttpStatusCode.NotFound);
        var slow = m_Server.Delay("GET players/ada/profile");
        // The id appears twice on purpose: the first entry is kept, so "Bert" is expected below.
        Data.AddTeamMemberProfileList([new Profile { uId = "bert", name = "Bert" }, new Profile { uId = "bert", name = "Another" }]);

        var answers = new List<string?[]>();
        Data.GetTeamMembersProfiles(["ada", "gone", "bert", "me", ""],
            profiles => answers.Add([.. profiles.Select(profile => profile?.name ?? profile?.uId)]));
        m_App.Host.RunFrames(10);
        Assert.Empty(answers);

        slow.SetResult();
        m_App.WaitFor(() => answers.Count > 0, m_Errors);
        Assert.Equal([["Ada", null, "Bert", GameUtils.GetProfile().name ?? "me", null]], answers);
        // Only "ada" and "gone" reached the server; "bert" was held, "me" is the player, and the
        // empty id yields null without a request.
        Assert.Equal(2, m_Server.Requests.Count);

        Data.GetTeamMembersProfiles(["ada"], profiles => answers.Add([profiles[0]!.name]));
        Data.GetTeamMembersProfiles([], profiles => answers.Add([]));
        // No frame has run since the two calls, so a held profile and an empty list are both
        // answered at once.
        Assert.Equal(3, answers.Count);
        Data.ClearTeamMemberProfiles();
        Assert.Null(Data.GetLoadedTeamMemberProfiles());
    }
}
