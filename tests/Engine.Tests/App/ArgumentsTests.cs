/*
 * Runs command lines through the option check and the lookup of "--data", and compares the message
 * of the SetupException, where null means that none is expected.
 */
namespace Starveil.Engine.Tests;

public sealed class ArgumentsTests
{
    [Theory]
    [InlineData("", null)]
    [InlineData("--data /tmp/x --offline", null)]
    [InlineData("--data --offline", "--data must be followed by a folder.")]
    [InlineData("--offline --data", "--data must be followed by a folder.")]
    [InlineData("--dta /tmp/x", "\"--dta\" is not an option. The options are --data FOLDER, --offline.")]
    [InlineData("--data My Folder", "\"Folder\" is not an option. The options are --data FOLDER, --offline.")]
    public void MisspelledOptionsAreReported(string line, string? message)
    {
        // Splitting at spaces turns "My Folder" into two arguments, so "Folder" stands alone and
        // is reported as an unknown option.
        var arguments = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var problem = Record.Exception(() =>
        {
            Arguments.Check(arguments, ["--data FOLDER", "--offline"]);
            Arguments.Find(arguments, "--data", "a folder");
        });
        Assert.Equal(message, (problem as SetupException)?.Message);
    }
}
