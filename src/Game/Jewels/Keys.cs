/*
 * Reads the rest of a recipe line into a dictionary at construction, then converts values when a
 * block asks for them. Has records each key it is asked about, present or not, and RequireAllKnown
 * compares the line against that record, so it must come after all other reads.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>The key=value words of a block. Keys that no block asked for are reported, so typing errors do not go unseen.</summary>
public sealed class Keys
{
    private readonly Dictionary<string, string> m_Values = [];
    private readonly HashSet<string> m_Known = [];
    private readonly RecipeLine m_Line;

    public Keys(RecipeLine line)
    {
        this.m_Line = line;
        while (!line.AtEnd)
        {
            var word = line.Word("a key");
            var pair = word.Split('=', 2);
            // Splits at the first equals sign only: a=b=c gives the value b=c. A word without one
            // gets an empty value and can serve as a flag for Has.
            if (!m_Values.TryAdd(pair[0], pair.Length > 1 ? pair[1] : "")) throw line.Error(word, "is given twice");
        }
    }

    public bool Has(string key)
    {
        m_Known.Add(key);
        return m_Values.ContainsKey(key);
    }

    public string Text(string key, string otherwise) => Has(key) ? m_Values[key] : otherwise;

    public float Number(string key, float otherwise) => Numbers(key, otherwise)[0];

    public float[] Numbers(string key, params float[] otherwise) => Has(key) ? Parse(key, m_Values[key]) : otherwise;

    public Vector3 Point(string key, Vector3 otherwise) => Has(key) ? Point(key, Parse(key, m_Values[key])) : otherwise;

    /// <summary>
    /// Has no default and does not record the key, so call Has first. For example, 0,1;2,3,4 gives
    /// (0, 1, 0) and (2, 3, 4).
    /// </summary>
    public Vector3[] Points(string key) => [.. m_Values[key].Split(';').Select(p => Point(key, Parse(key, p)))];

    public RecipeException Error(string key, string problem) => m_Line.Error(m_Values.TryGetValue(key, out var value) ? $"{key}={value}" : key, problem);

    public void RequireAllKnown(string block)
    {
        if (m_Values.Keys.FirstOrDefault(k => !m_Known.Contains(k)) is { } key) throw Error(key, $"means nothing to the block {block}");
    }

    private float[] Parse(string key, string list) => [.. list.Split(',').Select(n => m_Line.Number(n, $"{key}={list}"))];

    private Vector3 Point(string key, float[] n) => n.Length is 2 or 3 ? new(n[0], n[1], n.Length > 2 ? n[2] : 0) : throw Error(key, "needs points of two or three numbers");
}
