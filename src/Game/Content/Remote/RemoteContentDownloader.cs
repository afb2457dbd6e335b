/*
 * Fetches remote assets that are not yet stored, and turns the asset system's tasks into routines
 * that report a state and a message. Callers either pass a callback and get only the final
 * outcome, or run a routine themselves and also get progress. Both ways end in the private
 * Download routine: it lets FindMissing pick the assets with something left to download, then lets
 * a Progress object fetch them in turn. Only the routine forms check the connection first.
 */
namespace Starveil.Content;

/// <summary>
/// RemoteContentDownloader does not report UNDEFINED, and it passes DOWNLOADING only to callers of
/// the routine forms. SUCCESS also covers the case that there was nothing to download.
/// </summary>
public enum ContentDownloadState { UNDEFINED = 0, SUCCESS = 1, FAILED = 2, DOWNLOADING = 3 }

/// <summary>
/// Downloads content before it is needed: single assets, or all that have a label. Every outcome is reported to the caller, but not logged.
/// </summary>
public static class RemoteContentDownloader
{
    private const float SecondsBetweenReports = 1;

    private static AssetSystem Assets => GameUtils.DataManager.m_Assets;

    /// <summary>Makes all sources update their lists of assets.</summary>
    public static IEnumerator InitializeAndUpdateCatalogs()
    {
        yield return Assets.UpdateCatalogues();
    }

    /// <summary>
    /// FindLabelled is called at once here, whereas DownloadLabelRoutine calls it only after the
    /// connection check.
    /// </summary>
    public static void DownloadLabel(string label, Action<ContentDownloadState, string?> onComplete) => Start(Assets.FindLabelled(label), onComplete);

    public static void DownloadReference(AssetReference reference, Action<ContentDownloadState, string?> onCompleted) =>
        Start(Task.FromResult<IReadOnlyList<AssetReference>>([reference]), onCompleted);

    /// <param name="timeUpdate">Receives the progress once a second, from 0 to 1.</param>
    public static IEnumerator DownloadLabelRoutine(string label, Action<float> timeUpdate, Action<ContentDownloadState, string?> statusUpdate) =>
        IfOnline(() => Download(Assets.FindLabelled(label), timeUpdate, statusUpdate), statusUpdate);

    /// <param name="timeUpdate">Receives the progress once a second, from 0 to 1.</param>
    public static IEnumerator DownloadReferenceRoutine(AssetReference reference,
        Action<float> timeUpdate, Action<ContentDownloadState, string?> statusUpdate) =>
        IfOnline(() => Download(Task.FromResult<IReadOnlyList<AssetReference>>([reference]), timeUpdate, statusUpdate), statusUpdate);

    /// <summary>
    /// Runs Download without progress. Since DOWNLOADING is filtered out, onComplete is called
    /// once, with SUCCESS or FAILED.
    /// </summary>
    private static void Start(Task<IReadOnlyList<AssetReference>> wanted, Action<ContentDownloadState, string?> onComplete) =>
        PersistentManagers.Instance.StartRoutine(Download(wanted, timeUpdate: null, (state, message) =>
        {
            if (state != ContentDownloadState.DOWNLOADING) onComplete(state, message);
        }));

    /// <summary>
    /// Takes a function instead of a finished routine, so that the search for assets does not begin
    /// before the check has succeeded. Offline, the result is FAILED even if the assets are already
    /// stored.
    /// </summary>
    private static IEnumerator IfOnline(Func<IEnumerator> download, Action<ContentDownloadState, string?> statusUpdate)
    {
        var isOnline = false;
        yield return PersistentManagers.m_SVRequestsManager.CheckInternetByDns(answer => isOnline = answer);
        if (isOnline) yield return download();
        else statusUpdate(ContentDownloadState.FAILED, "Offline user");
    }

    private static IEnumerator Download(Task<IReadOnlyList<AssetReference>> wanted,
        Action<float>? timeUpdate, Action<ContentDownloadState, string?> statusUpdate)
    {
        var missing = FindMissing(wanted);
        yield return missing;
        // The message comes from the inner exception, because a task wraps its error in an
        // AggregateException. It is null if the task was cancelled.
        if (!missing.IsCompletedSuccessfully)
        {
            statusUpdate(ContentDownloadState.FAILED, missing.Exception?.InnerException?.Message);
            yield break;
        }
        if (missing.Result.Count == 0)
        {
            statusUpdate(ContentDownloadState.SUCCESS, "");
            yield break;
        }

        statusUpdate(ContentDownloadState.DOWNLOADING, "");
        var progress = new Progress(missing.Result);
        var download = progress.Download();
        // Without timeUpdate, this waits for the whole download. The loop below then finds it
        // completed and never gets to the null callback.
        if (timeUpdate == null) yield return download;
        // The loop ends as soon as the download does, so the last reported fraction can be below
        // 1. Callers should rely on the final state instead.
        for (var pause = Wait.Seconds(SecondsBetweenReports); !download.IsCompleted;)
        {
            timeUpdate!(progress.Fraction);
            yield return pause;
        }
        if (download.IsCompletedSuccessfully) statusUpdate(ContentDownloadState.SUCCESS, "");
        else statusUpdate(ContentDownloadState.FAILED, download.Exception?.InnerException?.Message);
    }

    private static async Task<List<(AssetReference Asset, long Size)>> FindMissing(Task<IReadOnlyList<AssetReference>> wanted)
    {
        var missing = new List<(AssetReference, long)>();
        // A size of 0 means that nothing has to be downloaded, as for a file that ContentHost
        // already has. Such assets are dropped, so the sizes in the list are above 0.
        foreach (var asset in await wanted)
            if (await Assets.GetDownloadSize(asset) is > 0 and var size) missing.Add((asset, size));
        return missing;
    }

    /// <summary>Downloads one asset after the other.</summary>
    private sealed class Progress(IReadOnlyList<(AssetReference Asset, long Size)> assets) : IProgress<float>
    {
        /// <summary>
        /// Above 0, because Download creates this object only for a list that is not empty.
        /// Fraction can therefore divide by it.
        /// </summary>
        private readonly double m_Whole = assets.Sum(asset => asset.Size);
        private double m_Before;
        private long m_Present;

        public float Fraction { get; private set; }

        public async Task Download()
        {
            foreach (var (asset, size) in assets)
            {
                m_Present = size;
                await Assets.Download(asset, this);
                // Added only after the asset is complete, or its bytes would count twice. If a
                // download throws, the loop ends and later assets are not tried.
                m_Before += size;
            }
        }

        /// <summary>
        /// Weighs the progress of the current asset by its size. With assets of 300 and 100 bytes,
        /// half of the second gives (300 + 0.5 * 100) / 400 = 0.875.
        /// </summary>
        void IProgress<float>.Report(float value) => Fraction = (float)((m_Before + value * m_Present) / m_Whole);
    }
}
