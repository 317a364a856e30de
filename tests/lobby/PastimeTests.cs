/*
 * Plays one whole game of faces without a network, a missed turn and nine hits, and checks the
 * score, the picture after a miss and the pause before a new game.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The game of faces, for whoever waits for a friend.</summary>
public sealed class PastimeTests
{
    [Fact]
    public void Ten_faces_make_a_game_and_a_missed_one_comes_again()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        _ = new FaceGame(new Canvas("pastime"), static () => { });
        var (wanted, seen) = (Faces()[0], Faces()[1]);

        var first = wanted.Picture;
        Turn(hits: false);
        Assert.Equal(first, wanted.Picture);
        for (var won = 1; won < 10; won++)
        {
            Turn(hits: true);
            Assert.True(game.Sees($"{won}/10"));
            // The last turn has no other one after it.
            if (won < 9) game.AdvanceUntil(CanStart, 5);
        }
        // Turn has already waited 1 second, so START is still locked 5 seconds after the last stop
        // and free again at 6.5.
        game.Advance(4);
        Assert.False(CanStart());
        game.Advance(1.5f);
        Assert.True(CanStart() && game.Sees("0/10"));

        void Turn(bool hits)
        {
            game.Press("START");
            game.Advance(0.5f);
            // The comparison reads from the left: whether the two pictures are equal has to match
            // hits. With false it waits for two different faces.
            Assert.True(game.AdvanceUntil(() => seen.Picture == wanted.Picture == hits, 20));
            game.Press("STOP!");
            game.Advance(1);
        }

        static bool CanStart() => Game.All<Button>().First(static button => button.Text == "START").IsEnabled;

        static Image[] Faces() => [.. Game.All<Image>().Where(static image => image.Picture.StartsWith("face_", StringComparison.Ordinal))];
    }
}
