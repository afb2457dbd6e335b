namespace Starveil.Engine;

/// <summary>What the program was started with.</summary>
public static class Arguments
{
    /// <summary>The word behind an argument such as --data; null when it is not among them.</summary>
    /// <param name="meaning">What belongs there, for whoever has forgotten it.</param>
    public static string? Find(IReadOnlyList<string> arguments, string name, string meaning)
    {
        for (var i = 0; i < arguments.Count; i++)
        {
            if (arguments[i] != name) continue;
            return i + 1 < arguments.Count && arguments[i + 1].Length > 0
                ? arguments[i + 1]
                : throw new SetupException($"{name} needs {meaning} behind it.");
        }
        return null;
    }
}
