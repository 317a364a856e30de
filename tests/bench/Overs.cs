using System.Diagnostics;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>Plays short matches against the computer, as fast as the processor allows, and tells of every ball.</summary>
internal static class Overs
{
    private static readonly CharacterId[][] Squads =
    [
        [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, CharacterId.Slingshot, CharacterId.Trishot, CharacterId.Barricade],
        [CharacterId.Frio, CharacterId.Bolt, CharacterId.Hercules, CharacterId.Gunner, CharacterId.QuickSand, CharacterId.Mysterio, CharacterId.Whirligig],
    ];

    public static void Play(Options options)
    {
        var skill = Skill.Of(options.Get("skill", "fair"));
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        var watch = Stopwatch.StartNew();
        var (overs, played, won, matches) = (0, 0.0, 0, 0);
        while (overs < count)
        {
            matches++;
            var result = PlayMatch(matches, seed + matches - 1, skill, options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
            overs += result.Overs;
            played += result.Seconds;
            if (result.Won) won++;
        }
        Console.Error.WriteLine($"{overs} overs, {won} of {matches} matches won, {played / watch.Elapsed.TotalSeconds:0} times real time");
    }

    public static (int Overs, double Seconds, bool Won) PlayMatch(int number, int seed, Skill skill, string stadium)
    {
        using var game = HeadlessHost.Start(seed);
        var (over, won) = (false, false);
        var play = ShortMatch.Start(new ShortMatchSetup(Team(0, false), Team(1, true),
            number % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, Seed: seed, Stadium: Enum.Parse<StadiumName>(stadium)));
        var match = play.Match;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, skill));
        play.Finished += result => (over, won) = (true, result);
        var (began, innings, wides, overs) = (0.0, 1, 0, 0);
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBowlerThrowBall) began = Time.Now; };
        match.GameStateChanged += (_, page) => { if (page == GameState.eFirstInningOver) innings = 2; };
        match.BallScored += () =>
        {
            var (delivery, shot, score) = (match.myBowlingData, match.myBattingData, match.mScoreManager);
            if (match.ballCounter % 6 == 0 && !score.currentBallResult.IsExtra()) overs++;
            wides += score.currentBallResult.IsExtra() ? 1 : 0;
            Console.WriteLine(JsonSerializer.Serialize(new
            {
                match = number, innings, over = match.ballCounter / 6 + 1, ball = match.ballCounter % 6 + 1,
                side = match.IsBatting ? "player" : "computer",
                bowler = match.CurrentBowler.GetMyCharacterId.ToString(), batter = match.Striker.GetMyCharacterId.ToString(),
                delivery = FormattableString.Invariant($"{match.currentBowlingSpeed:0} km/h {delivery.pitchPointerPosx:0.0} {delivery.pitchPointerPosz:0.0}"),
                shot = shot.perfectDataIndex < 0 ? "" : match.mCurrentBattingShotData.mShotName, output = ((BatsmanOutput)shot.finalBatsmanOutput).ToString(),
                timing = ((BatsmanHitTiming)shot.batsmanHitTiming).ToString(), result = score.currentBallResult.ToString(),
                runs = score.currentBallTotalRun, ran = match.totalCountThroughRunning, @out = score.currentBallResult.IsOut(),
                total = score.totalScore, wickets = score.totalWickets, seconds = Math.Round(Time.Now - began, 2),
            }));
        };
        if (!game.AdvanceUntil(() => over, 1200)) throw new TimeoutException($"Match {number} with seed {seed} hangs in {match.mCurrentGamePlayState}, {match.mCurrentGameState}.");
        return (overs, Time.Now, won);
    }

    private static TeamDataHolder Team(int squad, bool isOpponent) => new()
    {
        mIsForOpponent = isOpponent,
        characterSharedDataList = [.. Squads[squad].Select(static id => new CharacterSharedData { mCharacterId = id })],
    };
}
