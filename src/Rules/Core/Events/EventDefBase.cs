namespace Starveil.Rules;

/// <summary>What the server says about a live event, whatever its kind.</summary>
public class EventDefBase
{
    /// <summary>The competition pool that a ranking puts its players in.</summary>
    public enum POOL_TYPE
    {
        SINGLE = 0,
        TEAMS = 1,
        COOP = 2,
        UNDEFINED = 100,
    }

    /// <summary>Names the client's template: art, popups and place on the home screen.</summary>
    public string? m_TemplateId { get; set; }
    public string? m_NameTid { get; set; }
    public string? m_DescriptionTid { get; set; }
}

/// <summary>The definition of an event that finished levels advance, with the condition that turns a level into progress.</summary>
public class GameplayProgressiveEventDefBase : EventDefBase
{
    public enum CONDITION_TYPE
    {
        COMPLETE_LEVEL = 0,
        BREAK_PIECES = 1,
        CREATE_PIECES = 2,
        WEALTH = 3,
        FIRST_TRY_WIN = 4,
    }

    private const int RocketHorizontalId = 8;
    private const int RocketVerticalId = 9;

    public CONDITION_TYPE m_ConditionType { get; set; }

    /// <summary>The piece that BREAK_PIECES and CREATE_PIECES count.</summary>
    public int m_PieceId { get; set; }

    /// <summary>True when the event counts pieces, which level play then marks on the board.</summary>
    internal bool CountsPieces => m_ConditionType is CONDITION_TYPE.BREAK_PIECES or CONDITION_TYPE.CREATE_PIECES;

    /// <summary>Returns by how much a finished level advances the event.</summary>
    public virtual int GetAmountProgressed(Simulator.GameplayStats data) => m_ConditionType switch
    {
        CONDITION_TYPE.COMPLETE_LEVEL when data.m_IsWin && Enum.TryParse(data.m_Difficulty, out Level.DIFFICULTY difficulty) =>
            Global.GetBattlepassPointsGainedByDifficulty(difficulty),
        CONDITION_TYPE.BREAK_PIECES => CountPieces(data.m_BrokenPieces),
        CONDITION_TYPE.CREATE_PIECES => CountPieces(data.m_CreatedPieces),
        CONDITION_TYPE.FIRST_TRY_WIN when data.m_IsWin && data.m_StartStreak > 0 => 1,
        _ => 0,
    };

    // Players see one rocket, whichever way it flies, so an event that counts rockets counts both.
    private int CountPieces(Dictionary<int, int> counts) => m_PieceId is RocketHorizontalId or RocketVerticalId
        ? counts.GetValueOrDefault(RocketHorizontalId) + counts.GetValueOrDefault(RocketVerticalId)
        : counts.GetValueOrDefault(m_PieceId);
}
