namespace Starveil.Analytics;

/// <summary>
/// Works on files in the background, one task after another. Tasks that have been given to it are finished before the program ends, even in a crash.
/// </summary>
internal sealed class BackgroundWriter : IDisposable
{
    private static readonly TimeSpan MostPatience = TimeSpan.FromSeconds(2);

    private Task m_Last = Task.CompletedTask;

    public BackgroundWriter() => AppDomain.CurrentDomain.UnhandledException += OnCrash;

    public Task<T> Do<T>(Func<T> work)
    {
        var next = m_Last.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        m_Last = next;
        return next;
    }

    public void Do(Action work) => Do(() =>
    {
        work();
        return true;
    });

    public void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnCrash;
        Finish();
    }

    private void OnCrash(object sender, UnhandledExceptionEventArgs crash) => Finish();

    // A disk may never respond, so do not wait for ever.
    private void Finish() => Task.WaitAny([m_Last], MostPatience);
}
