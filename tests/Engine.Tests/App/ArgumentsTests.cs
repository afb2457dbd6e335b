namespace Starveil.Engine.Tests;

public sealed class ArgumentsTests
{
    [Theory]
    [InlineData("", null)]
    [InlineData("--data /tmp/x --offline", null)]
    [InlineData("--data --offline", null)]
    [InlineData("--dta /tmp/x", "\"--dta\" is not an option. The options are --data FOLDER, --offline.")]
    [InlineData("--data My Folder", "\"Folder\" is not an option. The options are --data FOLDER, --offline.")]
    public void MisspelledOptionsAreReported(string arguments, string? message)
    {
        var problem = Record.Exception(() =>
            Arguments.Check(arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries), ["--data FOLDER", "--offline"]));
        Assert.Equal(message, (problem as SetupException)?.Message);
    }
}
