namespace Starveil.DevTools;

/// <summary>Fails every second or so, to see what becomes of an error.</summary>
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
