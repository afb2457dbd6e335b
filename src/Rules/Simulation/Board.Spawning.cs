namespace Starveil.Simulation;

/// <content>New pieces at the tops of the columns: which kind drops, by the level's rates and caps, and in which colour.</content>
public sealed partial class Board
{
    private const int RateScale = 100;
    private const int EndGameStandardRate = 20;

    /// <summary>
    /// Ten seconds. Fewer than one in ten thousand moves keeps the board busy for longer. After that, new gems no longer create matches if possible,
    /// because otherwise a cascade might never end.
    /// </summary>
    private const int LongestLuck = 600;

    private static readonly Dictionary<int, int> Uncapped = [];

    /// <summary>Chooses and places the new piece of a refilled cell; it starts above the column and falls to the cell.</summary>
    internal Piece CreateNewPieceAt(int x, int y, byte layer)
    {
        var template = ChooseTemplate(x, y, layer);
        var piece = GetPieceCopyWrapper(template, x, GetBoardMaxY(x), x, y, layer, true);
        if (piece.m_GoalReference is { } goal)
        {
            if (!m_CurrentGoalInScreen.TryGetValue(piece.m_ExternalID, out var onScreen))
            {
                m_CurrentGoalInScreen[piece.m_ExternalID] = onScreen = [];
            }
            onScreen[piece.m_SimulationID] = piece;
            goal.m_SeenGoals++;
        }
        if (piece is Block block) AddBlockEvents(block);
        m_Board[x, y, layer] = piece;
        return piece;
    }

    private Piece ChooseTemplate(int x, int y, byte layer)
    {
        var caps = m_RefillData.m_MaxGoalInScreen;
        if (m_EndGameBoostersStarted && ChooseEndGameTemplate(x, y, layer) is { } endGame) return endGame;
        if (m_RefillData.m_ColumnCustomRates[x] is { } column && GetRandomPiece(column, true, caps) is { } custom) return custom;
        if (m_Random.Next(RateScale) > m_RefillData.m_BlockVsGoalRate && GetRandomPiece(m_RefillData.m_Goal, true, caps) is { } goal)
        {
            return goal;
        }
        if (m_Random.Next(RateScale) < m_RefillData.m_StandardVsBlockerRate && ChooseStandardTemplate(x, y, layer) is { } standard)
        {
            return standard;
        }
        // A level may offer no blocker at this moment; the cell still needs a piece.
        return GetRandomPiece(m_RefillData.m_Block, true, Uncapped) ?? GetRandomPiece(m_RefillData.m_Standard, false, caps)
            ?? throw new InvalidOperationException($"The drop tables of the level offer no piece for column {x}.");
    }

    private Piece? ChooseStandardTemplate(int x, int y, byte layer)
    {
        RefreshNewPieceMat(layer);
        var difficulty = m_CurrentTick - m_AnswerStart > LongestLuck ? Match3Generator.MaxDifficulty : m_DifficultySetup.m_CurrentDifficulty;
        var number = Match3Generator.GetFirstFallingBlockColorForColumn(m_AuxPieceSpawnMat, difficulty,
            m_ColorNumbers.Count(static number => number > 0), x, y, m_Random);
        return FindByColor(m_RefillData.m_Standard.m_Pieces, m_ColorNumbers, number)
            ?? GetRandomPiece(m_RefillData.m_Standard, false, m_RefillData.m_MaxGoalInScreen);
    }

    /// <summary>While the last boosters fire, all <see cref="m_StandardPieces"/> are equally likely, and no new piece makes a match.</summary>
    private Piece? ChooseEndGameTemplate(int x, int y, byte layer)
    {
        RefreshNewPieceMat(layer);
        var number = Match3Generator.GetFirstFallingBlockColorForColumn(
            m_AuxPieceSpawnMat, Match3Generator.MaxDifficulty, m_StandardPieces.Count, x, y, m_Random);
        if (!m_PiecesOverriden)
        {
            m_PiecesOverriden = true;
            m_RefillData.m_Standard.m_Pieces = m_StandardPieces;
            m_RefillData.m_Standard.m_RefillRates = [.. Enumerable.Repeat(EndGameStandardRate, m_StandardPieces.Count)];
        }
        return FindByColor(m_StandardPieces, m_EndGameColorNumbers, number)
            ?? GetRandomPiece(m_RefillData.m_Standard, false, m_RefillData.m_MaxGoalInScreen);
    }

    /// <summary>Writes the colours of a layer into the matrix that the choice of colours reads.</summary>
    private void RefreshNewPieceMat(byte layer)
    {
        var colorNumbers = m_EndGameBoostersStarted ? m_EndGameColorNumbers : m_ColorNumbers;
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++) RefreshNewPieceMatAt(x, y, m_Board[x, y, layer], colorNumbers);
        }
    }

    /// <summary>
    /// One weighted draw from a pool. A goal piece is refused while enough of its kind are on the board, and leaves the pool for
    /// good once no more of them are needed.
    /// </summary>
    internal Piece? GetRandomPiece(RefillStructure structure, bool checkGoal, Dictionary<int, int> maxInScreen)
    {
        while (true)
        {
            var left = m_Random.Next(structure.m_TotalRefillRate) + 1;
            var index = 0;
            while (index < structure.m_RefillRates.Count && (left -= structure.m_RefillRates[index]) > 0) index++;
            if (index >= structure.m_RefillRates.Count || index >= structure.m_Pieces.Count) return null;
            var candidate = structure.m_Pieces[index];
            if (!checkGoal || candidate.m_GoalReference is not { } goal) return candidate;
            var onScreen = m_CurrentGoalInScreen.TryGetValue(goal.m_Target.m_ExternalID, out var pieces) ? pieces.Count : 0;
            var capped = maxInScreen.TryGetValue(candidate.m_ExternalID, out var cap);
            if (capped && onScreen >= cap) return null;
            if (!capped || goal.m_IsCounter || (!goal.IsCompleted() && onScreen < goal.m_NeededAmount - goal.m_CurrentAmount))
            {
                return candidate;
            }
            structure.m_TotalRefillRate -= structure.m_RefillRates[index];
            structure.m_RefillRates[index] = 0;
        }
    }

    private static Piece? FindByColor(List<Piece> templates, int[] colorNumbers, int number)
    {
        foreach (var template in templates)
        {
            if (colorNumbers[(int)template.GetColor()] == number) return template;
        }
        return null;
    }
}
