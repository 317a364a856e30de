/*
 * Drives the choice of batters and bowlers through the same buttons that a player sees, in a match
 * without a screen. Begin starts a short match that lets the player choose and runs it for half a
 * second; the tests then press buttons by their names, let time pass and look at the match or at
 * what is visible. TakeTheField carries a match on from the choice to the first ball. Time moves
 * only when a test advances the game, so a press is mostly followed by a short advance before the
 * next one.
 */
using System.Text.Json;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The player says who bats and who bowls, or lets the clock run out.</summary>
public sealed class SelectionTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so every case gets its own game here
    /// and Dispose ends it.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    private PhysicsSceneManager Begin(PlayerState side, bool hasWonToss = true)
    {
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side,
            LetsPlayerChoose: true, HasWonToss: hasWonToss)).Match;
        game.Advance(0.5);
        return match;
    }

    /// <summary>Until the first ball can be bowled.</summary>
    private void TakeTheField(PhysicsSceneManager match, double limit) =>
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, limit), "Nobody takes the field.");

    /// <summary>
    /// A second tap takes a man back: DezAD, Revav, DezAD, Zezo leaves Revav on strike with Zezo.
    /// Gaps are filled from the others: DezAD alone gets Revav as his partner. Dorez alone gives
    /// the same pair as no tap at all, Revav on strike and Dorez beside him.
    /// </summary>
    [Theory]
    [InlineData("DezAD Revav", true, CharacterId.DezAD, CharacterId.Revav)]
    [InlineData("DezAD Revav DezAD Zezo", true, CharacterId.Revav, CharacterId.Zezo)]
    [InlineData("DezAD", false, CharacterId.DezAD, CharacterId.Revav)]
    [InlineData("Dorez", false, CharacterId.Revav, CharacterId.Dorez)]
    [InlineData("", false, CharacterId.Revav, CharacterId.Dorez)]
    public void The_openers_are_those_who_were_chosen_and_the_first_of_the_others(string taps, bool confirms, CharacterId striker, CharacterId partner)
    {
        var match = Begin(PlayerState.eBattingTeam);
        foreach (var who in taps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            game.Press($"choose {who}");
            game.Advance(0.2);
        }
        if (confirms) game.Press("confirm selection");
        else
        {
            // With fewer than two chosen there is nothing to confirm, so only the clock can end
            // the choice. Eight seconds must be enough for it to do so.
            Assert.False(game.Sees("confirm selection"));
            game.Advance(8);
            Assert.Equal(GameState.eStadiumIntro, match.mCurrentGameState);
        }
        TakeTheField(match, 8);
        Assert.Equal((striker, partner),
            (match.mBatsmanManager.mStrikerBatsman!.myCharacter.GetMyCharacterId, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId));
    }

    [Fact]
    public void Each_choice_is_told_with_the_match_to_which_it_belongs()
    {
        Begin(PlayerState.eBowlingTeam);
        var rows = CustomAnalyticsService.Instance.Pending.Select(static row => JsonDocument.Parse(row).RootElement).ToArray();
        // Nobody has pressed anything yet, and both rows are pending in this order. Distinct
        // followed by Single demands that they share one match id.
        Assert.Equal(["batsman_selection", "bowler_selection"], rows.Select(static row => row.GetProperty("sub_event_name").GetString()));
        Assert.StartsWith("bot_match_", Assert.Single(rows.Select(static row => row.GetProperty("match_id").GetString()).Distinct()));
    }

    [Fact]
    public void Nobody_bowls_two_overs_and_a_wicket_brings_in_whom_the_player_wants()
    {
        var match = Begin(PlayerState.eBowlingTeam);
        game.Press("choose Trishot");
        game.Advance(0.2);
        game.Press("confirm selection");
        TakeTheField(match, 8);
        Assert.Equal(CharacterId.Trishot, match.CurrentBowler.GetMyCharacterId);

        // The choosers are called directly, which spares the test an over and a wicket. Trishot is
        // left out by the list that is passed in, and the callback is of no interest.
        match.mGamePlayUIController.WhoPlays.ChooseBowler(match.Fixture.mMyTeamData.BowlersBut([CharacterId.Trishot]), static _ => { });
        game.Advance(0.2);
        Assert.True(game.Sees("choose Slingshot"));
        Assert.False(game.Sees("choose Trishot"));
        var next = "";
        // The callback reads place 2 of the squad only when it is called, so it shows that the
        // chosen man has been moved there. Dorez is not on offer because he already holds one of
        // the first two places.
        match.mGamePlayUIController.WhoPlays.ChooseBatters(2, () => next = match.Fixture.mMyTeamData.characterSharedDataList[2].mCharacterId.ToString());
        game.Advance(0.2);
        Assert.False(game.Sees("choose Dorez"));
        game.Press("choose Zezo");
        game.Advance(1);
        // Whoever takes him back sends nobody in.
        game.Press("choose Zezo");
        Assert.False(game.Sees("confirm selection"));
        game.Press("choose Zezo");
        game.Advance(0.2);
        game.Press("confirm selection");
        Assert.Equal("Zezo", next);
        // The last who is left comes unasked.
        match.mGamePlayUIController.WhoPlays.ChooseBatters(3, () => next = match.Fixture.mMyTeamData.characterSharedDataList[3].mCharacterId.ToString());
        // No time passes between the call and this check: with one man left the callback must run
        // at once, without a button.
        Assert.Equal("DezAD", next);
    }

    [Theory]
    [InlineData(PlayerState.eBattingTeam, "THEIR BOWLER", "DezAD")]
    [InlineData(PlayerState.eBowlingTeam, "THEIR OPENERS", "Trishot")]
    public void Whoever_has_lost_the_toss_sees_whom_the_other_side_sends_before_he_chooses(PlayerState side, string theirs, string ours)
    {
        Begin(side, hasWonToss: false);
        Assert.True(game.Sees(theirs));
        // The order matters: their choice has to be visible while ours is still missing, and only
        // then may ours appear, within four seconds.
        Assert.False(game.Sees($"choose {ours}"));
        Assert.True(game.AdvanceUntil(() => game.Sees($"choose {ours}"), 4), "He waits for a computer.");
    }

    [Fact]
    public void The_last_seconds_of_a_bowler_are_counted()
    {
        var match = Begin(PlayerState.eBowlingTeam);
        game.Press("choose Trishot");
        game.Advance(0.2);
        game.Press("confirm selection");
        TakeTheField(match, 8);
        var counted = new List<string>();
        var clock = match.mGamePlayUIController.Clock.Face;
        Assert.True(clock.IsActive);
        // The condition runs again and again as the game advances, so it also serves as a
        // recorder. A text is added only when it differs from the last one, which turns many
        // frames of "3" into a single entry. It ends when the match leaves the bowler's selection,
        // with nobody having bowled.
        Assert.True(game.AdvanceUntil(() =>
        {
            if (clock.FindBelow("count") is Label { IsActive: true } label && counted.LastOrDefault() != label.Text) counted.Add(label.Text);
            return match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection;
        }, 16));
        Assert.Equal(["3", "2", "1"], counted);
        Assert.False(clock.IsActive);
    }
}
