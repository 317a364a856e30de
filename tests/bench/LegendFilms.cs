/*
 * Plays scripted innings and keeps, for each legend and each thing he has to show, the ball that
 * shows it best, as one line of JSON. Record decides which films are wanted and rewrites the file
 * after each; Film plays one seeded match after another, and its handlers on the match bring the
 * wanted ball about and judge it once it is scored. WorthOf gives that judgement from 0, useless,
 * to Best, which ends the search. Games are opened one at a time, each closed before the next
 * starts.
 */
using System.Text.Json;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Plays innings until each legend has shown his ability and his own shot or ball, and writes the best of them down, for the game to play it again.
/// It goes on with the file that there is: whoever has a ball keeps it, unless he is asked for.
/// </summary>
internal static class LegendFilms
{
    /// <summary>A ball that needs no better one.</summary>
    private const int Best = 10;

    /// <summary>Only who hits with all his power plays his own shot.</summary>
    private static readonly Skill Sure = new("sure", TimingError: 0.02f, Judgement: 1, LengthError: 1, AimError: 0, Loft: 1);

    public static void Record(Options options)
    {
        // Without "only" the split gives a single empty name, which fits no legend, so just the
        // missing films are made. With names, those legends are filmed anew, and missing films of
        // the others are still made too.
        var (file, only) = (Path.GetFullPath(options.Get("write", "assets/data/legend-films.json")), options.Get("only", "").Split(','));
        var films = new SortedDictionary<(CharacterId, VideoPlayerInfoType), string>();
        if (File.Exists(file))
            foreach (var known in JsonSerializer.Deserialize<JsonElement[]>(File.ReadAllText(file))!)
                films[(Read<CharacterId>(known, "Legend"), Read<VideoPlayerInfoType>(known, "Shows"))] = JsonSerializer.Serialize(known);
        foreach (var hero in Enum.GetValues<CharacterId>().Where(static each => each >= 0))
            foreach (var what in Of(hero).Where(what => !films.ContainsKey((hero, what)) || only.Contains(hero.ToString())))
            {
                if (Film(hero, what, options.Get("innings", 10)) is not { } film) continue;
                // A new film replaces the old one without comparing the two; where no ball was
                // worth anything, the line before has left the old one in place.
                films[(hero, what)] = film;
                // Whoever has no time for all of them goes on another day.
                File.WriteAllText(file, $"[\n{string.Join(",\n", films.Values)}\n]\n");
            }

        static T Read<T>(JsonElement known, string field) where T : struct => Enum.Parse<T>(known.GetProperty(field).GetString()!);
    }

    private static VideoPlayerInfoType[] Of(CharacterId hero)
    {
        using var game = HeadlessHost.Start();
        return LegendFilm.AllOf(hero);
    }

