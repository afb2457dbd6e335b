using Starveil.Content;

namespace Starveil.Sheets;

/// <summary>The live events: what stands on the pictures of their popups.</summary>
internal static class EventSheets
{
    private const int Tile = 400, Columns = 4;

    public static void Paint(Paper paper)
    {
        paper.LoadPieces();
        var content = RulesContent.ReadForPlayers(ContentFiles.Folder);
        var events = CatalogueReader.Read(content, ContentFiles.Folder, [], Console.Error.WriteLine).m_AllTimeEvents;
        paper.Save("events", Columns * Tile, (events.Count + Columns - 1) / Columns * Tile, canvas =>
        {
            foreach (var (i, shown) in events.Index())
            {
                var area = SKRect.Create(i % Columns * Tile, i / Columns * Tile, Tile, Tile);
                canvas.Round(area, 0, shown.Tone.Light, shown.m_Color, shown.m_SecondaryColor);
                shown.m_BannerImage!.Draw(canvas, SKRect.Inflate(area, -20, -20));
                canvas.Text($"{shown.m_NameTID}", area.MidX, area.Top + 30, TypeScale.Label, Palette.Ivory);
            }
        });
    }
}
