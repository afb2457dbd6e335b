/*
 * Sends large but well-formed requests to the endpoints of a running test server and collects
 * those that end in a server error, answer with too much, store too much or allocate too much. The
 * test loops over endpoints, fillings and ids. WritePath and WriteBody build each request from the
 * endpoint's metadata and parameter types, so a newly registered endpoint is covered too. FindType
 * chooses the body's type for both WriteBody and MeasureReading, so what is written is also what
 * gets parsed. MeasureTables runs before and after each request, and the difference counts as
 * stored.
 */
using System.Net;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Microsoft.AspNetCore.Http.Metadata;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Routing.Patterns;
using Starveil.Backend.Everybody;
using Starveil.Backend.Http;
using static Starveil.Net.TeamApi;

namespace Starveil.Backend.Tests.Http;

/// <summary>Strangers can send anything. New requests are covered without a change here.</summary>
public sealed class CostTests
{
    /// <summary>
    /// Applies to endpoints that carry their own size limit metadata. The limit in that metadata
    /// isn't read; other endpoints get BodyLimit.USUAL.
    /// </summary>
    private const int LongestBody = 500_000;

    /// <summary>Reads bodies as the server does.</summary>
    private static readonly JsonSerializerOptions Format = new() { Converters = { new BodyFormat() } };

    /// <summary>
    /// One is wide and flat, one is nested, and one has few but long texts. The order matters: the
    /// test also sends the first one with each id.
    /// </summary>
    private static readonly Filling[] Fillings = [new(Things: 20_000, Within: 0, Letters: 1), new(5, 5, 10), new(2, 1, 20_000)];

    /// <summary>What bodies are filled with.</summary>
    /// <param name="Things">The number of things in each list.</param>
    /// <param name="Within">The number of things in the lists of each of these things. If 0, they are empty.</param>
    /// <param name="Letters">The length of all texts.</param>
    private sealed record Filling(int Things, int Within, int Letters);

