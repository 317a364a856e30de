/*
 * Plays matches without a screen and writes a line, with the game's time before it, for each event
 * and each sound. Events of the match and spoken words arrive through handlers, while sounds are
 * found by comparing the mixer after each frame with what was playing the frame before. Matches
 * run one after another into the same writer.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Writes beside what happens in a match which sound begins, what is said, and what is cut short: a score to be read by those who can't listen.</summary>
internal static class HeardInOrder
{
    public static void Tell(Options options)
    {
        using var file = options.Get("save", "") is { Length: > 0 } path ? new StreamWriter(path) : Console.Out;
        for (var n = 0; n < options.Get("count", 2); n++)
        {
            var seed = options.Get("seed", 1) + n;
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            play.Match.Sounds = SoundManager.Instance;
            var isOver = false;
            play.Finished += _ => isOver = true;
            Say($"######## match {seed}, the player {(play.Match.IsBatting ? "bats" : "bowls")} first");
            var match = play.Match;
            match.GamePlayStateChanged += (_, state) => Say($"  [{state}]");
            match.GameStateChanged += (_, state) => Say($"== {state}");
            match.BallHit += how => Say($"  hit, {how}, {match.ShotRecord.myBattingData.crossHairForce:0} percent");
            match.BoundaryScored += result => Say($"  {result} at the rope");
            match.BallScored += () => Say($"  {match.mScoreManager.currentBallResult}, {match.mScoreManager.currentBallTotalRun} runs, {match.mScoreManager.totalScore}/{match.mScoreManager.totalWickets}");
            SoundManager.Instance.Said += (words, seconds) => Say($"      \"{words}\" {seconds:0.0} s");
            // What each source played when last looked at; this is all there is to tell by how far
            // a vanished sound had come.
            var known = new Dictionary<SoundSource, (SoundClip Clip, float At, float Volume)>();
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                var playing = Game.Service<SoundMixer>().Playing.ToHashSet();
                // A sound is over if its source is gone, plays another clip, or has jumped back
                // without looping, which means it was started again.
                foreach (var (source, (clip, at, volume)) in known.ToArray())
                    if (!playing.Contains(source) || source.Clip != clip || source.Position < at && !source.IsLooping)
                    {
                        // A clip of 2 s last seen at 1.95 has ended, one last seen at 1.90 was
                        // cut; the margin allows for the time between two frames.
                        if (at < clip.Seconds - 0.06f) Say($"         cut {clip.Name} after {at:0.00} of {clip.Seconds:0.0} s, at volume {volume:0.00}");
                        // Once forgotten, a source that was started again is announced below as a
                        // new sound.
                        known.Remove(source);
                    }
                foreach (var source in playing)
                {
                    if (!known.ContainsKey(source)) Say($"    > {source.Clip!.Name} at {source.Volume:0.00}{(source.IsLooping ? ", again and again" : "")}");
                    known[source] = (source.Clip!, source.Position, source.Volume);
                }
            }

            void Say(FormattableString text) => file.WriteLine(FormattableString.Invariant($"{Time.Now,8:0.00} ") + FormattableString.Invariant(text));
        }
    }
}
