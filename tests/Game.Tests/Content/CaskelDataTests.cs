/*
 * Tests how CaskelData and RemoteDataHandler load, share and release assets, with the nested Lamps
 * in the place of a real asset source. Lamps is registered under the name that the Lamp reference
 * uses; it counts the calls it gets and holds its answer in task sources, so a test decides when a
 * step ends or fails. A finished task is noticed while the host runs frames, which is why most
 * tests complete a source first and then call RunFrames. ErrorLog collects the messages that the
 * tests count.
 */
using Starveil.Content;
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests.Content;

public sealed class CaskelDataTests : IDisposable
{
    private static readonly AssetReference Lamp = new("lamps", "brass");

    private readonly TestApp m_App = new();
    private readonly Lamps m_Lamps = new();
    private readonly ErrorLog m_Errors = new();

    public CaskelDataTests()
    {
        m_App.Host.RunFrames();
        Managers.m_OrrinDataManager.m_Assets.Add("lamps", m_Lamps);
    }

    private PersistentManagers Managers => m_App.Managers;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void AnAssetIsLoadedOnceForAllWhoAsk()
    {
        var (lamp, answers) = (new CaskelData<string>(Lamp), new List<string?>());
        // Replaces the download that the constructor of Lamps has completed, so that this one
        // waits for the test.
        m_Lamps.Download = new TaskCompletionSource();
        m_Lamps.Answer = new TaskCompletionSource<object>();
        for (var i = 0; i < 3; i++) lamp.Load(answers.Add);
        lamp.EnsureDownloaded(Managers, isThere => answers.Add($"{isThere}"));

        m_App.Host.RunFrames(3);
        Assert.Empty(answers);
        m_Lamps.Download.SetResult();
        m_App.Host.RunFrames(2);
        // EnsureDownloaded answers as soon as the file is there, while the three loads still wait
        // for the asset itself.
        Assert.Equal(["True"], answers);
        m_Lamps.Answer.SetResult("lit");
        m_App.Host.RunFrames(2);
        // The asset is loaded by now, so this fourth request is answered at once, without another
        // frame.
        lamp.Load(answers.Add);
        Assert.Equal(["True", "lit", "lit", "lit", "lit"], answers);

        // What is already on the device is neither looked up nor downloaded again.
        lamp.ReleaseAll();
        lamp.Load(answers.Add);
        // Sizes and downloads stay at 1; the second load comes from the request after ReleaseAll.
        Assert.Equal((1, 1, 2), (m_Lamps.Sizes, m_Lamps.Downloads, m_Lamps.Loads));
    }

    [Fact]
    public void APictureThatLoadsLateDoesNotReplaceANewerOne()
    {
        m_Lamps.Answer = new TaskCompletionSource<object>();
        var (slot, newer) = (new PictureElement(), new PiecePicture(Sprite.RUBY));
        new JewelPreview { m_SmallImage = new(Lamp) }.SetSmallImage(slot);
        // The slot gets another picture while the small image is still loading, so the late TOPAZ
        // must be dropped.
        slot.Picture = newer;
        m_Lamps.Answer.SetResult(new PiecePicture(Sprite.TOPAZ));
        m_App.Host.RunFrames(2);
        Assert.Same(newer, slot.Picture);
    }

    [Theory]
    [InlineData("size", "AssetReference failed to get size. lamps/brass: no oil")]
    [InlineData("download", "AssetReference failed to download. lamps/brass: no oil")]
    [InlineData("load", "AssetReference failed to load. lamps/brass: no oil")]
    [InlineData("kind", "AssetReference failed to load. lamps/brass: The asset is a Int32, not a String.")]
    public void AFailedLoadNotifiesAllCallersAndIsRetriedOnlyOnRequest(string what, string message)
    {
        var (lamp, answers) = (new CaskelData<string>(Lamp), new List<string?>());
        m_Lamps.Fails = what;
        // Kept pending until both callers have asked, because the failing step waits for it before
        // it throws. Both requests thus share one failure.
        m_Lamps.Answer = new TaskCompletionSource<object>();
        lamp.Load(answers.Add);
        lamp.Load(answers.Add);
        m_Lamps.Answer.SetResult(7);
        // Many more frames than the failure needs, so that a retry nobody asked for would show as
        // a second message.
        m_App.Host.RunFrames(60);

        Assert.Equal([null, null], answers);
        Assert.Equal(1, m_Errors.Count(message));
        Assert.NotNull(lamp.Error);

        m_Lamps.Fails = "";
        // An answer that is ready beforehand lets the load finish inside the call, so no frames
        // are run here.
        m_Lamps.Answer = Lamps.Ready("lit");
        lamp.Load(answers.Add);
        Assert.Equal([null, null, "lit"], answers);
        Assert.Null(lamp.Error);
    }

