namespace Starveil.Content;

/// <summary>Pictures that come when they are needed.</summary>
public static class PictureAssets
{
    /// <summary>Shows the picture once it is there. Until then the element keeps what it shows.</summary>
    public static void ShowIn(this CaskelData<IPicture> source, PictureElement image)
    {
        var show = image.ShowMeanwhile(image.Picture);
        source.Load(picture =>
        {
            if (picture != null) show(picture);
        });
    }
}
