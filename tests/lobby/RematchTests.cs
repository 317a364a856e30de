using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>After a match both may want another one.</summary>
public sealed class RematchTests : TwoPlayers
{
    /// <summary>They have met, and one has left the field: both see the result.</summary>
    private void SeeResult()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        One.Press("leave");
        One.Press("YES");
        Two.Press("OK", 60);
        One.See("back");
        Two.See("back");
    }

    private static Rematch.Standing Standing(Newcomer player) => In(player, static () => Talk.Now);
    private static Rematch Talk => Game.Current.Find<Rematch>()!;

    private static void Do(Newcomer player, Action<Rematch> what) => In(player, () =>
    {
        what(Talk);
        return true;
    });

    private void Await(Newcomer player, Rematch.Standing standing) =>
        Assert.True(Network.AdvanceUntil(() => Standing(player) == standing, 20), $"He stands at {Standing(player)}, not at {standing}.");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_who_want_another_match_play_it_for_the_same_fee(bool bothAskAtOnce)
    {
        SeeResult();
        var ground = In(One, static () => MatchManager.Instance.Opponent!.Stadium);
        Do(One, static talk => talk.Ask());
        if (bothAskAtOnce) Do(Two, static talk => talk.Ask());
        else
        {
            Await(Two, Rematch.Standing.TheyAsk);
            Do(Two, static talk => talk.OnClickAccept());
        }
        Await(One, Rematch.Standing.Begins);
        Await(Two, Rematch.Standing.Begins);
        if (bothAskAtOnce) return;
        var friendly = new HashSet<int>();
        Network.Instead = call =>
        {
            if (call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal)
                && System.Text.Json.JsonDocument.Parse(call.Body!).RootElement.TryGetProperty("friendly_match", out var value))
                friendly.Add(value.GetInt32());
            return null;
        };
        One.PlayMatch(Skill.Of("good"));
        Two.PlayMatch(Skill.Of("fair"));
        Assert.Equal((ground, ground), (In(One, Ground), In(Two, Ground)));
        // The line breaks once: the way back into this match holds too.
        Network.Advance(20);
        Network.Cut(One.Game, 3);
        One.See("SCOREBOARD", 900);
        Two.See("SCOREBOARD", 60);
        var won = In(One, static () => Game.Current.Find<MatchFlow>()!.Result!.Won);
        Assert.Equal(won ? (500, 500) : (400, 600), (In(One, Coins), In(Two, Coins)));
        // It has a room of its own, and yet it is no friendly.
        Assert.Equal([-1], friendly);

        static StadiumName Ground() => PhysicsSceneManager.Instance!.Fixture.mCurrentStadiumName;
        static int Coins() => UserSession.Instance.Coins;
    }

    [Fact]
    public void Nobody_waits_for_one_who_does_not_want_to_or_has_gone()
    {
        SeeResult();
        Two.See("rematch");
        Network.Advance(2);
        var (yes, no) = (PlaceOf("rematch"), PlaceOf("back"));
        // He reads the scorecard meanwhile, and looks for its highlights: the question brings him back.
        In(Two, static () =>
        {
            Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.Summary);
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow,
                new HighlightProperties(HighlightManager.Instance.Match, isKept: false));
            return true;
        });
        Network.Advance(1);
        Assert.False(Two.Sees("accept rematch"));
        Do(One, static talk => talk.Ask());
        Await(Two, Rematch.Standing.TheyAsk);
        Assert.Equal(GameFlowState.eMatchResultState, In(Two, static () => GameFlowManager.Instance.GetCurrentGameFlowState));
        Two.See("accept rematch");
        Network.Advance(0.5);
        // Who presses a key while the question comes gives the answer that he means.
        Assert.Equal((yes, no), (PlaceOf("accept rematch"), PlaceOf("decline rematch")));
        Two.Press("decline rematch");
        Await(One, Rematch.Standing.Refused);
        // He changes his mind, and asks himself; but then he goes.
        Two.Press("rematch");
        Await(One, Rematch.Standing.TheyAsk);
        Two.Press("back");
        Await(One, Rematch.Standing.Refused);

        int PlaceOf(string key) => In(Two, () => (int)(Two.Game.See(key).Middle.X / 8));
    }

    /// <summary>One is at the result as soon as he has left the field, while the other one still reads that he has won.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_question_that_comes_before_his_result_waits_for_it_as_long_as_somebody_asks(bool stillAsks)
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        One.Press("leave");
        One.Press("YES");
        Two.See("OK", 60);
        One.Press("rematch");
        Network.Advance(2);
        Assert.Equal(Rematch.Standing.WeAsk, Standing(One));
        if (!stillAsks) One.Press("back");
        Two.See(stillAsks ? "accept rematch" : "HAS LEFT", 30);
    }

    [Fact]
    public void Whoever_still_reads_the_result_sees_that_the_other_one_has_gone()
    {
        SeeResult();
        Two.See("rematch");
        One.Press("EXIT TO LOBBY");
        Two.See("HAS LEFT", 2);
        Assert.False(Two.Sees("rematch"));
        // Even a word that was on its way is answered.
        Do(Two, static talk => talk.Forget());
        Do(Two, static talk => talk.Ask());
        Await(Two, Rematch.Standing.Refused);
    }

    [Fact]
    public void Whoever_looks_for_the_next_match_cannot_be_asked_until_he_calls_it_off()
    {
        SeeResult();
        Two.Press("next match");
        One.See("HAS LEFT", 5);
        Assert.False(One.Sees("rematch"));
        Two.Press("CANCEL", 5);
        Two.Press("rematch", 10);
        One.Press("accept rematch", 10);
        Await(Two, Rematch.Standing.Begins);
        Await(One, Rematch.Standing.Begins);
    }

    [Fact]
    public void Who_calls_the_next_match_off_still_has_won_the_last_one()
    {
        SeeResult();
        Two.Press("next match");
        Two.Press("CANCEL", 5);
        Two.See("next match", 10);
        var winner = In(Two, static () =>
        {
            Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.Summary);
            return UserSession.Instance.Username.ToUpperInvariant();
        });
        Two.See($"{winner} WON", 5);
    }

    [Fact]
    public void Whoever_was_without_a_line_for_a_moment_can_be_asked_again()
    {
        SeeResult();
        Two.See("rematch");
        Network.Cut(One.Game, 6);
        Two.See("HAS LEFT", 20);
        Two.See("rematch", 20);
        Two.Press("rematch");
        Await(One, Rematch.Standing.TheyAsk);
    }
}
