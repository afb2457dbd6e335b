using SkiaSharp;
using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>Gets the atlas of pieces: from the folder where an earlier start has left it, or by baking it and leaving it there.</summary>
public sealed class PieceLoader(WindowHost window, string folder) : IDisposable
{
    private Task m_Saving = Task.CompletedTask;

    public PieceAtlas? Atlas { get; private set; }

    public IEnumerator Load(Action<float> progress)
    {
        var store = new AtlasStore(folder);
        var loading = Task.Run(store.Load);
        yield return loading;
        var picture = loading.IsCompletedSuccessfully ? loading.Result : null;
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
            m_Saving = Task.Run(() => Save(store, baked));
        }
        Atlas = new PieceAtlas(picture);
    }

    /// <summary>Waits until a baked picture is safe in the folder.</summary>
    public void Dispose() => m_Saving.Wait();

    private void Save(AtlasStore store, SKImage picture)
    {
        try
        {
            store.Save(picture);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            window.World.Faults.Report($"The pictures of the pieces cannot be kept in {folder}, so the next start has to make them again", cause);
        }
    }
}
