namespace Starveil.Ui;

/// <summary>Shows one notice at a time, over everything.</summary>
public sealed class AlertMessageManager : Manager
{
    private const int InFront = 900;

    private readonly AlertMessage m_AlertMessage = new() { Anchors = new Anchors(0.5f, 0.72f, 0.5f, 0.72f) };

    protected override string TimeLabel => "15_AlertMessages";

    public override void Initialize()
    {
        BeginInitialization();
        Owner.Add(new Canvas { Name = "Alerts", Order = InFront, Children = [m_AlertMessage] });
        FinishInitialization();
    }

    public void Show(string text, float seconds) => m_AlertMessage.Show(text, seconds);

    public void Hide() => m_AlertMessage.Hide();
}