    [Theory, OnSqlite]
    public async Task NoRequestUsesTooMuchMemoryOrStorage(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasPracticeStore = true, HasTestControls = false });
        var (other, dear) = (await SignUp(server), new List<string>());
        var team = (await other.Post<Team>("teams", new CreateTeamRequest { name = "Night Shift", description = "" })).id!;
        var events = (await other.Get<GetActiveEventsResponse>("events")).events!.DistinctBy(any => any.type);
        // Whatever a path can name. Most requests would otherwise end before they do anything.
        string[] ids = [team, GameContent.Definitions.m_Offers[0].m_ShopItem.m_Id, .. events.Select(any => any.id!)];
        foreach (var endpoint in server.Endpoints)
        {
            // Painting takes seconds, and has its own limits. Streams don't end.
            if (endpoint.RoutePattern.RawText is var route && (route!.EndsWith("gallery-image") || route.Contains("/listen/"))) continue;
            // Each endpoint gets the three fillings with the other player's id. If its route has
            // parameters, it also gets the first filling with each of the ids: with two events
            // there are four ids, hence 3 + 4 = 7 cases.
            var cases = Fillings.Select(filling => (filling, other.Id));
            if (endpoint.RoutePattern.Parameters.Count > 0) cases = cases.Concat(ids.Select(id => (Fillings[0], id)));
            foreach (var (filling, id) in cases)
            {
                // A new guest for each case keeps what one request leaves in an account from
                // changing the next. Only the first HTTP method of an endpoint is tried.
                var (guest, method) = (await SignUp(server), new HttpMethod(endpoint.Metadata.GetMetadata<HttpMethodMetadata>()!.HttpMethods[0]));
                await guest.Post<Team>($"teams/{team}/join", new JoinTeamRequest(null));
                var (path, body) = (WritePath(endpoint, filling, id), WriteBody(endpoint, filling));
                // Parsing is measured here in the test, apart from the request. The tables are
                // measured after the guest has signed up and joined, so neither counts as stored.
                var (memory, before) = (MeasureReading(endpoint, body), await MeasureTables(server));
                var (status, length) = await guest.Measure(method, path, body);
                var stored = await MeasureTables(server) - before;
                // Makes room for the next guest.
                await guest.Try(HttpMethod.Post, "teams/current/leave");
                // A refusal such as 400 passes if it is cheap. A body of 100,000 characters may
                // take 2,000,000 + 800,000 bytes to parse. Without a body the last comparison is
                // with null and thus false.
                if (status >= HttpStatusCode.InternalServerError || length > 100_000 || stored > 70_000 || memory > 2_000_000 + 8 * body?.Length)
                {
                    dear.Add($"{method} {route} about {id} with {filling}: {status}, {body?.Length} bytes took {memory} bytes of memory, "
                        + $"{stored} were stored, and {length} came back");
                }
            }
        }
        Assert.Empty(dear);
    }

    /// <summary>Returns a player who has reached everything that is unlocked by levels.</summary>
    private static async Task<TestPlayer> SignUp(TestServer server)
    {
        var player = await server.SignUp();
        await server.Change(player.Id, change => { (change.Document.m_Level, change.Document.m_RealSoftCurrency) = (100, 1000); });
        return player;
    }

    /// <summary>Returns how many bytes all tables hold.</summary>
    private static Task<long> MeasureTables(TestServer server) => server.Read(async work =>
    {
        // Table and column names are read from the database itself, so a new table is counted
        // without a change here.
        var columns = await work.List<(string Table, string Name)>(
            "SELECT one.name, info.name FROM sqlite_master AS one, pragma_table_info(one.name) AS info WHERE one.type = 'table'");
        // For a table t with columns a and b this gives SELECT SUM(COALESCE(LENGTH(a), 0) +
        // COALESCE(LENGTH(b), 0)). Without COALESCE, one NULL would make the sum of its whole row
        // NULL, and SUM would skip that row.
        var sizes = columns.GroupBy(column => column.Table, column => $"COALESCE(LENGTH({column.Name}), 0)")
            .Select(table => $"SELECT SUM({string.Join(" + ", table)}) AS size FROM {table.Key}");
        // An empty table contributes NULL, which the outer SUM ignores.
        return await work.Find<long>($"SELECT SUM(size) FROM ({string.Join(" UNION ALL ", sizes)})");
    });

    /// <summary>Returns how much memory it takes to parse a body.</summary>
    private static long MeasureReading(RouteEndpoint endpoint, string? body)
    {
        if (body == null) return 0;
        // The text is encoded before the counter is read, so its array isn't counted. The counter
        // belongs to the current thread, so this method must stay synchronous.
        var (text, before) = (Encoding.UTF8.GetBytes(body), GC.GetAllocatedBytesForCurrentThread());
        try
        {
            JsonSerializer.Deserialize(text, FindType(endpoint)!, Format);
        }
        catch (JsonException)
        {
            // The server refuses the body.
        }
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private static string WritePath(RouteEndpoint endpoint, Filling filling, string id)
    {
        // A query with several texts of 20,000 letters would be longer than web servers usually
        // accept.
        var text = new string('x', Math.Min(filling.Letters, 2000));
        var path = endpoint.RoutePattern.PathSegments.Select(segment => string.Concat(segment.Parts.Select(part => part switch
        {
            RoutePatternLiteralPart literal => literal.Content,
            RoutePatternSeparatorPart separator => separator.Content,
            _ => id,
        })));
        // Handler parameters that aren't in the route are treated as query parameters. Types that
        // match no case, such as services and the body, become empty entries: (string name, int
        // page, a service) gives name=x&page=1& with one letter.
        var query = endpoint.Metadata.GetMetadata<MethodInfo>()!.GetParameters()
            .Where(parameter => endpoint.RoutePattern.GetParameter(parameter.Name!) == null)
            .Select(parameter => (parameter.Name, Type: Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType))
            .Select(parameter => parameter.Type == typeof(string) ? $"{parameter.Name}={text}"
                : parameter.Type == typeof(string[]) ? string.Join('&', Enumerable.Repeat($"{parameter.Name}={id}", 100))
                : parameter.Type == typeof(bool) ? $"{parameter.Name}=True"
                : parameter.Type.IsPrimitive ? $"{parameter.Name}=1" : "");
        return $"/{string.Join('/', path)}?{string.Join('&', query)}";
    }

    private static string? WriteBody(RouteEndpoint endpoint, Filling filling)
    {
        if (FindType(endpoint) is not { } type) return null;
        var limit = endpoint.Metadata.GetMetadata<IRequestSizeLimitMetadata>() == null ? BodyLimit.USUAL : LongestBody;
        // Letters are halved first, 20,000 down to 78 in eight steps, then Things. Within stays
        // the same, so the loop relies on a body with empty outer lists fitting the limit.
        while (true)
        {
            if (Write(type, filling, depth: 0) is var body && body.Length <= limit) return body;
            filling = filling.Letters > 100 ? filling with { Letters = filling.Letters / 2 } : filling with { Things = filling.Things / 2 };
        }
    }

    /// <summary>
    /// An endpoint that declares no accepted type but has a BodyLimit is taken to read a batch of
    /// tracking requests. Null means that it gets no body.
    /// </summary>
    private static Type? FindType(RouteEndpoint endpoint) => endpoint.Metadata.GetMetadata<IAcceptsMetadata>()?.RequestType
        ?? (endpoint.Metadata.GetMetadata<BodyLimit>() != null ? typeof(TrackingRequests.Batch) : null);

    /// <param name="depth">How many lists are around the value.</param>
    private static string Write(Type type, Filling filling, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return $"\"{new string('x', filling.Letters)}\"";
        if (type == typeof(bool)) return "true";
        if (type == typeof(DateTimeOffset)) return "\"2026-01-01T00:00:00+00:00\"";
        if (type.IsPrimitive || type.IsEnum) return "1";
        var info = MessageJson.Reading.GetTypeInfo(type);
        // The outermost lists get Things, the next two levels get Within, and deeper ones are
        // empty. This also ends the recursion for types that contain lists of themselves.
        var things = Enumerable.Range(0, depth == 0 ? filling.Things : depth < 3 ? filling.Within : 0);
        // With Within at 0, objects in lists are just {}, so a list of 20,000 takes 60,001
        // characters. Properties without a setter are left out, as reading would not fill them.
        return info.Kind switch
        {
            JsonTypeInfoKind.Enumerable => $"[{string.Join(',', things.Select(WriteThing))}]",
            JsonTypeInfoKind.Dictionary => $"{{{string.Join(',', things.Select(i => $"\"{i}\":{WriteThing(i)}"))}}}",
            JsonTypeInfoKind.Object when depth == 0 || filling.Within > 0 =>
                $"{{{string.Join(',', info.Properties.Where(any => any.Set != null).Select(WriteProperty))}}}",
            JsonTypeInfoKind.Object => "{}",
            _ => "null",
        };

        string WriteProperty(JsonPropertyInfo property) => $"\"{property.Name}\":{Write(property.PropertyType, filling, depth)}";

        // Numbers count up instead of repeating 1, so a handler that drops duplicates still has to
        // deal with all of them.
        string WriteThing(int i) => info.ElementType == typeof(int) ? $"{i}" : Write(info.ElementType!, filling, depth + 1);
    }
}
