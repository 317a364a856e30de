/*
 * Shows the same shot feedback twice in a headless game and checks that it ends at its place,
 * opaque, with captions only for the parts given.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ShotFeedbackTests
{
    [Fact]
    public void Slides_in_to_its_place_each_time_and_shows_only_what_there_is()
    {
        using var game = HeadlessHost.Start();
        var feedback = new ShotFeedback(new Canvas("match")) { Place = Place.Bottom(72) };
        // The second round starts from a widget already shown, so leftovers of the first slide
        // would be noticed.
        for (var shot = 0; shot < 2; shot++)
        {
            feedback.Show("80%", "GOOD", null);
            game.Advance(2);
            Assert.Equal((72f, 1f), (feedback.At.Y, feedback.Opacity));
            Assert.Equal(["80%", "GOOD"], feedback.Children.OfType<Widget>().Where(static reading => reading.IsActive)
                .Select(static reading => reading.Caption));
        }
    }
}