    [Fact]
    public void AnAssetStaysLoadedUntilItsLastInstanceIsReleased()
    {
        var lamp = new CaskelData<SceneObject>(Lamp);
        var parent = m_App.Host.Root.Add(new SceneObject());
        m_Lamps.Answer = Lamps.Ready(new Template<SceneObject>(() => new SceneObject()));
        for (var i = 0; i < 2; i++) lamp.Instantiate(Managers, _ => { }, parent);
        var (first, second) = (parent.Children[0], parent.Children[1]);

        // Without a named instance the newest one goes: the second is destroyed, while the first
        // keeps the asset loaded despite releaseAsset.
        lamp.Release(null, releaseAsset: true);
        Assert.Equal((false, true, true), (first.IsDestroyed, second.IsDestroyed, lamp.m_Loaded));
        // An object that lamp did not create is logged and otherwise ignored.
        lamp.Release(new SceneObject(), releaseAsset: false);
        Assert.Equal(1, m_Errors.Count("Cant unload a non registered reference"));
        lamp.Release(first, releaseAsset: true);
        Assert.Equal((true, false), (first.IsDestroyed, lamp.m_Loaded));

        m_Lamps.Answer = new TaskCompletionSource<object>();
        lamp.Load(_ => { });
        // A release during loading is refused with a message, and the load goes on.
        lamp.Release(null, releaseAsset: true);
        Assert.Equal(1, m_Errors.Count("Trying to unload an asset while it is loading."));
        Assert.True(lamp.m_Loading);
    }

    [Fact]
    public void AFailedInstantiationIsReportedAndNotRetried()
    {
        var (lamp, failures) = (new CaskelData<SceneObject>(Lamp), 0);
        m_Lamps.Fails = "download";
        // The failing download waits for this source too, so it must be complete; its value is
        // never handed out.
        m_Lamps.Answer = Lamps.Ready("lit");
        lamp.Instantiate(Managers, _ => Assert.Fail("There is no lamp."), failed: () => failures++);
        m_App.Host.RunFrames(60);
        // One failure and one size request after 60 frames: the attempt was not repeated.
        Assert.Equal((1, 1), (failures, m_Lamps.Sizes));
    }

    [Fact]
    public void AnIdKeepsItsFirstAssetAndUnknownIdsHaveNone()
    {
        var (lamps, answers) = (new RemoteDataHandler<string, int>(), new List<string?>());
        m_Lamps.Answer = Lamps.Ready("lit");
        lamps.Register(Lamp, 5);
        // Id 5 is taken, so this second reference is ignored. Were it used, the load below could
        // not give "lit".
        lamps.Register(new AssetReference("nobody", "brass"), 5);
        Assert.Null(lamps.GetLoaded(5));
        Managers.StartRoutine(lamps.LoadRoutine(5, answers.Add));
        // Nobody registered 6, yet the caller still gets an answer, which is null.
        Managers.StartRoutine(lamps.LoadRoutine(6, answers.Add));
        Assert.Equal(["lit", null], answers);

        lamps.ReleaseAll();
        // ReleaseAll drops the loaded asset but keeps the registration, so id 5 could be loaded
        // again.
        Assert.Equal((true, null, false), (lamps.IsRegistered(5), lamps.GetLoaded(5), lamps.IsRegistered(6)));
    }

    /// <summary>Has one lamp, which it hands out when the test says so.</summary>
    private sealed class Lamps : IAssetSource
    {
        /// <summary>
        /// Name of the step that throws: size, download or load. Any other text lets the three
        /// steps pass.
        /// </summary>
        public string Fails = "";
        public TaskCompletionSource Download = new();
        public TaskCompletionSource<object> Answer = new();
        public int Sizes, Downloads, Loads;

        public Lamps() => Download.SetResult();

        public static TaskCompletionSource<object> Ready(object answer)
        {
            var ready = new TaskCompletionSource<object>();
            ready.SetResult(answer);
            return ready;
        }

        async Task<long> IAssetSource.GetDownloadSize(string name)
        {
            Sizes++;
            await FailAt("size");
            return 12;
        }

        /// <summary>
        /// Implemented explicitly, which leaves the name Download free for the field that is
        /// awaited here.
        /// </summary>
        async Task IAssetSource.Download(string name, IProgress<float>? progress)
        {
            Downloads++;
            await FailAt("download");
            await Download.Task;
        }

        async Task<object> IAssetSource.Load(string name)
        {
            Loads++;
            await FailAt("load");
            return await Answer.Task;
        }

        private async Task FailAt(string step)
        {
            // Returns without waiting when another step is meant, so a passing step adds no delay
            // of its own.
            if (Fails != step) return;
            await Answer.Task;
            throw new IOException("no oil");
        }
    }
}
