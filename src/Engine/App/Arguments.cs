namespace Starveil.Engine;

/// <summary>Reads the arguments that the program was started with.</summary>
public static class Arguments
{
    /// <summary>Throws if an argument is neither one of the program's options nor the value after one.</summary>
    /// <param name="options">Each option as the help shows it, such as "--offline" or "--data FOLDER".</param>
    public static void Check(IReadOnlyList<string> arguments, IReadOnlyList<string> options)
    {
        for (var i = 0; i < arguments.Count; i++)
        {
            var option = options.FirstOrDefault(option => option.Split(' ')[0] == arguments[i])
                ?? throw new SetupException($"\"{arguments[i]}\" is not an option. The options are {string.Join(", ", options)}.");
            if (option.Contains(' ')) i++;
        }
    }

    /// <summary>Returns the value after an argument such as --data; null if the argument is missing.</summary>
    /// <param name="meaning">What the value is, such as "the name of a folder", for the message if it is missing.</param>
    public static string? Find(IReadOnlyList<string> arguments, string name, string meaning)
    {
        for (var i = 0; i < arguments.Count; i++)
        {
            if (arguments[i] != name) continue;
            // Without a value, the next option would become the name of a folder.
            return i + 1 < arguments.Count && arguments[i + 1] is { Length: > 0 } value && !value.StartsWith("--", StringComparison.Ordinal)
                ? value
                : throw new SetupException($"{name} must be followed by {meaning}.");
        }
        return null;
    }
}
