using System.Numerics;

namespace Starveil.Jewels;

/// <summary>
/// Places the bubbles of a jewel's options in two columns beside it, so that the threads to their parts are as short as possible in total. Such
/// threads never cross. The last place on the right belongs to the room.
/// </summary>
internal static class BubblePlaces
{
    private const float LargestStep = 214;

    /// <summary>The height that the columns need.</summary>
    /// <param name="available">The most that there is room for.</param>
    public static float HeightFor(int options, float available) =>
        MathF.Min(available, CustomizationBubble.SIZE + LargestStep * (RowsFor(options) - 1));

    /// <summary>Returns a place for each option: -1 to 1, from the middle to the right and up.</summary>
    /// <param name="lengthOf">Returns the length of the thread from a place to an option's part, in any unit.</param>
    public static Vector2[] Find(int options, float height, Func<int, Vector2, float> lengthOf)
    {
        var left = (options + 1) / 2;
        Vector2[] places = [.. Enumerable.Range(0, options).Select(i => i < left ? new Vector2(-1, Row(i)) : new Vector2(1, Row(i - left)))];
        float[][] lengths = [.. Enumerable.Range(0, options).Select(option => places.Select(place => lengthOf(option, place)).ToArray())];
        return [.. Shortest(0, 0).Places.Select(place => places[place])];

        // The place of a bubble is that of its outer edge: the upper one above the middle, the lower one below it.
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
