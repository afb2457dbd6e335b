using Starveil.Backend.Data;

namespace Starveil.Backend.Players;

/// <summary>The document of somebody who begins, as the game makes it without a server.</summary>
internal static class NewPlayer
{
    private const int LongestCountry = 2;

    public static PlayerData Create(string id, string? country, PlayerNotes notes)
    {
        var player = new PlayerData { id = id };
        var rules = GameContent.GetRules(player);
        var firstJewel = rules.GetFirstJewelId();
        player.ResetToDefault(firstJewel);
        // The first jewel is worth something before anything is made of it.
        player.m_RealCollectionValue = rules.GetJewelDef(firstJewel)!.m_BaseValue;
        player.country = country is { Length: LongestCountry } && country.All(char.IsAsciiLetterUpper) ? country : "";
        player.abSelection = notes.Group = TestGroups.Draw(GameContent.Groups, Random.Shared);
        return player;
    }

    /// <summary>One that nobody has.</summary>
    public static async Task<string> FindFriendCode(Work work)
    {
        while (true)
        {
            if (Ids.NewFriendCode() is var code && await work.FindByFriendCode(code) == null) return code;
        }
    }
}
