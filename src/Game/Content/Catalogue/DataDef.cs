using Starveil.Ui;

namespace Starveil.Content;

/// <summary>Something with a picture and a name that players own or reach.</summary>
public abstract class DataDef
{
    public int m_Id { get; init; }
    public IPicture? m_Sprite { get; init; }
    public TextReference m_NameTID { get; init; } = TextReference.None;
}
