/*
 * Checks the ways out of the game: opening addresses, the clipboard, shared pictures and the key
 * by which a server knows the device. HeadlessHost stands in for the computer, records opened
 * addresses and can be left without a browser. Sharing answers through a callback after some game
 * time, which the local Hand turns into a plain return value.
 */
using ONDEX;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the game hands to the rest of the computer, and what it keeps from it.</summary>
public sealed class OutsideTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("mailto:coach@example.org", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("xdg-open something", false)]
    [InlineData("", false)]
    public void Only_pages_and_letters_open(string address, bool opens)
    {
        Assert.Equal(opens, Browser.OpenURL(address));
        // A refused address must not reach the host either, so the return value alone would not
        // do.
        Assert.Equal(opens ? [address] : [], ((HeadlessHost)game.Host).OpenedAddresses);
    }

    [Fact]
    public void Without_a_browser_the_address_is_there_to_take_elsewhere()
    {
        ((HeadlessHost)game.Host).HasBrowser = false;
        Assert.False(Browser.OpenURL("https://example.org/a"));
        Assert.Equal("https://example.org/a", game.Host.Clipboard);
        // A letter is taken apart for pasting: address, subject and body each get a line, with the
        // escapes decoded, so %3D becomes "=".
        Browser.OpenURL("mailto:coach@example.org?subject=Help&body=It%20is%20dark%3D.");
        Assert.Equal("coach@example.org\nHelp\nIt is dark=.", game.Host.Clipboard);
    }

    [Fact]
    public void Links_go_to_the_clipboard_and_pictures_to_the_players_own()
    {
        Assert.Equal((ErrorCode.Success, "Come and play: https://example.org/x"), (Hand(done => ONDEXHandler.ShareClient.ShareLink(AccountPlatform.System,
            new ShareLinkContent { URL = "https://example.org/x", Caption = "Come and play:" }, done)).resultCode, game.Host.Clipboard));
        var picture = Files.BesideData("card.png");
        File.WriteAllText(picture, "a picture");
        // The message of a successful share is a path, and the file there must hold the same
        // content as the one handed in.
        Assert.Equal("a picture", File.ReadAllText(Hand(done =>
            ONDEXHandler.ShareClient.ShareImage(AccountPlatform.System, new ShareImageContent { FilePaths = [picture] }, done)).message));
        Assert.Equal(ErrorCode.ShareFailed, Hand(done => ONDEXHandler.ShareClient.ShareImage(AccountPlatform.System,
            new ShareImageContent { FilePaths = [picture + " that is not there"] }, done)).resultCode);

        ONDEXShareResult Hand(Action<Action<ONDEXShareResult>> share)
        {
            ONDEXShareResult? answer = null;
            share(result => answer = result);
            // The answer arrives only while the game runs. If a second were too short, answer
            // would still be null and the caller would fail on it.
            game.Advance(1);
            return answer!;
        }
    }

    [Fact]
    public void No_server_learns_what_opens_the_players_team_on_another()
    {
        // Taken before any other server is named, as the key to compare the rest with.
        var home = ApiService.DeviceKey;
        var first = KeyAt("192.0.2.7", "one");
        // Three different keys mean that neither server can use what it learned at the other or at
        // home.
        Assert.Equal(3, new[] { home, first, KeyAt("192.0.2.8", "two") }.Distinct().Count());
        // The same one at another address, and one that has known this device by its name for long.
        Assert.Equal(first, KeyAt("192.0.2.9", "one"));
        Preferences.Set("Seal of 192.0.2.10", "old");
        Assert.Equal(home, KeyAt("192.0.2.10", "old"));

        // The key depends on the server in use, so the place is named, its seal accepted and the
        // choice remembered before the key is read. The setting made by one call stays for the
        // next.
        static string KeyAt(string address, string seal)
        {
            AppConfig.Servers.Name(Api.ServerPlace.Read(address)!.Value, "key");
            Assert.True(AppConfig.Servers.Knows(seal));
            AppConfig.Servers.Remember();
            return ApiService.DeviceKey;
        }
    }
}
