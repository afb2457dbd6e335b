using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Town;

/// <summary>Chance that is the same on every machine and at every time, so that nothing of it has to be kept.</summary>
internal static class Chance
{
    /// <summary>A number from 0 on.</summary>
    /// <param name="about">What it is drawn for.</param>
    public static int Below(int end, params ReadOnlySpan<string> about) => (int)(Hash(about) % (uint)end);

    public static List<T> Shuffle<T>(IEnumerable<T> things, Func<T, string> name, string seed) =>
        [.. things.OrderBy(thing => Hash(seed, name(thing)))];

    private static uint Hash(params ReadOnlySpan<string> about) =>
        BinaryPrimitives.ReadUInt32BigEndian(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('/', about))));
}
