namespace Starveil.Ui;

/// <summary>A label that shows a text by its id. Whenever it appears, it uses the current language.</summary>
public sealed class SimpleTidParser(string tid = "", string argument = "") : Label
{
    private string m_Tid = tid;
    private string m_Argument = argument;

    /// <summary>Shows another text, in which the argument replaces {0}.</summary>
    public void Setup(string tid, string argument)
    {
        (m_Tid, m_Argument) = (tid, argument);
        Text = Texts.Fill(TextFormatter.Translate(tid), argument);
    }

    protected override void OnEnabled()
    {
        if (m_Tid.Length > 0) Setup(m_Tid, m_Argument);
    }
}
