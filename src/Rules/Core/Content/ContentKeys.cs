/*
 * Reads the optional properties that close a line and remembers which ones were asked for. The
 * constructor takes all remaining words, the reading methods look keys up through Has, which
 * records them, and RequireAllKnown then rejects a key that was never recorded. It must therefore
 * be called after all the reads.
 */
using System.Numerics;

namespace Starveil.Rules;

/// <summary>The key=value words at the end of a line. Keys that no reader has asked for are reported, so that typing errors are found.</summary>
public sealed class ContentKeys
{
    private readonly Dictionary<string, string> m_Values = [];
    private readonly HashSet<string> m_Known = [];
    private readonly ContentLine m_Line;

    public ContentKeys(ContentLine line)
    {
        m_Line = line;
        while (!line.AtEnd)
        {
            string word = line.Word("a key");
            // Only the first equals sign separates, so "a=b=c" gives the key "a" and the value
            // "b=c". A word without one becomes a key with an empty value, which Has can find.
            var pair = word.Split('=', 2);
            if (!m_Values.TryAdd(pair[0], pair.Length > 1 ? pair[1] : "")) throw line.Error(word, "is given twice");
        }
    }

    /// <summary>
    /// Asking marks the key as known even if the line lacks it.
    /// </summary>
    public bool Has(string key)
    {
        // A jewel may be built on two threads at once.
        lock (m_Known)
        {
            m_Known.Add(key);
        }
        return m_Values.ContainsKey(key);
    }

    public string Text(string key, string otherwise) => Has(key) ? m_Values[key] : otherwise;

    public int Whole(string key, int otherwise) => Has(key) ? m_Line.Whole(m_Values[key], $"{key}={m_Values[key]}") : otherwise;

    public T Name<T>(string key, T otherwise) where T : struct, Enum =>
        Has(key) ? m_Line.Name<T>(m_Values[key], $"{key}={m_Values[key]}") : otherwise;

    public float Number(string key, float otherwise) => Numbers(key, otherwise)[0];

    public float[] Numbers(string key, params float[] otherwise) => Has(key) ? Parse(key, m_Values[key]) : otherwise;

    public Vector3 Point(string key, Vector3 otherwise) => Has(key) ? Point(key, Parse(key, m_Values[key])) : otherwise;

    /// <summary>
    /// Call Has first: this method does not record the key, and the indexer throws if it is
    /// missing. "0,0;1,2,3" gives (0, 0, 0) and (1, 2, 3).
    /// </summary>
    public Vector3[] Points(string key) => [.. m_Values[key].Split(';').Select(point => Point(key, Parse(key, point)))];

    public ContentException Error(string key, string problem) =>
        m_Line.Error(m_Values.TryGetValue(key, out var value) ? $"{key}={value}" : key, problem);

    public void RequireAllKnown(string owner)
    {
        // Names only the first unknown key, because Error ends the reading.
        if (m_Values.Keys.FirstOrDefault(key => !m_Known.Contains(key)) is { } unknown)
        {
            throw Error(unknown, $"is not a property of the {owner}");
        }
    }

    private float[] Parse(string key, string list) => [.. list.Split(',').Select(number => m_Line.Number(number, $"{key}={list}"))];

    private Vector3 Point(string key, float[] n) =>
        n.Length is 2 or 3 ? new(n[0], n[1], n.Length > 2 ? n[2] : 0) : throw Error(key, "needs points of two or three numbers");
}
