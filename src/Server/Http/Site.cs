namespace Starveil.Backend.Http;

/// <summary>The addresses of what lies beside the API: pages and pictures.</summary>
internal static class Site
{
    /// <summary>
    /// The full address of a path. It begins with what the operator says, else with what this request was sent to, and is never stored: the port at
    /// home changes with every start.
    /// </summary>
    public static string AddressOf(this HttpRequest request, string path) =>
        $"{request.HttpContext.RequestServices.GetRequiredService<ServerSettings>().PublicUrl ?? $"{request.Scheme}://{request.Host}/"}{path}";
}
