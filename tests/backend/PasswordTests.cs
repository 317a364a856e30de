/*
 * Exercises sign-in by name and password, by a code sent on request, and by device alone, and how
 * the three affect one another. Each test builds its own TestBackend, makes players by device name
 * and drives them through Give and LogIn, which send the same request and differ only in its
 * Create flag. A session returned by these helpers takes effect for a player only once it is
 * assigned to its Session. Time moves through backend.Wait, so the order of waits and logins
 * decides which sessions and codes still count.
 */
using Api;

namespace Quorvale.Tests.Backend;

public sealed class PasswordTests
{
    [Fact]
    public void A_password_opens_the_team_on_another_computer()
    {
        using var backend = new TestBackend();
        var mine = backend.NewPlayer("my device");
        var other = backend.NewPlayer("other device");
        // The name is given with a capital K, while the next line tries it in lower case with a
        // blank at the end and is refused as taken: names are compared without case or outer
        // blanks.
        Give(mine, "my device", "Kings@example.org", "googly googly");
        Assert.Equal(409, other.Refused(game => Give(game, "other device", "kings@example.org ", "something else")));
        // The name already belongs to this team, so the 400 can only come from the word itself.
        Assert.Equal(400, mine.Refused(game => Give(game, "my device", "kings@example.org", "short")));
        // A password can be set only from a device that opens the team; this one was never signed
        // in, hence 401 even with a valid session.
        Assert.Equal(401, mine.Refused(game => Give(game, "nobody's device", "someone", "googly googly")));

        // Kept before the session changes, because the last two checks need the id of the guest
        // team this device had at first.
        var guest = other.Id;
        other.Session = LogIn(other, "other device", " KINGS@example.org", "googly googly");
        // The profile is read with the session just assigned, so it shows the team the password
        // opened and not the guest's.
        Assert.Equal(mine.Id, other.Profile.Id);
        // From now on the device alone is enough, until its own player wants to come back.
        Assert.Equal(mine.Id, backend.NewPlayer("other device").Id);
        // Going back also undoes the tie between device and team, which is why the plain sign-in
        // on the next line finds the guest again.
        Assert.Equal(guest, ComeBack(other, "other device").Id);
        Assert.Equal(guest, backend.NewPlayer("other device").Id);
    }

