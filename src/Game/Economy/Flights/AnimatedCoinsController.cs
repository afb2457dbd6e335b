using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Economy;

/// <summary>
/// Flies what the player receives to the counter that shows it, one icon after another: across the screen, or across the board for coins that were
/// won there.
/// </summary>
public sealed partial class AnimatedCoinsController : Component
{
    /// <summary>Seconds between two coins that fly across the board.</summary>
    private const float GameplaySpawnRate = 0.1f;

    private const float GameplayOriginRadius = 0.1f;
    private const int CoinsInAdvance = 20, CoinsKept = 30;

    private Pool<Body> m_GameplayCoinPool = null!;

    /// <summary>Flies coins that were won on the board, and ends when the last one has arrived.</summary>
    /// <param name="from">In the world of the board, like the target.</param>
    /// <param name="divisor">How much one coin stands for.</param>
    /// <param name="onReached">Called for every coin that arrives, with the part of the amount that it stands for.</param>
    public IEnumerator WinGameplayCoins(int amount, Vector3 from, Vector3 to, int divisor, Action<int> onReached)
    {
        var icons = Math.Max(1, amount / Math.Max(divisor, 1));
        return OneAfterAnother(icons, GameplaySpawnRate, i =>
        {
            var coin = m_GameplayCoinPool.Get();
            coin.WorldPosition = from + new Vector3(SomewhereWithin(GameplayOriginRadius), 0);
            return PieceTweens.GoToObjectiveTween(coin, to, from.Y / 10, directAnim: true, pieceCounter: 0).OnFinished(() =>
            {
                m_GameplayCoinPool.Release(coin);
                onReached(ShareOf(amount, icons, i));
            });
        });
    }

    protected override void OnStart()
    {
        if (Owner is not Body) return;
        m_GameplayCoinPool = new Pool<Body>(CreateGameplayCoin, coin => coin.Active = true, coin => coin.Active = false,
            coin => coin.Destroy(), CoinsKept);
        PoolManager.InitializePool(m_GameplayCoinPool, CoinsInAdvance);
    }

    /// <summary>Returns the part of an amount that one icon stands for. The last icon gets the remainder.</summary>
    private static int ShareOf(int amount, int icons, int index) => index < icons - 1 ? amount / icons : amount - amount / icons * (icons - 1);

    /// <summary>Launches the icons one after another, and returns when the last one has arrived.</summary>
    private static IEnumerator OneAfterAnother(int icons, float seconds, Func<int, Tween> fly)
    {
        Tween? last = null;
        var wait = Wait.Seconds(seconds);
        for (var i = 0; i < icons; i++)
        {
            if (i > 0) yield return wait;
            last = fly(i);
            last.Play();
        }
        if (last != null) yield return last;
    }

    private Vector2 SomewhereWithin(float radius)
    {
        var (y, x) = MathF.SinCos(World.Random.NextSingle() * MathF.Tau);
        return new Vector2(x, y) * (radius * MathF.Sqrt(World.Random.NextSingle()));
    }

    private Body CreateGameplayCoin() => Owner.Add(new SpinningCoin());
}
