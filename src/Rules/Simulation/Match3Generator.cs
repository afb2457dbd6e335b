namespace Starveil.Simulation;

/// <summary>
/// Chooses the colour of a new piece by the difficulty. Below 1 it leans towards the board's most common colour and sometimes hands
/// the player the piece that completes a big match; above 1 it avoids colours that would match and starves the most common one.
/// The board is given as [column, row] with colours from 1 up; anything else means no colour.
/// </summary>
public static class Match3Generator
{
    public const int PRIORITY_NONE = 0;
    public const int PRIORITY_MATCH_3 = 1;
    public const int PRIORITY_MATCH_4 = 5;
    public const int PRIORITY_SQUARE = 9;
    public const int PRIORITY_SHAPE_LT = 17;
    public const int PRIORITY_MATCH_5 = 30;
    public const int MIN_PRIORITY_FOR_BOOSTER = 1;
    public const float TARGET_PROBABILITY_COMMON_AT_MIN_DIFFICULTY = 0.5f;
    public const float TARGET_PROBABILITY_COMMON_AT_MAX_DIFFICULTY = 0.05f;
    public const double MIN_WEIGHT_FOR_RANDOM_SELECTION = 1e-05;

    /// <summary>No new piece makes a match, if there is another colour.</summary>
    internal const double MaxDifficulty = 2.0;

    /// <summary>The smallest weight of the most common colour; in single precision, as the two shares above.</summary>
    private const float MinCommonWeight = 1e-05f;

    /// <returns>A colour from 1 to the colour count.</returns>
    public static int GetFirstFallingBlockColorForColumn(int[,] board, double difficulty, int colorCount, int targetColumnIndex,
        int targetRowIndex, Board.VelkRandom random)
    {
        ArgumentNullException.ThrowIfNull(board);
        ArgumentNullException.ThrowIfNull(random);
        if (colorCount < 1) throw new ArgumentOutOfRangeException(nameof(colorCount), "Must have at least one color.");
        if (targetColumnIndex < 0 || targetColumnIndex >= board.GetLength(0))
        {
            throw new ArgumentOutOfRangeException(nameof(targetColumnIndex), "Column index out of range.");
        }
        if (colorCount <= 2) return colorCount == 1 ? 1 : random.Next(1, 3);

        difficulty = Math.Clamp(difficulty, 0, MaxDifficulty);
        var common = GetMostCommonColor(board, colorCount);
        if (common < 1) common = random.Next(1, colorCount + 1);
        Span<int> priorities = stackalloc int[colorCount];
        for (var i = 0; i < colorCount; i++) priorities[i] = GetMatchPriorityIfPlaced(board, targetRowIndex, targetColumnIndex, i + 1);
        return difficulty <= 1
            ? ChooseHelpfully(priorities, common, difficulty, random)
            : ChooseSparingly(priorities, common, difficulty, random);
    }

    /// <summary>What a colour would be worth at a cell: the strongest match it would complete there.</summary>
    internal static int GetMatchPriorityIfPlaced(int[,] board, int targetRow, int targetCol, int color)
    {
        var across = CountSameColorInDirection(board, targetRow, targetCol, color, 0, -1) +
            CountSameColorInDirection(board, targetRow, targetCol, color, 0, 1) + 1;
        var along = CountSameColorInDirection(board, targetRow, targetCol, color, -1, 0) +
            CountSameColorInDirection(board, targetRow, targetCol, color, 1, 0) + 1;
        if (across > 4 || along > 4) return PRIORITY_MATCH_5;
        if (across > 2 && along > 2) return PRIORITY_SHAPE_LT;
        if (CheckForSquareMatch(board, targetRow, targetCol, color)) return PRIORITY_SQUARE;
        if (across == 4 || along == 4) return PRIORITY_MATCH_4;
        return across > 2 || along > 2 ? PRIORITY_MATCH_3 : PRIORITY_NONE;
    }

    /// <summary>The colour would complete a square of two by two cells.</summary>
    internal static bool CheckForSquareMatch(int[,] board, int targetRow, int targetCol, int color)
    {
        for (var row = -1; row <= 1; row += 2)
        {
            for (var col = -1; col <= 1; col += 2)
            {
                if (GetColorSafe(board, targetRow + row, targetCol) == color && GetColorSafe(board, targetRow, targetCol + col) == color &&
                    GetColorSafe(board, targetRow + row, targetCol + col) == color)
                {
                    return true;
                }
            }
        }
        return false;
    }

