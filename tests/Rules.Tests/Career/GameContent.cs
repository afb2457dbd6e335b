namespace Starveil.Rules.Tests;

/// <summary>The content that the game ships with.</summary>
internal static class GameContent
{
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content");

    public static ServerDatabase Definitions { get; } = RulesContent.Read(Folder);

    /// <summary>Rules with all of the content; players get a copy.</summary>
    public static GameLogicManager Engine { get; } = new(Definitions);
}
