namespace Starveil.Rules;

/// <summary>Content that the game can not work with: says where it stands and what is wrong.</summary>
public sealed class ContentException : Exception
{
    public ContentException(string message) : base(message) { }

    /// <summary>Names a definition and its field.</summary>
    public ContentException(string definition, string field, string problem) : base($"{definition}, {field}: {problem}.") { }
}
