using Starveil.Backend.Data;

namespace Starveil.Backend.Players;

/// <summary>Creates the document of a new player, the same as the game would create without a server.</summary>
internal static class NewPlayer
{
    private const int LongestCountry = 2;

    public static PlayerData Create(string id, string? country, PlayerNotes notes)
    {
        var player = new PlayerData { id = id };
        var rules = GameContent.GetRules(player);
        var firstJewel = rules.GetFirstJewelId();
        player.ResetToDefault(firstJewel);
        // The first jewel has a value even before the player has worked on it.
        player.m_RealCollectionValue = rules.GetJewelDef(firstJewel)!.m_BaseValue;
        player.country = country is { Length: LongestCountry } && country.All(char.IsAsciiLetterUpper) ? country : "";
        player.abSelection = notes.Group = TestGroups.Draw(GameContent.Groups, Random.Shared);
        return player;
    }

    /// <summary>Returns a friend code that no player has yet.</summary>
    public static async Task<string> FindFriendCode(Work work)
    {
        while (true)
        {
            if (Ids.NewFriendCode() is var code && await work.FindByFriendCode(code) == null) return code;
        }
    }
}
