/*
 * Fills a JSON file with one ball per legend, the one that shows his ability best. Record reads
 * the balls already in the file, then has Film play headless innings for each legend who is
 * missing or asked for, and saves after each of them. During those innings Call sets the ability
 * off whenever the match waits for one, and WorthOf marks each finished ball of the legend from 0
 * to 10. HighlightManager.Instance holds the balls played, so Film makes it follow each new match
 * before reading from it.
 */
using System.Text.Json;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Plays innings until each legend has shown what only he can, and writes the best ball of each down, for the game to play it again.
/// It goes on with the file that there is: whoever has a ball keeps it, unless he is asked for.
/// </summary>
internal static class AbilityFilms
{
    /// <summary>A ball that needs no better one.</summary>
    private const int Best = 10;

    /// <summary>
    /// Legends are filmed in turn and the whole file is rewritten after each, so a run that is
    /// broken off keeps what it has finished.
    /// </summary>
    public static void Record(Options options)
    {
        // Without "only" the split gives a single empty name, which matches no legend, so just the
        // missing ones are filmed.
        var (file, only) = (Path.GetFullPath(options.Get("write", "assets/data/ability-films.json")), options.Get("only", "").Split(','));
        var films = new SortedDictionary<CharacterId, string>();
        // Known balls are kept as JSON text and go back as they came; only the legend's name is
        // read, as the key for sorting. A name that the enum doesn't have throws.
        if (File.Exists(file))
            foreach (var known in JsonSerializer.Deserialize<JsonElement[]>(File.ReadAllText(file))!)
                films[Enum.Parse<CharacterId>(known.GetProperty("Legend").GetString()!)] = JsonSerializer.Serialize(known);
        // Ids below zero are passed over.
        foreach (var hero in Enum.GetValues<CharacterId>().Where(hero => hero >= 0 && (!films.ContainsKey(hero) || only.Contains(hero.ToString()))))
        {
            films[hero] = Film(hero, options.Get("innings", 10));
            // Whoever has no time for all of them goes on another day.
            File.WriteAllText(file, $"[\n{string.Join(",\n", films.Values)}\n]\n");
        }
    }

    private static string Film(CharacterId hero, int innings)
    {
        // Worth starts at -1 so that even a ball worth 0 is taken as long as there is nothing
        // else.
        var (best, worth, told) = (new HighlightData(), -1, "nothing");
        // Each seed is a new innings with another hand, from 1 on: good, fair, poor, good and so
        // on. A ball worth 10 ends the search early.
        for (var seed = 1; seed <= innings && worth < Best; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
            var (ours, theirs) = AbilityFilm.SidesOf(hero);
            // The legend's own side is the one that is played, since Call and the check below look
            // for him as striker when batting and as bowler otherwise.
            var side = AbilityFilm.SideOf(hero) == HighlightsInningFor.eMeAsBatter ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
            var play = ShortMatch.Start(new ShortMatchSetup(ours, theirs, side, Difficulty: 4, Seed: seed, Stadium: AbilityFilm.Ground));
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Hand(seed), seed));
            var (match, ability, isOver) = (play.Match, Legends.Get(hero).mAbilityType, false);
            HighlightManager.Instance.Follow(match, "");
            match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
            match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eWaitingForAbility) Call(match, hero); };
            match.BallScored += () =>
            {
                var ball = HighlightManager.Of(AbilityFilm.SideOf(hero), HighlightManager.Instance.Match)[^1];
                // A ball counts only if the ability was in it and the legend himself was batting
                // or bowling. Of two balls with the same worth the earlier stays.
                if (!(match.IsBatting ? ball.mHadBattingAbility && ball.mStrikerId == hero : ball.mHadBowlingAbility && ball.mBowlerId == hero)
                    || WorthOf(match, ability, ball) is var now && now <= worth) return;
                (best, worth, told) = (ball, now, $"{ball.mCurrentBallResult}, {(BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput}");
            };
            // Ends with the first innings, at a ball that can't be bettered, or at the limit of
            // 900.
            game.AdvanceUntil(() => isOver || worth >= Best, 900);
        }
        Console.WriteLine($"{hero}: {worth} of {Best}, {told}");
        // Record finds the legend again by the "Legend" property, so its name must be the same in
        // both places.
        return $"{{\"Legend\":\"{hero}\",\"Ball\":{JsonSerializer.Serialize(best, HighlightManager.Fields)}}}";
    }

    /// <summary>Some abilities only help who misses.</summary>
    private static Skill Hand(int seed) => Skill.Of((seed % 3) switch { 0 => "poor", 1 => "good", _ => "fair" });

    /// <summary>Again with each ball of his.</summary>
    private static void Call(PhysicsSceneManager match, CharacterId hero)
    {
        // Runs each time the match waits for an ability, and does nothing while somebody else is
        // at the crease or bowling.
        var who = match.IsBatting ? match.Striker : match.CurrentBowler;
        if (who.GetMyCharacterId != hero) return;
        (who.mIsAlowBattingAbility, who.mIsAlowBowlingAbility) = (match.IsBatting, !match.IsBatting);
        if (match.IsBatting) match.AbilityUse.UpdateAfterBattingAbilityTrigger();
        else match.AbilityUse.UpdateAfterBowlingAbilityTrigger();
    }

    /// <summary>How well one sees in this ball what the ability is good for.</summary>
    private static int WorthOf(PhysicsSceneManager match, AbilityType ability, HighlightData ball)
    {
        var (result, caught, ran) = (ball.mCurrentBallResult, ball.mMyFieldingData.catchResult, ball.mScore.mCountThroughRunning);
        // Relies on the order of the enum: what stands before eOutsideEdge is a hit, while an edge
        // and all after it is not.
        var isHit = (BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput < BatsmanOutput.eOutsideEdge;
        // Extras and free hits come first, so that no ability can lift them above 0.
        if (result.IsExtra() || ball.mBeganAsFreeHit) return 0;
        // The first arm that fits decides, so the two general ones must stay last. With a sprint,
        // one run is worth 2 and two runs are worth 10. A hit off a wall that still brings four is
        // worth 10 - 4 = 6, and one that brings nothing 10. A bowler without an arm of his own
        // gets 10 for bowled, 8 for another wicket, 5 for a miss and 1 for a hit.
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
