namespace Starveil.Rules;

/// <summary>Definitions that the rules can not work with: says which ones, which field of each, and what is wrong.</summary>
public sealed class ContentException : Exception
{
    public ContentException(string definition, string field, string problem) : base($"{definition}, {field}: {problem}.") { }

    public ContentException(IEnumerable<ContentException> problems) : base(string.Join('\n', problems.Select(problem => problem.Message))) { }
}
