namespace Starveil.Rules;

/// <summary>The content has a mistake that the game can't work with. The message says where it is and what is wrong.</summary>
public sealed class ContentException : Exception
{
    public ContentException(string message) : base(message) { }

    /// <summary>Names a definition and its field.</summary>
    public ContentException(string definition, string field, string problem) : base($"{definition}, {field}: {problem}.") { }
}
