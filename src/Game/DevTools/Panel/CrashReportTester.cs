namespace Starveil.DevTools;

/// <summary>Throws every second or so, to see what happens to errors.</summary>
internal sealed class CrashReportTester : Component
{
    private const int Frames = 60;

    private int m_FramesUntilException;

    protected override void OnUpdate()
    {
        if (--m_FramesUntilException >= 0) return;
        m_FramesUntilException = Frames;
        throw new InvalidOperationException("test exception please ignore");
    }
}