    [Fact]
    public void A_new_password_shows_out_whoever_came_in_by_the_old_one()
    {
        using var backend = new TestBackend();
        var mine = backend.NewPlayer("my device");
        // Unlike in the test above, the returned session is kept: the refresh further down must
        // succeed with the token that came with the latest password.
        mine.Session = Give(mine, "my device", "kings", "googly googly");
        var thief = backend.NewPlayer("thief");
        thief.Session = LogIn(thief, "thief", "kings", "googly googly");
        // Puts a clear gap between the thief's login and the change of password, so his session is
        // the older of the two.
        backend.Wait(TimeSpan.FromMinutes(5));

        mine.Session = Give(mine, "my device", "kings", "a better word");
        // The three ways back in are tried in turn: the old refresh token, the device that was
        // tied to the team, and the old password.
        Assert.Equal(401, thief.Refused(game => game.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = game.Session.RefreshToken })));
        // Create is true and the answer is still 401: a device that has been shown out does not
        // quietly get a new team. Only the explicit request in ComeBack gives it one.
        Assert.Equal(401, thief.Refused(game => game.Ask(Routes.AuthenticateDevice, new AuthenticateDeviceRequest { Id = "thief", Create = true })));
        Assert.Equal(401, thief.Refused(game => LogIn(game, "thief", "kings", "googly googly")));
        Assert.NotEqual(mine.Id, ComeBack(thief, "thief").Id);
        Assert.NotEmpty(mine.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = mine.Session.RefreshToken }).Token);
        Assert.Equal(mine.Id, backend.NewPlayer("my device").Id);
    }

    [Fact]
    public void A_password_from_a_day_that_has_not_come_keeps_out_only_the_thief()
    {
        using var backend = new TestBackend();
        // The clock runs 400 days ahead while the password and the first sessions are made, so
        // their times lie in the future once it is set back.
        backend.Wait(TimeSpan.FromDays(400));
        var mine = backend.NewPlayer("my device");
        Give(mine, "my device", "kings", "googly googly");
        var thief = backend.NewPlayer("thief");
        thief.Session = LogIn(thief, "thief", "kings", "googly googly");
        backend.Wait(TimeSpan.FromMinutes(5));
        Give(mine, "my device", "kings", "a better word");

        // Somebody sets the clock right.
        backend.Wait(TimeSpan.FromDays(-400));
        // This session dates from about 400 days before the recorded change of password. A plain
        // comparison of the two times would throw the owner out, yet the refresh an hour later
        // must work.
        mine = backend.NewPlayer("my device");
        backend.Wait(TimeSpan.FromHours(1));
        Assert.NotEmpty(mine.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = mine.Session.RefreshToken }).Token);
        // The thief's token was made five minutes before the change, on the same wrong clock, and
        // stays refused after the correction.
        Assert.Equal(401, thief.Refused(game => game.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = game.Session.RefreshToken })));
    }

    [Fact]
    public void Guessing_takes_longer_than_anybody_lives_and_keeps_nobody_else_out()
    {
        using var backend = new TestBackend();
        var mine = backend.NewPlayer("my device");
        Give(mine, "my device", "kings", "googly googly");
        var thief = backend.NewPlayer("thief", from: "192.0.2.66");
        // Five wrong words are each answered with 401. The sixth attempt gets 429 although its
        // password is right, so the limit is checked before the word.
        for (var i = 0; i < 5; i++) Assert.Equal(401, thief.Refused(game => LogIn(game, "thief", "kings", $"wrong guess {i}")));
        Assert.Equal(429, thief.Refused(game => LogIn(game, "thief", "kings", "googly googly")));
        // The same name opens at once for another player, so the thief's failures do not lock the
        // team itself.
        Assert.NotEmpty(LogIn(mine, "new device", "kings", "googly googly").Token);
        backend.Wait(TimeSpan.FromMinutes(2));
        // Getting 401 and not 429 shows that after two minutes a guess is looked at again.
        Assert.Equal(401, thief.Refused(game => LogIn(game, "thief", "kings", "wrong again")));
    }

    /// <summary>By the name that goes with the password, or by that of a squad whose password nobody ever chose.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_number_from_whoever_runs_it_opens_a_lost_team_once(bool hadPassword)
    {
        using var backend = new TestBackend();
        var mine = backend.NewPlayer("lost device");
        // Without a password the team is found by its own username; the upper case makes sure that
        // this search ignores case too.
        var name = hadPassword ? "kings@example.org" : mine.Profile.Username.ToUpperInvariant();
        if (hadPassword) Give(mine, "lost device", name, "googly googly");
        var newcomer = backend.NewPlayer("new device");
        // An unknown name is not refused, as Ask would throw then; only the empty list of codes
        // shows that nothing was sent.
        Send(newcomer, "nobody is called so");
        Assert.Empty(backend.Codes);

        Send(newcomer, name);
        Send(newcomer, name);
        // Two requests in a row leave one code, so asking again does not pile up valid numbers.
        var (team, code) = Assert.Single(backend.Codes);
        Assert.Equal(mine.Profile.Username, team);
        // The code counts only together with the name it was sent for. This failed try must not
        // use it up, since the next line still needs it.
        Assert.Equal(401, newcomer.Refused(game => LogIn(game, "new device", "somebody else", code)));
        // The code travels in the place of the password.
        newcomer.Session = LogIn(newcomer, "new device", name, code);
        Assert.Equal(mine.Id, newcomer.Profile.Id);
        Assert.Equal(401, backend.NewPlayer("thief").Refused(game => LogIn(game, "thief", name, code)));
        // What he chooses now counts from here on.
        newcomer.Session = Give(newcomer, "new device", "kings again", "a better word");
        Assert.Equal(mine.Id, backend.NewPlayer("new device").Id);
    }

    [Fact]
    public void Such_a_number_ends_by_itself_and_by_guesses_from_wherever()
    {
        using var backend = new TestBackend();
        var mine = backend.NewPlayer("my device");
        Give(mine, "my device", "kings", "googly googly");
        Send(mine, "kings");
        // Ten minutes are already too long: the code is refused at exactly that age.
        backend.Wait(TimeSpan.FromMinutes(10));
        Assert.Equal(401, mine.Refused(game => LogIn(game, "new device", "kings", backend.Codes[^1].Code)));

        // The first code has ended, so this request makes a second one, and [^1] below picks the
        // newest.
        Send(mine, "kings");
        // Each guess comes from a new player at a new address, so no single address reaches the
        // limit of five. The guesses must be counted against the code itself for the right number
        // to fail afterwards.
        for (var i = 0; i < 5; i++)
            Assert.Equal(401, backend.NewPlayer($"thief {i}", from: $"192.0.2.{i}").Refused(game => LogIn(game, "thief", "kings", "12345678x")));
        Assert.Equal(2, backend.Codes.Count);
        Assert.Equal(401, mine.Refused(game => LogIn(game, "new device", "kings", backend.Codes[^1].Code)));
        // Using up the guesses ends the code but leaves the password working.
        Assert.NotEmpty(LogIn(mine, "new device", "kings", "googly googly").Token);
    }

    private static void Send(TestPlayer game, string name) => game.Ask(Routes.SendLoginCode, new AuthenticateEmailRequest { EmailId = name });

    /// <summary>Whoever is a guest of this device wants his own team.</summary>
    private static User ComeBack(TestPlayer game, string device)
    {
        // ReplaceBindAccount is what parts the device from the team it was tied to; without it the
        // device would open that team again, or be refused after a change of password.
        game.Session = game.Ask(Routes.AuthenticateDevice, new AuthenticateDeviceRequest { Id = device, Create = true, ReplaceBindAccount = true });
        return game.Profile;
    }

    private static Session Give(TestPlayer game, string device, string name, string word) => Ask(game, device, name, word, isNew: true);
    private static Session LogIn(TestPlayer game, string device, string name, string word) => Ask(game, device, name, word, isNew: false);

    /// <summary>
    /// The device goes along in Vars, where the backend finds which device to tie to the team or to
    /// check.
    /// </summary>
    private static Session Ask(TestPlayer game, string device, string name, string word, bool isNew) =>
        game.Ask(Routes.AuthenticateEmail, new AuthenticateEmailRequest { EmailId = name, Password = word, Create = isNew, Vars = { ["Device"] = device } });
}
