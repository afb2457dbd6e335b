using Starveil.App;
using Starveil.Net;

try
{
    using var app = new StarveilApp(DataFolder.Locate("Starveil", args), WebRequestClient.Create(args));
    app.Run();
    return 0;
}
catch (Exception problem) when (SetupAdvice.For(problem) is { } advice)
{
    Console.Error.WriteLine(advice);
    return 1;
}
