namespace Starveil.Rules;

/// <summary>A definition that the rules can not work with: says which one, which field of it, and what is wrong.</summary>
public sealed class ContentException(string definition, string field, string problem) : Exception($"{definition}, {field}: {problem}.");
