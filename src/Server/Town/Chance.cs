using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Town;

/// <summary>
/// Random choices that only depend on what they are for. They are the same on every machine and at any time, so they don't have to be stored.
/// </summary>
internal static class Chance
{
    /// <summary>Returns a number from 0 up to, but not including, <paramref name="end"/>.</summary>
    /// <param name="about">What the number is for. The same texts always give the same number.</param>
    public static int Below(int end, params ReadOnlySpan<string> about) => (int)(Hash(about) % (uint)end);

    public static List<T> Shuffle<T>(IEnumerable<T> things, Func<T, string> name, string seed) =>
        [.. things.OrderBy(thing => Hash(seed, name(thing)))];

    private static uint Hash(params ReadOnlySpan<string> about) =>
        BinaryPrimitives.ReadUInt32BigEndian(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('/', about))));
}
