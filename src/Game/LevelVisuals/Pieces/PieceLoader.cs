using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>Gets the atlas of pieces: from the folder where an earlier start has left it, or by baking it there.</summary>
public sealed class PieceLoader(Stage stage, JewelRenderer jewels, string folder)
{
    public PieceAtlas? Atlas { get; private set; }

    public IEnumerator Load(Action<float> progress)
    {
        var store = new AtlasStore(folder);
        var loading = Task.Run(store.Load);
        yield return loading;
        var picture = loading.IsCompletedSuccessfully ? loading.Result : null;
        if (picture == null)
        {
            var baker = new PieceBaker(stage, jewels);
            for (var steps = baker.Bake(); steps.MoveNext();)
            {
                progress(baker.Progress);
                yield return null;
            }
            picture = baker.Picture!;
            var toSave = picture;
            _ = Task.Run(() => store.Save(toSave));
        }
        Atlas = new PieceAtlas(picture);
    }
}
