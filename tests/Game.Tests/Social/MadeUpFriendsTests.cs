/*
 * Checks how the game pads a friend list. Two built-in friends appear until their flags are reset,
 * and sample players fill a short list up to five entries. Both helpers add to the list they are
 * given, so each check starts from a list of its own.
 */
namespace Starveil.Game.Tests.Social;

public sealed class MadeUpFriendsTests : IDisposable
{
    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void OndineAndCorvinAreFriendsUntilThePlayerRemovesThem()
    {
        Assert.Equal(["Ondine", "Corvin"], GetFriends());
        GameUtils.ResetBuiltInFriendFlag(isMascot: true);
        Assert.Equal(["Corvin"], GetFriends());
        // By now only the mascot's flag is reset, so friend_0 no longer counts while friend_1
        // still does.
        Assert.Equal((false, true, false),
            (GameUtils.IsBuiltInFriend("friend_0"), GameUtils.IsBuiltInFriend("friend_1"), GameUtils.IsBuiltInFriend("friend_2")));
        GameUtils.ResetBuiltInFriendFlag(isMascot: false);
        Assert.Empty(GetFriends());

        static IEnumerable<string?> GetFriends()
        {
            List<Profile> friends = [];
            GameUtils.AddBuiltInFriends(friends);
            return friends.Select(friend => friend.name);
        }
    }

    [Theory]
    [InlineData(0, 5)]
    [InlineData(3, 5)]
    [InlineData(5, 5)]
    [InlineData(7, 7)]
    public void AShortFriendListIsFilledWithDifferentSamplePlayers(int friends, int shown)
    {
        // Three friends get ids 0 to 2 and two samples; seven friends get none. Counting distinct
        // ids also catches a sample that is added twice.
        List<Profile> list = [.. Enumerable.Range(0, friends).Select(number => new Profile { uId = $"{number}" })];
        GameUtils.AddSampleFriends(list);
        Assert.Equal(shown, list.Select(friend => friend.uId).Distinct().Count());
        Assert.Equal(shown - friends, list.Count(friend => GameUtils.IsSampleFriendId(friend.uId)));
    }
}
