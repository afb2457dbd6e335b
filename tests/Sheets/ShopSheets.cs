using Starveil.App;

namespace Starveil.Sheets;

/// <summary>The shop and the popups that sell something, in all their states.</summary>
internal sealed class ShopSheets : IDisposable
{
    private readonly MenuPictures m_Pictures;

    private ShopSheets(Paper paper) => m_Pictures = new MenuPictures(paper, player =>
        (player.m_Level, player.m_RealSoftCurrency, player.m_RealHardCurrency, player.m_RealCustomizationCurrency, player.m_RealAITickets) = (30, 4350, 18, 320, 2));

    public static void Paint(Paper paper)
    {
        using var sheets = new ShopSheets(paper);
        sheets.PaintGold();
    }

    public void Dispose() => m_Pictures.Dispose();

    private void PaintGold()
    {
        var canvas = m_Pictures.Host.Root.Add(new Canvas { Name = "Gold", Order = 2000, Children = [new Artwork(ground => ground.Quiet())] });
        var grid = canvas.Add(new Grid { Columns = 2, Margin = 40 });
        var pictures = GameUtils.DataManager.GetGenericAssets()!.m_Gold.Select(hoard =>
        {
            var picture = grid.Add(new PictureElement { Height = 440, Width = 440 });
            Content.PictureAssets.ShowIn(hoard.m_Image, picture);
            return picture;
        }).ToList();
        m_Pictures.WaitFor(() => pictures.TrueForAll(picture => picture.Picture != null));
        m_Pictures.Take();
        canvas.Destroy();
        m_Pictures.Save("shop-gold");
    }
}
