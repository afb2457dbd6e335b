namespace Starveil.Content;

/// <summary>Shows pictures that are loaded on demand.</summary>
public static class PictureAssets
{
    /// <summary>Shows the picture when it has been loaded. Until then, the element keeps its present one.</summary>
    public static void ShowIn(this CaskelData<IPicture> source, PictureElement image)
    {
        var show = image.ShowMeanwhile(image.Picture);
        source.Load(picture =>
        {
            if (picture != null) show(picture);
        });
    }
}
