using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http.Features;
using Starveil.Backend.Account;

namespace Starveil.Backend.Testing;

/// <summary>
/// Lets tests of the game control a server: set its clock, make requests fail, and see what was requested. This is under test/, not in the API, and
/// only exists with --test.
/// </summary>
internal sealed class TestControls
{
    private const int MostRequests = 1000;

    private readonly ConcurrentQueue<SeenRequest> m_Requests = [];
    private readonly List<Fault> m_Faults = [];

    public static void Map(WebApplication app)
    {
        var controls = new TestControls();
        app.Use(controls.Watch);
        var api = app.MapGroup("test");
        api.MapPost("clock", (ClockSetting setting, TimeProvider clock) =>
            (clock as MovableClock ?? throw new Refusal(StatusCodes.Status400BadRequest)).Set(setting.now));
        api.MapPost("fail", (Fault fault) =>
        {
            lock (controls.m_Faults) controls.m_Faults.Add(fault);
        });
        api.MapGet("mail", (MailService mail) => mail.Last ?? "");
        api.MapGet("requests", () => controls.m_Requests.ToList());
    }

    private async Task Watch(HttpContext context, RequestDelegate next)
    {
        var path = context.Request.Path.Value!;
        if (!path.StartsWith("/api/", StringComparison.Ordinal))
        {
            await next(context);
            return;
        }
        path = path["/api/".Length..];
        await Remember(context.Request, path);
        if (TakeFault(path) is not { } fault)
        {
            await next(context);
            return;
        }
        await Task.Delay(fault.delay);
        if (fault.status != 0) throw new Refusal(fault.status);
        if (!fault.drop)
        {
            await next(context);
            return;
        }
        // Carry out the request, but lose the reply.
        context.Features.Set<IHttpResponseBodyFeature>(new StreamResponseBodyFeature(Stream.Null));
        await next(context);
        context.Abort();
    }

    private async Task Remember(HttpRequest request, string path)
    {
        request.EnableBuffering();
        using var reader = new StreamReader(request.Body, leaveOpen: true);
        var body = await reader.ReadToEndAsync();
        request.Body.Position = 0;
        var headers = request.Headers.ToDictionary(header => header.Key, header => $"{header.Value}");
        m_Requests.Enqueue(new(request.Method, path + request.QueryString, headers, body));
        if (m_Requests.Count > MostRequests) m_Requests.TryDequeue(out _);
    }

    private Fault? TakeFault(string path)
    {
        lock (m_Faults)
        {
            var fault = m_Faults.Find(fault => path.StartsWith(fault.path, StringComparison.Ordinal));
            if (fault != null && --fault.times <= 0) m_Faults.Remove(fault);
            return fault;
        }
    }

    internal sealed record ClockSetting(DateTimeOffset now);

    internal sealed record SeenRequest(string method, string path, Dictionary<string, string> headers, string body);

    /// <summary>What goes wrong with the next requests whose path begins like this.</summary>
    internal sealed class Fault
    {
        public string path { get; set; } = "";
        public int times { get; set; }

        /// <summary>The status to reply with, without carrying out the request; 0 for none.</summary>
        public int status { get; set; }

        /// <summary>In milliseconds.</summary>
        public int delay { get; set; }

        /// <summary>Whether the request is carried out but its reply is lost.</summary>
        public bool drop { get; set; }
    }
}

/// <summary>A clock that can be set to any time, and continues from there.</summary>
public sealed class MovableClock : TimeProvider
{
    private TimeSpan m_Ahead;

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + m_Ahead;

    public void Set(DateTimeOffset now) => m_Ahead = now - base.GetUtcNow();
}
