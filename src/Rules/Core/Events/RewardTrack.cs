namespace Starveil.Rules;

/// <summary>
/// Reads reward tracks, which are lists of rewards with a number. There are three kinds of numbers: in a stackable track, the cost of each step on
/// top of the steps before; in a plain track, the total at which the step is reached; in a list of places, how many places in a row get the reward.
/// </summary>
internal static class RewardTrack
{
    /// <summary>The points that reach a step.</summary>
    public static int PointsToReach(this List<Level.Pair<PurchaseDef, int>> track, int step, bool stackable)
    {
        if (!stackable) return track[step].s;

        int total = 0;
        for (int i = 0; i <= step; i++) total += track[i].s;

        return total;
    }

    /// <summary>The points that reach the last step; 0 for an empty track.</summary>
    public static int PointsToFinish(this List<Level.Pair<PurchaseDef, int>> track, bool stackable) =>
        track.Count == 0 ? 0 : track.PointsToReach(track.Count - 1, stackable);

    /// <summary>The first step that the points don't reach (the track's length when they reach all), and the points it lacks.</summary>
    public static int FirstUnreached(this List<Level.Pair<PurchaseDef, int>> track, int points, bool stackable, out int missing)
    {
        int needed = 0;
        for (int i = 0; i < track.Count; i++)
        {
            needed = stackable ? needed + track[i].s : track[i].s;
            if (points < needed)
            {
                missing = needed - points;
                return i;
            }
        }

        missing = 0;
        return track.Count;
    }

    /// <summary>Returns the reward for a place, counted from 1; null if no reward covers it.</summary>
    public static PurchaseDef? RewardAtPosition(this List<Level.Pair<PurchaseDef, int>> track, int position)
    {
        foreach (var run in track)
        {
            position -= run.s;
            if (position < 1) return run.f;
        }

        return null;
    }
}
