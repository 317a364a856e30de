/*
 * Passes when the Protobuf library can be loaded beside the tests.
 */
namespace Quorvale.Tests;

public class SmokeTests
{
    [Fact] public void Runs() => Assert.NotNull(typeof(Google.Protobuf.IMessage));
}
