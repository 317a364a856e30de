/*
 * Feeds typed command lines to StartOptions.Read and compares the outcome as one string, with null
 * for a line that is refused.
 */
namespace Quorvale.Tests;

/// <summary>What is typed behind ./play.</summary>
public sealed class StartOptionsTests
{
    [Theory]
    [InlineData("", "True 1280x720 ")]
    [InlineData("--size 800x450 --developer", "True 800x450 ")]
    [InlineData("--house", "True 1280x720 0.0.0.0")]
    [InlineData("--house 192.168.0.7", "True 1280x720 192.168.0.7")]
    [InlineData("--server 10.0.0.7:9080,9010,9011 --key secret", "False 1280x720 ")]
    [InlineData("--server 10.0.0.7:9080 --key secret", null)]
    [InlineData("--house my-net", null)]
    [InlineData("--size 800", null)]
    [InlineData("--size 0x450", null)]
    [InlineData("--home", null)]
    [InlineData("--sice 800x450", null)]
    public void What_is_understood_holds_and_a_slip_is_told(string typed, string? expected)
    {
        var read = StartOptions.Read(typed.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // Holds whether Server is null, the size joined by x, and House; with no House the string
        // still ends in a space, as the expected values do.
        Assert.Equal(expected, read == null ? null : $"{read.Server == null} {string.Join('x', read.Size)} {read.House}");
    }
}
