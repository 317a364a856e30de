/*
 * Checks how accounts are opened, named and guarded: login by device, renewal and end of sessions,
 * refused tokens and keys, nonsense requests, and names that may not be taken twice. Each test
 * builds its own TestBackend, so no account is shared between tests. Players come from NewPlayer
 * and talk to the routes with Ask, or with Refused where the status of a failure is what counts.
 * Whatever lies in player.Session goes out with the next request, so several tests swap it to try
 * another token. Time passes through backend.Wait.
 */
using System.Text;
using System.Text.Json;
using Api;

namespace Quorvale.Tests.Backend;

public sealed class AccountTests
{
    [Fact]
    public void TheSameDeviceIsTheSamePlayer()
    {
        // The device name decides which account is opened: "phone" creates one at first, finds the
        // same Id with Created false the second time, and "tablet" leads to another Id.
        using var backend = new TestBackend();
        var first = backend.NewPlayer("phone");
        var again = backend.NewPlayer("phone");
        Assert.True(first.Session.Created);
        Assert.False(again.Session.Created);
        Assert.Equal(first.Id, again.Id);
        Assert.NotEqual(first.Id, backend.NewPlayer("tablet").Id);
    }

    [Fact]
    public void ASessionIsRenewedWithItsRefreshTokenAsOftenAsItIsAsked()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // Two hours outlast the session token, so reading the profile gives 401, while the refresh
        // token of the same login must still be accepted below.
        backend.Wait(TimeSpan.FromHours(2));
        Assert.Equal(401, player.Refused(game => _ = game.Profile));
        var renew = new SessionRefreshRequest { Token = player.Session.RefreshToken };
        var renewed = player.Ask(Routes.SessionRefresh, renew);
        // The same refresh token is handed in again and the answer is dropped. A renewal may
        // therefore neither use up the refresh token nor spoil the session that came from the
        // first renewal, which is the one put to use next.
        player.Ask(Routes.SessionRefresh, renew);
        player.Session = renewed;
        Assert.Equal(player.Id, player.Profile.Id);

