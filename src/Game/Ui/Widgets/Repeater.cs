namespace Starveil.Ui;

/// <summary>
/// The rows of a list, or the cards of a strip. They are created when they are first needed, and reused for whatever the list shows next. In the
/// list, they come before all other children.
/// </summary>
public sealed class Repeater<TRow>(Element list, Func<TRow> create) where TRow : Element
{
    private readonly List<TRow> m_Rows = [];

    /// <summary>The rows that are in use.</summary>
    public IEnumerable<TRow> Shown => m_Rows.Where(row => row.Active);

    /// <summary>Gives each item a row, in their order.</summary>
    /// <param name="setup">Sets a row up. The number is its index.</param>
    public void Fill<T>(IReadOnlyList<T> items, Action<TRow, int, T> setup)
    {
        for (var i = 0; i < items.Count; i++)
        {
            if (i == m_Rows.Count)
            {
                m_Rows.Add(create());
                m_Rows[i].SetParent(list, i);
            }
            m_Rows[i].Active = true;
            setup(m_Rows[i], i, items[i]);
        }
        for (var i = items.Count; i < m_Rows.Count; i++) m_Rows[i].Active = false;
    }

    public void Clear() => Fill<object>([], (_, _, _) => { });
}
