namespace Starveil.Backend.Http;

/// <summary>Ends a request with this HTTP status, and rolls back its changes.</summary>
public sealed class Refusal(int status) : Exception
{
    public int Status => status;
}
