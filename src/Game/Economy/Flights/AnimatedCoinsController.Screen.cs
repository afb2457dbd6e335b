using System.Numerics;

namespace Starveil.Economy;

/// <summary>Flights over the screen.</summary>
public sealed partial class AnimatedCoinsController
{
    private const float SecondsToAppear = 0.25f, SecondsToVanish = 0.15f, SizeAtStart = 110;

    private Pool<AnimatedCoin> CoinPool => field ??= new Pool<AnimatedCoin>(
        () => Owner.Add(new AnimatedCoin()), coin => coin.Active = true, coin => coin.Active = false, coin => coin.Destroy(), CoinsKept);

    /// <summary>Shows how much is coming, with a sound, and flies it to a counter. Returns when the last icon has arrived.</summary>
    /// <param name="spawnAmount">How many icons fly.</param>
    /// <param name="from">The start in canvas coordinates; by default the position of the spawner.</param>
    public IEnumerator SpawnCurrencyToVisor(int realAmount, int spawnAmount, CurrencySpawner spawner, CurrencyReceiver receiver, Vector2? from = null)
    {
        spawner.StartSpawning(realAmount, from ?? spawner.CanvasPosition);
        yield return SpawnCurrency(realAmount, spawnAmount, spawner, receiver, from);
    }

    /// <summary>Flies an amount to a counter without showing how much it is. Returns when the last icon has arrived.</summary>
    public IEnumerator SpawnCurrency(int realAmount, int spawnAmount, CurrencySpawner spawner, CurrencyReceiver receiver, Vector2? from = null)
    {
        // If the flight is stopped, the icons that are still in the air have to be removed.
        var flying = new HashSet<AnimatedCoin>();
        try
        {
            yield return OneAfterAnother(spawnAmount, spawner.m_SpawnRate, Fly);
        }
        finally
        {
            foreach (var coin in flying.Where(coin => !coin.IsDestroyed))
            {
                coin.KillTweens();
                CoinPool.Release(coin);
            }
        }

        Tween Fly(int index)
        {
            var share = ShareOf(realAmount, spawnAmount, index);
            spawner.m_OnCurrencySpawnedAction?.Invoke(share);
            var coin = CoinPool.Get();
            flying.Add(coin);
            coin.PrepareForReuse(spawner.m_CurrencyType, SizeAtStart);
            var start = (from ?? spawner.CanvasPosition) + SomewhereWithin(spawner.m_OriginRadius);
            coin.CanvasPosition = start;

            var path = spawner.m_PathProperties;
            var (goal, scale) = (receiver.CanvasPosition, receiver.Size.Y / SizeAtStart);
            var flight = new Sequence(coin);
            if (spawner.m_UseIntroAnimation) flight.Append(coin.ScaleTo(1, SecondsToAppear).From(Vector2.Zero).With(Ease.OUT_BACK));
            return flight
                .Insert(spawner.m_IdleTime, GetTweenFromPathProperties(coin, path, new Vector3(start, 0), new Vector3(goal, 0),
                    place => coin.CanvasPosition = new Vector2(place.X, place.Y)))
                .Join(coin.ScaleTo(scale, path.m_Duration))
                .AppendCall(Arrive);

            void Arrive()
            {
                flying.Remove(coin);
                coin.FadeTo(0, SecondsToVanish).OnFinished(() => CoinPool.Release(coin)).Play();
                var reached = index == spawnAmount - 1 ? receiver.m_OnLastCurrencyReachedAction : receiver.m_OnCurrencyReachedAction;
                reached?.Invoke(share);
            }
        }
    }
}
