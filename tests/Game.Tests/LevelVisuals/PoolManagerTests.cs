/*
 * Checks the pool that lends visuals to pieces and takes them back. The constructor waits for the
 * data, makes a gift, adds the pool to the gameplay object if it isn't active, and then loads the
 * level pack and the pieces, including id 12 of the gift. The tests take visuals with GetPiece,
 * return them with ReleasePiece and watch the idle ones. The order matters, because the counts are
 * only meaningful after loading has ended.
 */
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class PoolManagerTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly Piece m_Gift;

    public PoolManagerTests()
    {
        var content = m_App.Managers.m_OrrinDataManager;
        m_App.WaitFor(content.IsDataCollectionLoaded);
        m_Gift = new ElementBoard(m_App.Host, Element.GIFT_BOX).Piece;
        if (!Pool.IsActive) GameplayManagers.Instance.Owner.AddComponent(Pool);
        // The second routine starts only after the first is done.
        foreach (var steps in (IEnumerator[])[content.LoadLevelPack(0), content.LoadAllPiecesAsync([0, 1, 6, 12])])
        {
            var loading = content.StartRoutine(steps);
            m_App.WaitFor(() => loading.IsDone);
        }
    }

    private static PoolManager Pool => GameplayManagers.Instance.m_GameManager.m_SimulatorManager.m_PoolManager;

    /// <summary>
    /// Visuals that are not in use are children of the pool's transform, so their number is that of
    /// the free ones.
    /// </summary>
    private int Idle => Pool.m_PoolTransform.Children.Count;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void VisualsAreMadeInAdvanceAndUsedAgain()
    {
        var made = Idle;
        Assert.True(made > 20);

        var visual = Pool.GetPiece(m_Gift)!;
        Assert.Equal((made - 1, m_Gift, true), (Idle, visual.GetLogicPiece(), visual.IsActive));
        Pool.ReleasePiece(visual, "test");
        // A release undoes all three effects of GetPiece: the visual is idle again, bound to no
        // piece and inactive.
        Assert.Equal((made, null, false), (Idle, visual.GetLogicPiece(), visual.IsActive));
        Assert.Empty(Pool.m_RemainingToRelease[m_Gift.m_ExternalID]);
        Assert.Same(visual, Pool.GetPiece(m_Gift));

        // For a level without gifts, their visuals are destroyed. The next level with gifts creates new ones.
        Pool.ReleasePiece(visual, "test");
        Pool.InitializePools([0, 1, 6]);
        Assert.True(Idle < made && visual.IsDestroyed);
    }

    [Fact]
    public void AnInvalidReleaseIsLoggedAndChangesNothing()
    {
        using var log = new ErrorLog();
        var (first, second) = (Pool.GetPiece(m_Gift)!, Pool.GetPiece(m_Gift)!);
        Assert.NotSame(first, second);

        Pool.ReleasePiece(first, "one");
        // The first release has already taken the piece from this visual, so the log can name only
        // the new source.
        Pool.ReleasePiece(first, "two");
        // This visual still has its piece, but the release of the same piece from "one" is already
        // noted, so the message names both sources.
        Pool.ReleasePiece(second, "three");
        Pool.ReleasePiece(null, "four");

        Assert.Equal(1, log.Count("Trying to release a piece with no logic piece! Source: two"));
        Assert.Equal(1, log.Count("Piece already released from one and now from three!Id: 12"));
        Assert.Equal(1, log.Count("Trying to release a piece that no longer exists! Source: four"));
        // If a refused release had put a visual into the pool twice, both calls could return the
        // same one.
        Assert.NotSame(Pool.GetPiece(m_Gift), Pool.GetPiece(m_Gift));
    }
}
