using System.Runtime.CompilerServices;

namespace Starveil.Engine.Tests;

/// <summary>What only a window can show. Without a display these tests are skipped.</summary>
public sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line)
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))) Skip = "There is no display.";
    }
}
