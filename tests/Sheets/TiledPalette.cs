/*
 * Writes the tileset TileMap.tsx and the pictures that it names into the folder of the paper.
 * Paint walks the elements of the board, then their break values, then their copies, and for each
 * tile has Draw fill a picture and adds an entry with the matching file name. The pieces are
 * loaded first, before their templates are looked up.
 */
using System.Xml.Linq;
using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>The palette for the Tiled map editor: a tile for every piece of the board and each of its break values.</summary>
internal static class TiledPalette
{
    private const int Size = 96;

    /// <summary>Tiles to which a map can give properties of its own, such as the wish of a curtain.</summary>
    private const int OwnTiles = 4;

    public static void Paint(Paper paper)
    {
        paper.LoadPieces();
        var tileset = new XElement("tileset", new XAttribute("name", "TileMap"),
            new XAttribute("tilewidth", Size), new XAttribute("tileheight", Size), new XAttribute("columns", 0));
        foreach (var (id, element) in BoardContent.ReadElements(ContentFiles.ReadText(Path.Combine("board", "elements.json"))))
        {
            // Stays null for an element without a template; Draw then writes the element's name in
            // place of a picture.
            var picture = PieceTemplates.Find(id)?.Model.GetGoalSprite();
            // A group counts without a look at its piece; anything else must be a Block that needs
            // at least one property.
            var hasProperties = element.m_IsGroup || element.GetPiece(id) is Block block && BlockProperties.GetNeeded(block).Any();
            var copies = hasProperties ? OwnTiles : 1;
            for (var value = 1; value <= element.m_MaxBreakValue; value++)
            {
                // Element 7 with value 3 and copy 2 gets tile id 700 + 20 + 2 = 722. Ids stay
                // apart while break values go no higher than 20 and copies no higher than 5.
                for (var copy = 1; copy <= copies; copy++)
                {
                    // Gives "07-3-2" for an element with copies and "07-3" for one without.
                    var name = $"{id:00}-{value}{(copies > 1 ? $"-{copy}" : "")}";
                    paper.Save(name, Size, Size, canvas =>
                        Draw(canvas, picture, element.m_Name, value, element.m_MaxBreakValue, copies > 1 ? copy : 0));
                    // Maps keep these numbers, so they must stay whatever elements are added later.
                    tileset.Add(new XElement("tile", new XAttribute("id", id * 100 + 20 * (copy - 1) + value - 1),
                        new XElement("properties", Property("BrakableValue", value), Property("PieceID", id)),
                        new XElement("image",
                            new XAttribute("width", Size), new XAttribute("height", Size), new XAttribute("source", $"{name}.png"))));
                }
            }
        }
        tileset.Save(Path.Combine(paper.Folder, "TileMap.tsx"));
    }

    private static XElement Property(string name, int value) =>
        new("property", new XAttribute("name", name), new XAttribute("type", "int"), new XAttribute("value", value));

    private static void Draw(SKCanvas canvas, IPicture? picture, string name, int value, int full, int copy)
    {
        if (picture == null) canvas.Text(name, Size / 2, Size / 2, TypeScale.Caption with { Size = 20 }, Palette.Mist);
        else picture.Draw(canvas, SKRect.Create(6, 6, Size - 12, Size - 12));
        // The number is left out where there is a single break value, and the letter where copy is
        // 0; copies 1 to 4 become a to d.
        if (full > 1) canvas.Text($"{value}", 14, Size - 16, TypeScale.Caption with { Size = 26 }, Palette.Ivory);
        if (copy > 0) canvas.Text($"{(char)('a' + copy - 1)}", Size - 14, Size - 16, TypeScale.Caption with { Size = 26 }, Palette.Mist);
    }
}
