/*
 * Looks up elements by comparing exact names one after another and returns the key as the id; the
 * overload for a line turns the null of the other into an error at that line.
 */
namespace Starveil.Rules;

/// <summary>Finds the board's elements by the names that designers give them.</summary>
internal static class ElementNames
{
    public static int FindElement(this IReadOnlyDictionary<byte, PieceDef> elements, ContentLine line)
    {
        string name = line.Word("an element of the board");
        return elements.FindElement(name) ?? throw line.Error(name, "is not an element of board/elements.json");
    }

    public static int? FindElement(this IReadOnlyDictionary<byte, PieceDef> elements, string name)
    {
        foreach (var (id, element) in elements)
        {
            if (element.m_Name == name) return id;
        }
        return null;
    }
}
