/*
 * Checks the profiles that other players see, both when asked for by id and when listed by a
 * query.
 */
namespace Starveil.Backend.Tests.Data;

public sealed class ProfilesTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task ProfilesAreUpToDateAndBannedPlayersAreNotListed(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        await server.Change(anna.Id, change => (change.Document.m_Username, change.Likes) = ("Anna", 3));
        await server.Change(ben.Id, change => change.Document.m_Level = 7);

        // The answer keeps the order of the ids and leaves out the unknown one instead of failing.
        var asked = await server.Read(work => work.GetProfiles([ben.Id, "nobody", anna.Id]));
        Assert.Equal([(ben.Id, "", 7, 0), (anna.Id, "Anna", 1, 3)],
            asked.Select(profile => (profile.uId!, profile.name!, profile.level, profile.stats!.m_SocialPoints)));

        await server.Read(work => work.Execute("UPDATE players SET banned = 1 WHERE id = @Id", new { ben.Id }));
        // Ben's level 7 would put him first, so only the ban can keep him out.
        Assert.Equal([anna.Id], (await server.Read(work => work.ListProfiles("ORDER BY level DESC LIMIT 9"))).Select(profile => profile.uId!));
    }
}
