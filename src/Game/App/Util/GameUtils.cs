using Starveil.Content;

namespace Starveil.App;

/// <summary>
/// Short ways to what every screen needs. Pointer and keys are asked at <see cref="World.Input"/>; routines that wait for other routines
/// simply yield them.
/// </summary>
public static partial class GameUtils
{
#nullable disable annotations // Null before the start and after the end. Whoever runs in between need not ask.
    public static OrrinDataManager DataManager => PersistentManagers.Instance?.m_OrrinDataManager;
    public static GameLogicManager GameLogic => DataManager?.m_GameLogicManager;

    /// <summary>Null until a player is loaded, too.</summary>
    public static PlayerData PlayerData => GameLogic?.m_PlayerData;

    public static PlayerLocalState PlayerLocalState => GameLogic?.m_PlayerLocalState;
    public static Profile GetProfile() => GameLogic?.GetProfile();
#nullable restore annotations

    /// <summary>Blocks the player's input, or gives it back. A hard block is lifted by a hard call only.</summary>
    public static void BlockInput(bool block, bool hard = false) => throw new NotImplementedException();
}
