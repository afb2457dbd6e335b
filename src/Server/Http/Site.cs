namespace Starveil.Backend.Http;

/// <summary>The addresses of pages and pictures, which are not part of the API.</summary>
internal static class Site
{
    /// <summary>
    /// Returns the full address of a path. It begins with the public address in the settings or, if there is none, with the address that this request
    /// was sent to. Don't store it: at home the port changes with every start.
    /// </summary>
    public static string AddressOf(this HttpRequest request, string path) =>
        $"{request.HttpContext.RequestServices.GetRequiredService<ServerSettings>().PublicUrl ?? $"{request.Scheme}://{request.Host}/"}{path}";
}
