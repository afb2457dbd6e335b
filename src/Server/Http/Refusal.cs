namespace Starveil.Backend.Http;

/// <summary>Ends a request with a status. What it has changed so far is undone.</summary>
public sealed class Refusal(int status) : Exception
{
    public int Status => status;
}
