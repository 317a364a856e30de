/*
 * Plays bot matches headlessly and measures how much of the picture is taken up by painted widgets
 * during each stretch of a ball. Count goes through every combination of side, ground and match
 * number, and for each seed lets Watch play one match. Watch sorts the sampled frames into
 * stretches, Look adds one frame's numbers to its stretch, and Tell divides the sums by the number
 * of looks. The seeds of a combination fill the same Stretch objects, so the printed figures are
 * means over frames, not over matches.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// How much there is to read while a ball is played: in each of its stretches the things that lie over the picture, how many of them have words, and what share
/// of the picture they take.
/// </summary>
internal static class Reading
{
    /// <summary>
    /// Cell is the edge, in canvas units, of the squares in which Look counts covered picture.
    /// </summary>
    private const int FramesApart = 6, Cell = 20;

    /// <summary>
    /// Each stretch reaches up to and including its Last state and begins after the one before. The
    /// entries must stay in ascending order of the enum, because Watch takes the first whose Last
    /// is not below the current state.
    /// </summary>
    private static readonly (string Name, GamePlayState Last)[] Stretches =
    [
        ("before", GamePlayState.eBowlingControlSelection), ("run-up", GamePlayState.eBowlerAboutToThrowBall), ("in the air", GamePlayState.eExecuteShot),
        ("running", GamePlayState.eFielderThrowBallReached), ("result", GamePlayState.eTransiction),
    ];

    private sealed class Stretch
    {
        public int Looks;
        /// <summary>
        /// Sums over all looks, not means. Share adds up one fraction of the picture for each look,
        /// between 0 and 1.
        /// </summary>
        public double Things, Texts, Words, Share;
        public int MostTexts;
        public string At = "";
        /// <summary>
        /// Here the shares of things that overlap are added separately, while the stretch's own
        /// Share counts each square once.
        /// </summary>
        public readonly Dictionary<string, (int Looks, string Example, float Share)> Seen = [];
    }

    public static void Count(Options options)
    {
        var (seeds, skill, tells) = (options.Get("matches", 2), Skill.Of(options.Get("skill", "fair")), options.Get("tell", 0));
        foreach (var side in options.Get("side", "bat,bowl").Split(','))
            foreach (var ground in options.Get("stadium", "Outdoor_Jamaica,Indoor_Kolkata").Split(','))
                foreach (var played in options.Get("played", "1,5,50").Split(',').Select(int.Parse))
                {
                    var found = Stretches.ToDictionary(static each => each.Name, static _ => new Stretch());
                    for (var seed = 1; seed <= seeds; seed++) Watch(seed, skill, Enum.Parse<StadiumName>(ground), played, side == "bat", found);
                    Console.WriteLine($"{side}, {ground}, match {played}");
                    foreach (var (name, stretch) in found) Tell(name, stretch, tells);
                }
    }

    private static void Tell(string name, Stretch stretch, int tells)
    {
        // At least one, so that a stretch no frame fell into prints zeros instead of dividing by
        // zero.
        var looks = (double)Math.Max(stretch.Looks, 1);
        Console.WriteLine(FormattableString.Invariant($"  {name,-10} {stretch.Things / looks,5:0.0} things, {stretch.Texts / looks,4:0.0} with words (most {stretch.MostTexts}), {stretch.Words / looks,5:0.0} words, {100 * stretch.Share / looks,4:0.0} % of the picture"));
        foreach (var (what, (seen, example, share)) in stretch.Seen.OrderByDescending(static each => each.Value.Looks).Take(tells))
            Console.WriteLine(FormattableString.Invariant($"      {100 * seen / looks,4:0} % of the time, {100 * share / seen,4:0.0} % of the picture: {what} {example}"));
    }

    private static void Watch(int seed, Skill skill, StadiumName ground, int played, bool isBatting, Dictionary<string, Stretch> found)
    {
        using var game = HeadlessHost.Start(seed, 1280, 720);
        BackendTables.Tell();
        BackendTables.TellOfGear();
        BackendTables.TellOfLegends();
        BackendTables.TellOfTaunts();
        RemoteConfigService.Instance.InitialiseServices();
        DataContainer.Instance.toursData.currentTourIndex = played < 6 ? 1 : 4;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1),
            isBatting ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, Seed: seed, Stadium: ground, Kind: MatchType.eOnlineBotMatch)).Match;
        match.Fixture.GetCurrentMatchCount = played;
        match.Sounds = SoundManager.Instance;
        (Game.Service<Person>().Seed, Game.Service<Person>().Skill, Game.Service<Person>().Match) = (seed, skill, match);
        var isOver = false;
        // Only the first innings is watched; if it does not end, the loop stops at 600 seconds of
        // game time.
        match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
        for (var frame = 0; !isOver && Time.Now < 600; frame++)
        {
            game.Advance();
            var state = match.mCurrentGamePlayState;
            // The game has already advanced, so frames skipped here are still played. Frames with
            // the statistics open or the match not running are left out of the means.
            if (frame % FramesApart != 0 || match.mGamePlayUIController.statUIManager.IsOpen || match.mCurrentGameState != GameState.eGamePlayRunning) continue;
            var at = Array.FindIndex(Stretches, each => state <= each.Last);
            // The index is -1 for states after the last stretch. States before the ball's loop
            // begins would otherwise be taken for "before", whose lower end is open.
            if (at < 0 || state < GamePlayState.eBallLoopInitiate) continue;
            Look(found[Stretches[at].Name], [match.mGamePlayUIController.Sheet, (Widget)VanishTextPopUp.Instance.Object], $"seed {seed}, {Time.Now:0.0} s");
        }
    }

    private static void Look(Stretch stretch, Widget[] sheets, string when)
    {
        var units = Game.Service<Canvases>().Units;
        // The division drops any remainder: a canvas of 1280 by 720 units has 64 by 36 squares,
        // 2304 in all.
        var (wide, high) = ((int)units.X / Cell, (int)units.Y / Cell);
        var taken = new float[wide * high];
        var (texts, words) = (0, 0);
        stretch.Looks++;
        // A sheet fainter than 0.3 is left out with all that is on it. Otherwise its widgets start
        // from opacity 1, so the sheet's own opacity does not lower theirs.
        foreach (var (thing, opacity) in sheets.SelectMany(sheet => sheet.Opacity < 0.3f ? [] : Gather(sheet, 1)))
        {
            var (one, two) = (thing.ToCanvas(thing.Box.Min), thing.ToCanvas(thing.Box.Max));
            // The corners are sorted after conversion, since Min need not stay the smaller one on
            // the canvas, and cut to the picture, so that parts outside it take nothing.
            var (low, top) = (Vector2.Clamp(Vector2.Min(one, two), Vector2.Zero, units) / Cell, Vector2.Clamp(Vector2.Max(one, two), Vector2.Zero, units) / Cell);
            // A fraction of the picture: 320 by 180 units are 16 by 9 squares, and 144 of 2304 is
            // 0.0625. Things wholly outside come to zero, and those over 0.6 are skipped as well.
            var area = (top.X - low.X) * (top.Y - low.Y) / (wide * high);
            if (area <= 0 || area > 0.6f) continue;
            stretch.Things++;
            var caption = string.Join(" / ", Captions(thing));
            var read = caption.Split([' ', '\n', '/'], StringSplitOptions.RemoveEmptyEntries).Length;
            // These three count as four words each, whatever captions were found on them.
            if (thing.Name is "batters" or "bowler" or "delivery") read = 4;
            if (read > 0) texts++;
            words += read;
            // A square touched only in part counts as a whole one. Each keeps the strongest
            // opacity laid over it, so things on top of each other do not add up. The limits by
            // high and wide keep the index inside the array when the canvas is no multiple of
            // Cell.
            for (var y = (int)low.Y; y < MathF.Min(top.Y, high); y++)
                for (var x = (int)low.X; x < MathF.Min(top.X, wide); x++) taken[y * wide + x] = MathF.Max(taken[y * wide + x], opacity);
            var (seen, example, share) = stretch.Seen.GetValueOrDefault(thing.Name);
            // The first caption that is not empty stays as the example; later ones only add to the
            // count and the share.
            stretch.Seen[thing.Name] = (seen + 1, example is { Length: > 0 } ? example : caption.Replace('\n', ' '), share + area);
        }
        stretch.Texts += texts;
        stretch.Words += words;
        // Covered squares weigh by opacity: a plate of opacity 0.5 over a quarter of the picture
        // adds 0.125.
        stretch.Share += taken.Sum() / taken.Length;
        if (texts <= stretch.MostTexts) return;
        (stretch.MostTexts, stretch.At) = (texts, when);
    }

    private static IEnumerable<string> Captions(Widget thing)
    {
        // A widget's own caption comes before those of its children. A hidden or faint child is
        // cut off together with everything below it.
        if (thing.Caption.Length > 0) yield return thing.Caption;
        foreach (var child in thing.Children)
            if (child is Widget { IsActive: true, Opacity: > 0.3f } widget)
                foreach (var words in Captions(widget)) yield return words;
    }

    /// <summary>What is painted as one: a plate with all that stands on it.</summary>
    private static IEnumerable<(Widget, float)> Gather(Widget above, float opacity)
    {
        foreach (var child in above.Children)
        {
            if (child is not Widget { IsActive: true } widget) continue;
            // Opacity is multiplied on the way down, so a child of 0.25 in a group of 0.5 has
            // 0.125 and is dropped with its whole branch. The walk stops at the first
            // PaintedWidget, whose children are therefore not counted as things of their own.
            var seen = opacity * widget.Opacity * widget.Glass;
            if (seen < 0.15f || widget.Scale < 0.1f) continue;
            if (widget is PaintedWidget) yield return (widget, seen);
            else foreach (var below in Gather(widget, seen)) yield return below;
        }
    }
}