        // Logout is told the tokens of the renewed session, but the request refused afterwards
        // carries the refresh token of the first login. Ending a session has to reach back to the
        // login that it grew from.
        player.Ask(Routes.SessionLogout, new SessionLogoutRequest { Token = renewed.Token, RefreshToken = renewed.RefreshToken });
        Assert.Equal(401, player.Refused(game => game.Ask(Routes.SessionRefresh, renew)));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void WhoeverLogsOutIsOutWithBothTokensAndNowhereElse(bool givesToken, bool givesRefreshToken)
    {
        using var backend = new TestBackend();
        // Both are the same device and so the same player, with two logins. The last assertion
        // needs that: the second login must go on working after the first has ended.
        var (here, there) = (backend.NewPlayer("phone"), backend.NewPlayer("phone"));
        // One of the two tokens is sent and the other stays empty. With (true, false) the backend
        // gets the session token alone, yet the refresh token must be dead too, and the other way
        // round.
        here.Ask(Routes.SessionLogout, new SessionLogoutRequest { Token = givesToken ? here.Session.Token : "",
            RefreshToken = givesRefreshToken ? here.Session.RefreshToken : "" });
        Assert.Equal(401, here.Refused(game => _ = game.Profile));
        Assert.Equal(401, here.Refused(game => game.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = game.Session.RefreshToken })));
        Assert.Equal(here.Id, there.Profile.Id);
    }

    [Fact]
    public void OnlyTokensOfOurOwnOpenTheDoor()
    {
        using var backend = new TestBackend();
        using var other = new TestBackend();
        var player = backend.NewPlayer();
        var pieces = player.Session.Token.Split('.');
        // A payload that names the right player and a far expiry, in Base64 without padding as
        // tokens carry it. Put between the unchanged first and third pieces, it no longer matches
        // what the third piece was made for.
        var raised = Convert.ToBase64String(Encoding.UTF8.GetBytes($$"""{"uid":"{{player.Id}}","exp":9999999999,"use":"auth"}""")).TrimEnd('=');
        // Besides broken shapes, the list holds genuine tokens in the wrong place: the refresh
        // token used as a session token, and a session token that another backend issued. The
        // array is filled before the loop replaces player.Session, so its entries still come from
        // the real login.
        string[] tokens =
        [
            "", "x", "..", "a.b.c", $"{pieces[0]}.{raised}.{pieces[2]}", $"{pieces[0]}.{raised}.", player.Session.RefreshToken,
            player.Session.Token[..^2], other.NewPlayer("phone").Session.Token,
        ];
        foreach (var token in tokens)
        {
            player.Session = new Session { Token = token };
            Assert.Equal(401, player.Refused(game => _ = game.Profile));
        }
    }

    [Theory]
    [InlineData("", 401)]
    [InlineData("Basic dGVzdGtleXM=", 401)]
    [InlineData("Basic d3Jvbmc6", 401)]
    [InlineData("Basic dGVzdGtleXM6", 200)]
    public void OnlyGamesWithTheKeyMayLogIn(string authorization, int status)
    {
        // The request goes straight to Server.Answer because a TestPlayer would bring its own
        // login. The four rows differ in the authorization header alone, so a changed status can
        // have no other cause.
        using var backend = new TestBackend();
        Assert.Equal(status, backend.Server.Answer("POST", "/v1/authenticate/device", "", authorization, """{"id":"phone","create":true}""").Status);
    }

    [Theory]
    [InlineData("POST", "/v1/user/set_username", "{\"userName\":")]
    [InlineData("POST", "/v1/user/set_username", "[]")]
    [InlineData("POST", "/v1/user/set_username", "{\"limit\":\"many\"}")]
    [InlineData("POST", "/v1/user/set_username", "\0\0\0")]
    [InlineData("POST", "/v1/chest/open_chest_slot", "{\"index\":99999999999999}")]
    [InlineData("POST", "/v1/chest/open_chest_slot", "{\"index\":-1}")]
    [InlineData("POST", "/v1/chest/open_chest_slot", "{\"index\":7,\"gems\":-5}")]
    [InlineData("POST", "/v1/character/upgrade_character", "{\"characterId\":\"Nobody\"}")]
    [InlineData("POST", "/v1/user/use_wild_cards", "{\"characterId\":\"Revav\",\"wc\":-3}")]
    [InlineData("POST", "/v1/user/update_deck", "{\"in_p\":3}")]
    [InlineData("POST", "/v1/item/purchase", "{\"itemId\":\"x' OR 1=1\"}")]
    [InlineData("POST", "/v1/market/purchase", "{\"packs\":[{\"id\":\"gems_4\"}]}")]
    [InlineData("POST", "/v1/user/delete_requested_user", "{\"userId\":\"somebody else\"}")]
    [InlineData("POST", "/v1/admin/update_character_levels", "{\"gems\":1000000}")]
    [InlineData("GET", "/v1/match/char_stats", "")]
    [InlineData("POST", "/v1/bp/reward", "{}")]
    [InlineData("GET", "/../players.db", "")]
    public void WhatMakesNoSenseIsRefusedInTheFormThatGamesReadAndChangesNothing(string method, string path, string body)
    {
        using var backend = new TestBackend(givesAway: false);
        var player = backend.NewPlayer();
        // Reading Profile asks the backend, so this is the state before the bad request. The
        // comparison at the end is by content and catches a partial change in any field of the
        // profile.
        var before = player.Profile;
        // One path ends in "stats" and gets a query with an unknown user; the other rows go out
        // with an empty query. The token is a good one throughout, so a refusal cannot come from
        // the login.
        var answer = backend.Server.Answer(method, path, path.EndsWith("stats") ? "?user_id=nobody&" : "", "Bearer " + player.Session.Token, body);
        // 501 is let through for routes that are not offered, but 500 is ruled out on the next
        // line: bad input has to be recognised, not end in an internal error.
        Assert.InRange(answer.Status, 400, 501);
        Assert.NotEqual(500, answer.Status);
        using var error = JsonDocument.Parse(answer.Body);
        Assert.NotEmpty(error.RootElement.GetProperty("message").GetString()!);
        Assert.Equal(before, player.Profile);
    }

    [Fact]
    public void NamesBelongToOnePlayerAndFreeOnesAreOffered()
    {
        using var backend = new TestBackend();
        var (one, two) = (backend.NewPlayer(), backend.NewPlayer());
        Assert.True(one.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "Cover Kings", Limit = 4 }).Success);
        // The name differs in case alone and counts as taken. That is an ordinary answer with
        // Success false, not an error status, and Limit 4 asks for four free names along with it.
        var refused = two.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "cover KINGS", Limit = 4 });
        Assert.False(refused.Success);
        Assert.Equal(4, refused.NamesList.Count);
        // An offered name must really be free, so the first one is taken at once.
        Assert.True(two.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = refused.NamesList[0] }).Success);
        // A name that is not allowed in itself is refused with 400, unlike a name that is merely
        // taken.
        Assert.Equal(400, two.Refused(game => game.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "<b>x</b>" })));
        // A game writes a line for each letter that it doesn't take; lines alone are no name.
        Assert.True(two.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "Red_Foxes_" }).Success);
        Assert.Equal(400, two.Refused(game => game.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "____" })));
        Assert.Equal("Cover Kings", two.Ask(Routes.GetPlayerDetails, one.Id, false).User.Username);
    }

    [Fact]
    public void OthersSeeNothingPrivate()
    {
        using var backend = new TestBackend();
        var (one, two) = (backend.NewPlayer(), backend.NewPlayer());
        var seen = two.Ask(Routes.GetPlayerDetails, one.Id, false).User;
        // Currencies and PrivateData are missing altogether for another player, not just emptied,
        // while CloudData must be the same as its owner sees it.
        Assert.Null(seen.Currencies);
        Assert.Null(seen.PrivateData);
        Assert.Equal(one.Profile.CloudData, seen.CloudData);
    }

    [Fact]
    public void TheNumberOfAnAccountOpensNoDoor()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer("phone");
        // The request merely states an account in Vars and proves nothing. Both routes must answer
        // 403, although the caller is logged in and Create is set.
        foreach (var route in new[] { Routes.AuthenticateGoogle, Routes.AuthenticateFacebook })
            Assert.Equal(403,
                player.Refused(game => game.Ask(route, new AuthenticateDeviceRequest { Id = "tablet", Create = true, Vars = { ["OpenId"] = "account" } })));
    }

    [Theory]
    [InlineData("captain zoe")]
    [InlineData("Captain  Zoe")]
    [InlineData("Captain Zoe.")]
    [InlineData("Cap\u0442ain Zoe")]
    [InlineData("C\u0430ptain Zo\u00eb")]
    [InlineData("CAPTA1N Z0E")]
    public void ANameThatLooksLikeAnothersIsTaken(string name)
    {
        using var backend = new TestBackend();
        // The rows vary case, spacing and punctuation, put Cyrillic letters in place of Latin
        // ones, add an accent, or use digits for letters ("CAPTA1N Z0E"). Comparing lower-case
        // text would catch the first row and miss the others.
        var (zoe, other) = (backend.NewPlayer(), backend.NewPlayer());
        Assert.True(zoe.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "Captain Zoe" }).Success);
        Assert.False(other.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = name }).Success);
        // The owner may move to a spelling that looks like his own name, so the likeness has to be
        // checked against other players' names and not against his.
        Assert.True(zoe.Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = "Captain Zoë" }).Success);
    }
}
