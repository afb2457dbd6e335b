namespace Starveil.Engine;

/// <summary>Reads the arguments that the program was started with.</summary>
public static class Arguments
{
    /// <summary>Returns the value after an argument such as --data; null if the argument is missing.</summary>
    /// <param name="meaning">What the value is, such as "the name of a folder", for the message if it is missing.</param>
    public static string? Find(IReadOnlyList<string> arguments, string name, string meaning)
    {
        for (var i = 0; i < arguments.Count; i++)
        {
            if (arguments[i] != name) continue;
            return i + 1 < arguments.Count && arguments[i + 1].Length > 0
                ? arguments[i + 1]
                : throw new SetupException($"{name} must be followed by {meaning}.");
        }
        return null;
    }
}
