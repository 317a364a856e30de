/*
 * Plays short matches in a headless game and holds what the ground shows against what the match
 * says. Each test builds the Jamaica ground, lets a ScriptedPlayer play, and steps frame by frame
 * until Finished is raised or 54,000 frames are over. Expected values come from the match's own
 * events and scores, and a count at the end proves that something was compared at all.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the ground's big screens tell where no camera has time for them.</summary>
public sealed class BigScreenTests
{
    [Fact]
    public void They_show_whoever_has_earned_the_word_and_never_runs_off_no_ball()
    {
        using var game = HeadlessHost.Start();
        DeviceIdentification.Instance.ChangeQualityConfiguration(QualityType.Low);
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        play.Object.Add<ScriptedPlayer>(player => player.Match = play.Match);
        var (match, shouts, isOver, wanted) = (play.Match, 0, false, "");
        play.Finished += _ => isOver = true;
        // An empty string means that nothing is due. The bowler belongs to the other side, hence
        // the negated flag.
        match.BillboardWanted += moment => wanted = moment is "eBoundaryFour" or "eBoundarySix" ? Portrait.Of(match.Striker.GetMyCharacterId, match.IsBatting)
            : moment.StartsWith("eOut", StringComparison.Ordinal) ? Portrait.Of(match.CurrentBowler.GetMyCharacterId, !match.IsBatting)
            : "";
        for (var i = 0; i < 900 * 60 && !isOver; i++)
        {
            game.Advance();
            // Without a card the expected face stays due, and is compared in the first frame that
            // has one.
            if (Game.All<LiveScreens>().FirstOrDefault()?.Card is not { } card) continue;
            Assert.NotEqual("OFF 0 BALLS", card.Bottom);
            if (wanted.Length == 0) continue;
            Assert.Equal(wanted, card.Face);
            (wanted, shouts) = ("", shouts + 1);
        }
        Assert.True(shouts > 0);
    }

    [Fact]
    public void Round_the_field_runs_what_is_needed_now()
    {
        using var game = HeadlessHost.Start(4);
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        play.Object.Add<ScriptedPlayer>(player => player.Match = play.Match);
        var (match, isOver, before) = (play.Match, false, (0, 0, 0, 0));
        HashSet<string> told = [];
        play.Finished += _ => isOver = true;
        for (var i = 0; i < 900 * 60 && !isOver; i++)
        {
            game.Advance();
            var now = match.mScoreManager.OnBoards;
            // In the frame in which a ball is called everybody writes at once.
            if (now != before)
            {
                before = now;
                continue;
            }
            if (Game.All<BoundaryBoardManager>().First().Text is not { } text || !text.Contains(" FROM ", StringComparison.Ordinal)) continue;
            // The chase has 12 balls. With 8 runs needed after 7 balls, the text must be "8 RUNS
            // FROM 5 BALLS".
            var (runs, left) = (now.Needed, 12 - now.Balls);
            Assert.Equal($"{runs} RUN{(runs > 1 ? "S" : "")} FROM {left} BALL{(left > 1 ? "S" : "")}", text);
            told.Add(text);
        }
        // The set keeps different texts only, so a board that stands still doesn't pass.
        Assert.True(told.Count > 2);
    }
}
