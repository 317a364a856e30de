/*
 * Checks that the look for an internet connection, stopped and then set going through two further
 * states, reports nothing to its listeners in the ten seconds played.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LineLookTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_look_for_a_line_can_be_stopped_and_begun_again()
    {
        var (checker, heard) = (InternetChecker.Instance, 0);
        InternetChecker.RegisterEvent(Hear);
        checker.ChangeInternetCheckState(AppConfig.StopInternetCheck);
        game.Advance(6);
        checker.ChangeInternetCheckState(2);
        checker.ChangeInternetCheckState(3);
        game.Advance(4);
        // No event was heard, and the status still reads as not connected.
        Assert.Equal((0, false), (heard, InternetChecker.GetConnectedStatus));

        void Hear(bool isConnected) => heard++;
    }
}
