using SkiaSharp;
using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>
/// Loads <see cref="PieceAtlas.Current"/>. If the atlas that comes with the game is outdated, the first start bakes another one and keeps it in a
/// folder.
/// </summary>
public sealed class PieceLoader : IDisposable
{
    private readonly string m_Folder;
    private readonly Task<SKImage?> m_Saved;
    private Task m_Saving = Task.CompletedTask;

    /// <summary>Starts reading the folder in the background.</summary>
    public PieceLoader(string folder)
    {
        m_Folder = folder;
        m_Saved = Task.Run(() => AtlasStore.Shipped.Load() ?? new AtlasStore(folder).Load());
    }

    public IEnumerator Load(WindowHost window, Action<float> progress)
    {
        yield return m_Saved;
        var picture = m_Saved.Result;
        if (picture == null)
        {
            var baker = new PieceBaker(window.Stage, new JewelRenderer(window.Stage));
            for (var steps = baker.Bake(); steps.MoveNext();)
            {
                progress(baker.Progress);
                yield return null;
            }
            picture = baker.Picture!;
            var baked = picture;
            m_Saving = Task.Run(() => Save(baked, window.World.Faults));
        }
        PieceAtlas.Current = new PieceAtlas(picture);
    }

    /// <summary>Waits until a baked picture is safe in the folder.</summary>
    public void Dispose() => m_Saving.Wait();

    private void Save(SKImage picture, FaultLog faults)
    {
        try
        {
            new AtlasStore(m_Folder).Save(picture);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            faults.Report($"The pictures of the pieces could not be cached in {m_Folder}", cause);
        }
    }
}