    /// <summary>The run of a colour that begins beside a cell.</summary>
    internal static int CountSameColorInDirection(int[,] board, int startRow, int startCol, int color, int rowStep, int colStep)
    {
        var count = 0;
        while (GetColorSafe(board, startRow + (count + 1) * rowStep, startCol + (count + 1) * colStep) == color) count++;
        return count;
    }

    /// <summary>The colour of a cell; 0 off the board and where there is none.</summary>
    internal static int GetColorSafe(int[,] board, int row, int col) =>
        row >= 0 && col >= 0 && col < board.GetLength(0) && row < board.GetLength(1) ? Math.Max(0, board[col, row]) : 0;

    /// <summary>The most frequent colour, the lowest on ties; 0 when the board shows none.</summary>
    internal static int GetMostCommonColor(int[,] board, int colorCount)
    {
        Span<int> counts = stackalloc int[Math.Max(0, colorCount) + 1];
        foreach (var value in board)
        {
            if (value >= 1 && value <= colorCount) counts[value]++;
        }
        var best = 0;
        for (var color = 1; color <= colorCount; color++)
        {
            if (counts[color] > counts[best]) best = color;
        }
        return best;
    }

    /// <summary>Chooses a random colour by weight. Even colours without any weight have a tiny chance.</summary>
    internal static int SelectWeightedRandomColor(ReadOnlySpan<int> colors, ReadOnlySpan<double> weights, Board.VelkRandom random)
    {
        if (colors.IsEmpty) return 1;
        if (colors.Length != weights.Length) return colors[random.Next(0, colors.Length)];
        var sum = 0.0;
        foreach (var weight in weights) sum += Math.Max(weight, MIN_WEIGHT_FOR_RANDOM_SELECTION);
        var threshold = sum * random.NextDouble();
        var running = 0.0;
        for (var i = 0; i < colors.Length; i++)
        {
            running += Math.Max(weights[i], MIN_WEIGHT_FOR_RANDOM_SELECTION);
            if (running > threshold) return colors[i];
        }
        return colors[^1];
    }

    internal static double Lerp(double a, double b, double t) => a + (b - a) * Math.Clamp(t, 0, 1);

    private static int ChooseHelpfully(ReadOnlySpan<int> priorities, int common, double difficulty, Board.VelkRandom random)
    {
        var (best, bestPriority) = (0, MIN_PRIORITY_FOR_BOOSTER);
        for (var i = 0; i < priorities.Length; i++)
        {
            if (priorities[i] > bestPriority) (best, bestPriority) = (i + 1, priorities[i]);
        }
        // The number is drawn even if no colour would complete a match.
        var luck = random.NextDouble();
        if (best > 0 && luck < 1 - difficulty) return best;
        double even = 1f / priorities.Length;
        var commonWeight = Math.Max(even, Math.Min(Lerp(TARGET_PROBABILITY_COMMON_AT_MIN_DIFFICULTY, even, difficulty), 1));
        Span<int> colors = stackalloc int[priorities.Length];
        for (var i = 0; i < colors.Length; i++) colors[i] = i + 1;
        return Draw(colors, common, commonWeight, Math.Max(0, 1 - commonWeight) / (colors.Length - 1), random);
    }

    private static int ChooseSparingly(ReadOnlySpan<int> priorities, int common, double difficulty, Board.VelkRandom random)
    {
        var allowed = difficulty < MaxDifficulty ? MIN_PRIORITY_FOR_BOOSTER : PRIORITY_NONE;
        Span<int> colors = stackalloc int[priorities.Length];
        var count = 0;
        var (least, leastPriority) = (1, int.MaxValue);
        for (var i = 0; i < priorities.Length; i++)
        {
            if (priorities[i] <= allowed) colors[count++] = i + 1;
            if (priorities[i] < leastPriority) (least, leastPriority) = (i + 1, priorities[i]);
        }
        if (count == 0) return least;
        colors = colors[..count];
        double even = 1f / count;
        var starved = Lerp(even, TARGET_PROBABILITY_COMMON_AT_MAX_DIFFICULTY, difficulty - 1);
        var commonWeight = Math.Min(even, Math.Max(starved, MinCommonWeight));
        var others = count - (colors.Contains(common) ? 1 : 0);
        return Draw(colors, common, commonWeight, others < 1 ? 0 : Math.Max(0, 1 - commonWeight) / others, random);
    }

    private static int Draw(ReadOnlySpan<int> colors, int common, double commonWeight, double otherWeight, Board.VelkRandom random)
    {
        Span<double> weights = stackalloc double[colors.Length];
        for (var i = 0; i < colors.Length; i++) weights[i] = colors[i] == common ? commonWeight : otherWeight;
        return SelectWeightedRandomColor(colors, weights, random);
    }
}
