/*
 * Starts the game and turns problems that SetupAdvice knows into a report and exit code 1; others
 * pass through uncaught.
 */
using Starveil.App;
using Starveil.Net;

string[] options = ["--data FOLDER", "--server URL", "--offline"];
if (args.Contains("--help"))
{
    Console.WriteLine($"Starveil [{string.Join("] [", options)}]");
    return 0;
}
try
{
    Arguments.Check(args, options);
    var folder = DataFolder.Locate("Starveil", args);
    // Declared first and so released last, after the app and its requests have been disposed of.
    using var claim = StartNotice.ClaimFolder(folder);
    if (claim == null) return 1;
    using var requests = WebRequestClient.Create(args, folder);
    using var app = new StarveilApp(folder, requests);
    app.ComeToFrontWhenWanted(claim);
    app.Run();
    return 0;
}
catch (Exception problem) when (SetupAdvice.For(problem) is { } advice)
{
    FailedStart.Report(advice);
    return 1;
}
