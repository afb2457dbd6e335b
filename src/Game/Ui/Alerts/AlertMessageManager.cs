using Starveil.App;

namespace Starveil.Ui;

/// <summary>Short notices over everything, without a popup and without taking touches.</summary>
public sealed class AlertMessageManager : Manager
{
    private const int LayerOrder = 1100;

    private readonly Canvas m_Notices = new() { Name = "Notices", Order = LayerOrder };

    public Toast m_AlertMessage { get; } = new() { Name = "Toast" };

    /// <summary>Whether something else is in front of the game. Notices are hidden then, because they would show behind it.</summary>
    public bool IsCovered
    {
        set => m_Notices.Alpha = value ? 0 : 1;
    }

    protected override string TimeLabel => "15_AlertMessages";

    public override void Initialize()
    {
        BeginInitialization();
        m_Notices.Children = [m_AlertMessage];
        Owner.Add(m_Notices);
        m_AlertMessage.Setup();
        FinishInitialization();
    }

    /// <summary>Shows a notice in place of the previous one.</summary>
    public void Show(string? text, float seconds) => Show(text, seconds, isWaiting: false);

    /// <summary>Shows that something is in progress, until the notice is hidden or replaced.</summary>
    public void ShowWaiting(string text) => Show(text, float.PositiveInfinity, isWaiting: true);

    public void Hide() => m_AlertMessage.Hide();

    private void Show(string? text, float seconds, bool isWaiting)
    {
        m_AlertMessage.IsWaiting = isWaiting;
        m_AlertMessage.StayClearOf(World.Input.PointerPosition.Y);
        m_AlertMessage.Show(text, seconds);
    }
}
