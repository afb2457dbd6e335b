namespace Starveil.Ui;

/// <summary>A label that shows a text by its id, and takes the language of the player whenever it appears.</summary>
public sealed class SimpleTidParser(string tid = "", string argument = "") : Label
{
    private string m_Tid = tid;
    private string m_Argument = argument;

    /// <summary>Shows another text; the argument takes the place of {0}.</summary>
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
