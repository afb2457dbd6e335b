namespace Starveil.Backend.Platform;

/// <summary>Reads the forms that people send from the pages.</summary>
internal static class Forms
{
    /// <summary>Refuses requests that no browser would send for these forms.</summary>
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
