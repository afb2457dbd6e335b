using System.Numerics;

namespace Starveil.Jewels;

/// <summary>
/// Where the bubbles of a jewel's options lie: in two columns beside it, so that all threads to their parts together are as short as can be. Such
/// threads do not cross. The last place on the right is that of the room.
/// </summary>
internal static class BubblePlaces
{
    private const float LargestStep = 214;

    /// <summary>How much room they need, from the first row to the last.</summary>
    /// <param name="available">More is not there.</param>
    public static float HeightFor(int options, float available) =>
        MathF.Min(available, CustomizationBubble.SIZE + LargestStep * (RowsFor(options) - 1));

    /// <summary>A place for each option: -1 to 1, from the middle to the right and up.</summary>
    /// <param name="lengthOf">Of the thread from a place to an option's part, in any measure.</param>
    public static Vector2[] Find(int options, float height, Func<int, Vector2, float> lengthOf)
    {
        var left = (options + 1) / 2;
        Vector2[] places = [.. Enumerable.Range(0, options).Select(i => i < left ? new Vector2(-1, Row(i)) : new Vector2(1, Row(i - left)))];
        float[][] lengths = [.. Enumerable.Range(0, options).Select(option => places.Select(place => lengthOf(option, place)).ToArray())];
        return [.. Shortest(0, 0).Places.Select(place => places[place])];

        // A bubble above the middle hangs from its place, and one below stands on it.
        float Row(int row)
        {
            var half = height / 2;
            var middle = half - CustomizationBubble.SIZE / 2 - row * (height - CustomizationBubble.SIZE) / (RowsFor(options) - 1);
            return (middle + MathF.Sign(MathF.Round(middle)) * CustomizationBubble.SIZE / 2) / half;
        }

        (float Length, int[] Places) Shortest(int option, int taken)
        {
            if (option == options) return (0, []);
            var best = (Length: float.PositiveInfinity, Places: Array.Empty<int>());
            for (var place = 0; place < options; place++)
            {
                if ((taken & 1 << place) != 0) continue;
                var rest = Shortest(option + 1, taken | 1 << place);
                var length = rest.Length + lengths[option][place];
                if (length < best.Length) best = (length, [place, .. rest.Places]);
            }
            return best;
        }
    }

    private static int RowsFor(int options) => Math.Max((options + 1) / 2, options / 2 + 1);
}
