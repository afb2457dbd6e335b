namespace Starveil.Backend.Platform;

/// <summary>What people have filled in on the pages.</summary>
internal static class Forms
{
    /// <summary>Refuses whatever no browser makes of a page's form.</summary>
    public static async Task<IFormCollection> ReadForm(this HttpRequest request)
    {
        if (!request.HasFormContentType) throw new Refusal(StatusCodes.Status400BadRequest);
        try
        {
            return await request.ReadFormAsync();
        }
        catch (InvalidDataException)
        {
            throw new Refusal(StatusCodes.Status400BadRequest);
        }
    }
}
