using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Economy;

/// <summary>Flies what the player receives from where it was earned to the counter that shows it.</summary>
public sealed partial class AnimatedCoinsController : Component
{
    /// <summary>Seconds between two coins.</summary>
    private const float SpawnRate = 0.1f;

    private const float OriginRadius = 0.1f;
    private const int CoinsInAdvance = 20, CoinsKept = 30;

    private Pool<Body> m_CoinPool = null!;

    /// <summary>Flies coins that were won on the board, and ends when the last one has arrived.</summary>
    /// <param name="from">In the world of the board, like the target.</param>
    /// <param name="divisor">How much one coin stands for.</param>
    /// <param name="onReached">Gets what a coin stands for when it arrives; together that is the amount.</param>
    public IEnumerator WinGameplayCoins(int amount, Vector3 from, Vector3 to, int divisor, Action<int> onReached)
    {
        var icons = Math.Max(1, amount / Math.Max(divisor, 1));
        Tween? last = null;
        for (var i = 0; i < icons; i++)
        {
            var value = i < icons - 1 ? amount / icons : amount - amount / icons * (icons - 1);
            var coin = m_CoinPool.Get();
            var (y, x) = MathF.SinCos(World.Random.NextSingle() * MathF.Tau);
            coin.WorldPosition = from + new Vector3(x, y, 0) * (OriginRadius * MathF.Sqrt(World.Random.NextSingle()));
            last = PieceTweens.GoToObjectiveTween(coin, to, from.Y / 10, directAnim: true, pieceCounter: 0).OnFinished(() =>
            {
                m_CoinPool.Release(coin);
                onReached(value);
            });
            last.Play();
            if (i < icons - 1) yield return Wait.Seconds(SpawnRate);
        }
        yield return last;
    }

    protected override void OnStart()
    {
        m_CoinPool = new Pool<Body>(CreateCoin, coin => coin.Active = true, coin => coin.Active = false, coin => coin.Destroy(), CoinsKept);
        PoolManager.InitializePool(m_CoinPool, CoinsInAdvance);
    }

    private Body CreateCoin() => Owner.Add(new SpinningCoin());
}
