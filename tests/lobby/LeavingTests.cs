/*
 * Checks every way out: leaving a match during a film, closing the window, and pressing Escape in
 * the terms, the lobby and other pages. BeginMatch brings the player into a running match, IsOn
 * tells whether a certain film is on, and PressEscape presses the key with time on both sides.
 * Afterwards the tests look at what must not stay behind, such as the match scene, a stopped
 * clock, lent characters or looping sounds.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LeavingTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Time runs before the key, so that what has just opened can settle, and after it, so that the
    /// answer to the key is on the screen when the test looks.
    /// </summary>
    private void PressEscape()
    {
        player.Network.Advance(0.7);
        player.Game.Enter();
        player.Game.Press(Key.Escape);
        player.Network.Advance(0.7);
    }

    /// <summary>Legends, ground, crowd and time are lent to the film: all of them are back, and silent.</summary>
    private void BeginMatch()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("fair"));
        // Whatever was complained about on the way into the match is dropped, so the checks at the
        // end speak of the match and of leaving it.
        player.Complaints.Clear();
    }

    [Theory]
    [InlineData("a decision")]
    [InlineData("a walk onto the field")]
    [InlineData("the winners' joy")]
    public void Whoever_leaves_a_match_in_the_middle_of_a_film_sees_and_hears_no_more_of_it(string film)
    {
        BeginMatch();
        Assert.True(player.Network.AdvanceUntil(() => IsOn(film), 1500), $"Nobody ever sees {film}.");
        player.Network.Advance(0.4);
        // The winners' film comes after the match, so Space ends it without a question. The other
        // two interrupt a match that is still going on, and leaving has to be confirmed.
        if (film == "the winners' joy") player.Game.Press(Key.Space);
        else
        {
            PressEscape();
            player.Press("YES");
        }
        player.See("back");
        player.Network.Advance(3);
        Assert.Null(PhysicsSceneManager.Instance.OrNull());
        Assert.Equal(1, Time.Scale);
        // Looks at inactive characters too, since one that is merely hidden would still be held by
        // the film. Those on a HeroStage are excepted.
        Assert.Empty(Game.All<Character>(withInactive: true)
            .Where(static who => who.Object.GetAbove<HeroStage>() == null && who.Object.GetAbove<Timeline>() != null));
        // Looping sounds are the ones that would go on without end; a single sound may fade out by
        // itself, and music may play on.
        Assert.DoesNotContain(Game.Service<SoundMixer>().Playing,
            static source => source.IsLooping && source.Group != Game.Service<SoundMixer>().Group(SoundMixer.Music));
        player.ReturnToLobby();
        player.See("PLAY");
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    [Fact]
    public void Who_closes_the_window_in_the_middle_of_a_film_is_asked_first_and_starts_in_the_lobby_again()
    {
        BeginMatch();
        Assert.True(player.Network.AdvanceUntil(() => IsOn("a decision"), 1500));
        // A refusal puts the question on the screen. NO withdraws the wish to close, so the next
        // attempt is refused again, and a second one directly after it, with the question still
        // open, is let through.
        Assert.False(player.Game.Host.MayClose!());
        player.Press("NO");
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance!.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 60),
            "The match does not go on.");
        Assert.True(player.Network.AdvanceUntil(() => IsOn("a decision"), 1500));
        Assert.False(player.Game.Host.MayClose!());
        // Whoever closes it once more knows.
        Assert.True(player.Game.Host.MayClose!());
        player.Restart();
        player.See("PLAY");
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    [Fact]
    public void A_match_waits_until_both_of_two_questions_are_answered()
    {
        BeginMatch();
        // Waits until a ball has been counted and the player is choosing his next one, so the
        // questions meet a match that is well under way.
        Assert.True(player.Network.AdvanceUntil(
            static () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlingControlSelection, Innings.ballCounter: > 0 }, 300));
        PressEscape();
        player.See("PLAY ON");
        // He looks elsewhere meanwhile: nobody counts him in before he has answered.
        player.Network.Minimise(player.Game, 1);
        player.Network.Advance(1.5);
        Assert.False(player.Sees("GET READY"));
        // Puts the second question over the first. Answering it with NO must leave the clock at 0,
        // because the pause is still open; PLAY ON sets it back to 1.
        Assert.False(player.Game.Host.MayClose!());
        player.See("CLOSE THE GAME?");
        player.Press("NO");
        player.Network.Advance(1);
        Assert.False(player.Sees("CLOSE THE GAME?"));
        Assert.Equal(0, Time.Scale);
        player.Press("PLAY ON");
        player.Network.Advance(1);
        Assert.Equal(1, Time.Scale);
    }

    /// <summary>
    /// A text other than the first two counts as the winners' film, so a new film needs an arm of
    /// its own.
    /// </summary>
    private static bool IsOn(string film) => film switch
    {
        "a decision" => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eDroneUmpireState, mTimelineManager.IsPlaying: true },
        "a walk onto the field" => Game.First<WalkIn>() != null,
        _ => Game.First<VictoryCutscene>() != null,
    };

    [Fact]
    public void Escape_agrees_to_no_terms()
    {
        // He has not come into the lobby here: the terms are still waiting for his answer, and
        // after Escape they must wait as before, with nothing stored.
        player.See("accept");
        PressEscape();
        player.Network.Advance(1);
        Assert.Equal(0, Preferences.GetInt(Constants.TermsKey));
        player.See("accept");
    }

    [Fact]
    public void At_home_escape_leads_out_of_the_game_and_elsewhere_back_home()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.See("back");
        PressEscape();
        player.See("PLAY");
        Assert.False(player.Sees("LEAVE THE GAME?"));
        // In the lobby the first Escape asks and the second takes the question back, so pressing
        // it repeatedly does not quit. That takes a YES.
        PressEscape();
        Assert.True(player.Sees("LEAVE THE GAME?"));
        PressEscape();
        Assert.False(player.Sees("LEAVE THE GAME?"));
        Assert.False(player.Game.Host.QuitRequested);
        player.Press("menu");
        player.Press("LEAVE GAME");
        player.Press("YES");
        Assert.True(player.Game.Host.QuitRequested);
    }
    [Fact]
    public void The_rules_lead_back_to_the_settings_also_when_a_friend_has_called_in_between()
    {
        player.ComeIntoLobby();
        UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2));
        player.Press("CONTROLS");
        player.Press("RULES");
        player.See("LET'S GO");
        // The room opens on top of the rules, which were opened from the settings. Going back has
        // to uncover them one by one, so the way to the settings must not be lost when another
        // window comes between.
        Doors.Open(UIController.UIWindowName.CustomRoom);
        player.Press("back");
        player.Press("LET'S GO");
        player.See("MEET COACH");
    }
}
