namespace Starveil.Social;

/// <summary>
/// Names players who have not chosen a name, such as Scroll#ABC. The name depends only on the player's id, so that it is the same on every device:
/// never change the order of the words, or how one is picked.
/// </summary>
public static class DefaultNameGenerator
{
    private static readonly string[] m_Words =
    [
        "Amulet", "Apex", "Aroma", "Aura", "Bauble", "Beacon", "Beauty", "Bijou", "Bling", "Bloom",
        "Boutique", "Cache", "Carat", "Charm", "Crown", "Cuff", "Curio", "Dazzle", "Delight", "Design",
        "Diamond", "Diadem", "Dominion", "Eclipse", "Empire", "Enigma", "Essence", "Eternity", "Facet", "Fantasy",
        "Feather", "Filigree", "Finery", "Flair", "Florin", "Fortune", "Fountain", "Gem", "Gilding", "Glamour",
        "Gleam", "Glimmer", "Gloss", "Gold", "Grandeur", "Harmony", "Halo", "Heirloom", "Ingot", "Infinity",
        "Jewel", "Jubilee", "Lattice", "Legacy", "Light", "Locket", "Lotus", "Luster", "Luxe", "Majesty",
        "Marvel", "Medallion", "Meteor", "Mirage", "Monarch", "Nacre", "Nugget", "Obelisk", "Oasis", "Opal",
        "Ornament", "Ovation", "Palace", "Panache", "Pendant", "Plume", "Precinct", "Prism", "Prize", "Promenade",
        "Quest", "Radiance", "Refinery", "Regalia", "Remnant", "Reverie", "Rose", "Scepter", "Scroll", "Secret",
        "Shard", "Silk", "Silhouette", "Sparkle", "Splendor", "Tiara", "Token", "Treasure", "Trinket", "Trophy",
        "Vault", "Velvet", "Vibrance", "Virtue", "Wonder",
    ];

    public static string Generate(string? userId)
    {
        if (string.IsNullOrEmpty(userId)) return "Player";
        // With a fixed seed, Random returns the same numbers everywhere.
        var word = m_Words[new Random(Hash(userId)).Next(m_Words.Length)];
        return $"{word}#{userId[..Math.Min(4, userId.Length)].ToUpperInvariant()}";
    }

    /// <summary>Returns a hash that never changes. That of the runtime is different in every run.</summary>
    private static int Hash(string text)
    {
        unchecked
        {
            var hashes = (Even: 5381, Odd: 5381);
            for (var i = 0; i < text.Length && text[i] != 0; i++)
            {
                if (i % 2 == 0) hashes.Even = (hashes.Even * 33) ^ text[i];
                else hashes.Odd = (hashes.Odd * 33) ^ text[i];
            }
            return hashes.Even + hashes.Odd * 1566083941;
        }
    }
}