    private static string? Film(CharacterId hero, VideoPlayerInfoType what, int innings)
    {
        // These outlive the single innings: a later seed must beat the best ball of all seeds
        // before it.
        var (best, worth, told) = (new HighlightData(), 0, "nothing");
        for (var seed = 1; seed <= innings && worth < Best; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            BackendTables.TellOfGear();
            DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
            var ((ours, theirs), isBatting, isOver) = (LegendFilm.SidesOf(hero), LegendFilm.SideOf(hero) == HighlightsInningFor.eMeAsBatter, false);
            var play = ShortMatch.Start(new ShortMatchSetup(ours, theirs, isBatting ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam,
                Difficulty: 4, Seed: seed, Stadium: LegendFilm.Ground));
            var (match, own, isOwnShot) = (play.Match, OwnWay(hero), what == VideoPlayerInfoType.SignatureShot);
            // Seeds 1, 2 and 3 play as good, fair and poor, and so on in turn, unless his own shot
            // is wanted, which needs the sure hand. The aim is worked out when it is asked for,
            // since the striker changes: for a left-hander it is mirrored, so 90 becomes 270.
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed, player.Aimed) =
                (match, isOwnShot ? Sure : Hand(seed), seed, isOwnShot ? () => match.StrikerIsLefty ? 360 - own : own : null));
            HighlightManager.Instance.Follow(match, "");
            match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
            // Each kind of film needs its help at another moment: the ability when the match waits
            // for it, the variation while the bowler's controls are chosen, and the suitable ball
            // during the run-up, when it is known whether the legend is on strike.
            match.GamePlayStateChanged += (_, state) =>
            {
                if (state == GamePlayState.eWaitingForAbility && what == VideoPlayerInfoType.Ability) Call(match, hero);
                else if (state == GamePlayState.eBowlingControlSelection && what == VideoPlayerInfoType.VariationBall) VariationBall.Prepare(match);
                else if (state == GamePlayState.eBowlerRunnerUp && isOwnShot && match.Striker.GetMyCharacterId == hero) BowlFor(match, own);
            };
            match.BallScored += () =>
            {
                var ball = HighlightManager.Of(LegendFilm.SideOf(hero), HighlightManager.Instance.Match)[^1];
                // Only a strictly better ball is taken, so among equals the earliest stays, and a
                // ball worth 0 never becomes a film.
                if ((isBatting ? ball.mStrikerId : ball.mBowlerId) != hero || WorthOf(match, what, ball) is var now && now <= worth) return;
                (best, worth, told) = (ball, now, $"{ball.mCurrentBallResult}, {(BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput}");
            };
            game.AdvanceUntil(() => isOver || worth >= Best, 900);
        }
        Console.WriteLine($"{hero}, {what}: {worth} of {Best}, {told}");
        // Legend and Shows are written as enum names because Record parses them back by name to
        // find out which films there are.
        return worth == 0 ? null : $"{{\"Legend\":\"{hero}\",\"Shows\":\"{what}\",\"Ball\":{JsonSerializer.Serialize(best, HighlightManager.Fields)}}}";
    }

    /// <summary>Where a batter's own shot goes, as he sees it.</summary>
    private static float OwnWay(CharacterId hero) =>
        Array.Find(Tables.Get<BattingShotDataHolder>("shots").Strokes, each => each.Legends.Contains(hero)) is { } own ? Zones.ZoneMiddles[(int)own.Zones[0]] : 0;

    /// <summary>Not every stroke suits every ball: he gets one that suits his own.</summary>
    private static void BowlFor(PhysicsSceneManager match, float way)
    {
        const int tries = 500;
        // Draws a line and a depth at random and asks the shot search what a stroke that way would
        // make of them. It stops at the first ball met cleanly with his own shot in a zone without
        // penalty. If none of the tries fits, the last one drawn stands, and WorthOf sorts out the
        // result.
        for (var i = 0; i < tries; i++)
        {
            Trial.KeepToLine(match, match.Chance.Float(-1, 0.6f), match.Chance.Float(-9.5f, -4));
            match.ShotSearch.CalculateBattingShotDataV2(way, 100, false);
            if (match.ShotSearch.mPerfectDataIndex is >= 0 and < BattingShotData.CleanPoints && match.Shot.IsSignatureShot
                && match.ShotForce.GetPenaltyPercentage(match.ShotSearch.mCurrentZoneId) == 0) return;
        }
    }

    /// <summary>Some abilities only help who misses.</summary>
    private static Skill Hand(int seed) => Skill.Of((seed % 3) switch { 0 => "poor", 1 => "good", _ => "fair" });

    /// <summary>Again with each ball of his.</summary>
    private static void Call(PhysicsSceneManager match, CharacterId hero)
    {
        var who = match.IsBatting ? match.Striker : match.CurrentBowler;
        if (who.GetMyCharacterId != hero) return;
        (who.mIsAlowBattingAbility, who.mIsAlowBowlingAbility) = (match.IsBatting, !match.IsBatting);
        if (match.IsBatting) match.AbilityUse.UpdateAfterBattingAbilityTrigger();
        else match.AbilityUse.UpdateAfterBowlingAbilityTrigger();
    }

    /// <summary>How well one sees in this ball what he can.</summary>
    private static int WorthOf(PhysicsSceneManager match, VideoPlayerInfoType what, HighlightData ball)
    {
        if (ball.mCurrentBallResult.IsExtra() || ball.mBeganAsFreeHit) return 0;
        // Seen from the legend's side: his own ability is the one used, that of his opponent
        // disturbs, and a disturbed ball is worth nothing below.
        var (used, disturbed) = match.IsBatting ? (ball.mHadBattingAbility, ball.mHadBowlingAbility) : (ball.mHadBowlingAbility, ball.mHadBattingAbility);
        var shows = what switch
        {
            VideoPlayerInfoType.Ability => used,
            VideoPlayerInfoType.SignatureShot => !used && match.Shot.IsSignatureShot && (BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput < BatsmanOutput.eOutsideEdge,
            _ => !used && ball.mMyBowlingData.VariationBallType > 0,
        };
        var hero = match.IsBatting ? match.Striker : match.CurrentBowler;
        // Without an ability in use, eNone leads to the general cases for batter or bowler. The
        // halving afterwards is in whole numbers: a six of 10 becomes 5 and the search goes on, a
        // four of 8 becomes 4, and a 1 becomes 0, which is no film at all.
        var worth = shows && !disturbed ? WorthOf(match, used ? hero.GetMyAbilityType : AbilityType.eNone, ball) : 0;
        // With less than all his power it is only half of it.
        return what == VideoPlayerInfoType.SignatureShot && !match.Shot.IsWorthyOfLegend ? worth / 2 : worth;
    }

    private static int WorthOf(PhysicsSceneManager match, AbilityType ability, HighlightData ball)
    {
        var (result, caught, ran) = (ball.mCurrentBallResult, ball.mMyFieldingData.catchResult, ball.mScore.mCountThroughRunning);
        var isHit = (BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput < BatsmanOutput.eOutsideEdge;
        // Nearly every case gives 1 when the ability was at work but its effect can't be seen, so
        // that there is some film at least. A single under eSprint gives 2, two runs give Best,
        // and getting out gives 0. A hit that met a wall loses its runs: 10 for none, 6 for a
        // four. The two general cases must come last, the batter's first, as the bowler's takes
        // whatever is left.
        return ability switch
        {
            AbilityType.eRePlay => caught == CatchResult.eFailBecauseOfReplayAbility ? Best : 1,
            AbilityType.eIgnite => caught == CatchResult.eFailBecauseOfIgniteAbility ? Best : 1,
            AbilityType.eSpectralStumps => !isHit && match.Trajectory.mIsBallWillHitOnWicket && !result.IsOut() ? Best : 1,
            AbilityType.eSprint or AbilityType.eBonus or AbilityType.eConceal => result.IsOut() ? 0 : ran >= 2 ? Best : 1 + ran,
            AbilityType.eFreezingFielders => result == BallResult.eFour || ran >= 2 ? Best : 1,
            AbilityType.eWalls or AbilityType.eNets or AbilityType.eBillboards => isHit && match.Foresight.HasMetObstacle ? Best - ball.mScore.Runs : 1,
            AbilityType.eRunLocked or AbilityType.eStatic or AbilityType.eLoftLock or AbilityType.eTriplicate or AbilityType.eSpirit =>
                isHit && ball.mScore.Runs == 0 && ball.mMyFieldingData.fielderRunningTime > 0.5f ? Best : 1,
            _ when match.IsBatting => result == BallResult.eSix ? Best : result == BallResult.eFour ? 8 : 1,
            _ => result == BallResult.eBoldOut ? Best : result.IsOut() ? 8 : isHit ? 1 : 5,
        };
    }
}
