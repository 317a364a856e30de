/*
 * Tests what a built stadium shows around its field. CloseFans puts up models of people where a
 * camera is near the seats and takes them away when it is far, and BlockOf finds it a place with
 * supporters of one side; Fans collects the models that are up at the moment. The last test plays
 * a whole match by script and reads the boundary boards. The ground is always built first, and the
 * game has to advance before a moved camera has an effect.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The people in the stands, where a camera comes close to them.</summary>
public sealed class StandsTests
{
    [Theory]
    [InlineData(StadiumName.Outdoor_Jamaica, 50, 1.7f, -8)]
    [InlineData(StadiumName.Outdoor_SouthAfrica, 56, 1.7f, -8)]
    [InlineData(StadiumName.Indoor_Kolkata, 7, 10.4f, -7)]
    public void People_stand_at_the_seats_that_a_camera_sees_from_close_by(StadiumName ground, float from, float high, float pitch)
    {
        using var game = HeadlessHost.Start();
        EnvironmentManager.Build(ground.ToString());
        var camera = new SceneObject("camera")
        {
            Tag = "MainCamera", Position = new Vector3(from, high, 5), LocalEuler = new Vector3(pitch, 90, 0),
        }.Add<Camera>(static camera => camera.FieldOfView = 20);
        game.Advance(0.2);
        var people = Fans();
        // The lower bound wants the seats filled, the upper one keeps the number of models within
        // limits.
        Assert.InRange(people.Length, 40, 300);
        // All of them look at the field, and nobody sits where another one does.
        Assert.All(people, static fan => Assert.True(Vector3.Dot(fan.Forward, -fan.Position with { Y = 0 }) > 0));
        // Places are rounded to thirds of a metre, height left out: x = 10.1 falls to 30 and x =
        // 10.2 to 31. Two people in one such cell make the distinct count smaller.
        Assert.Equal(people.Length, people.Select(static fan => Vector3.Round(fan.Position with { Y = 0 } * 3)).Distinct().Count());
        // From the middle of the field they are painted.
        camera.Object.Position = new Vector3(-20, 3, 5);
        camera.FieldOfView = 45;
        game.Advance(0.2);
        Assert.Empty(Fans());
    }

    [Fact]
    public void Wherever_a_ball_goes_there_are_people_to_show_who_are_glad_of_it_and_no_door_among_them()
    {
        const int away = 60, halfPicture = 5;
        using var game = HeadlessHost.Start();
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Sydney));
        var fans = Game.First<CloseFans>()!;
        for (var degrees = 0; degrees < 360; degrees += 10)
            foreach (var side in new[] { 1, -1 })
            {
                // Asks for both sides in 36 directions; a null here means that no block was found.
                var place = Assert.NotNull(fans.BlockOf(side, Angles.Ahead(degrees) * away)).Place;
                Assert.Equal(side, Seating.SideOf((int)fans.Seats.Of(place).Seat));
                // Angle in radians times distance is the way along the ring to the door. At 70 m,
                // 5° are 6.1 m and pass, 4° are 4.9 m and fail.
                Assert.True(MathF.Abs(float.DegreesToRadians(RingSeats.FromDoor(Angles.YawOf(place)))) * place.Length() > halfPicture);
                // It is still the same side of the ground.
                Assert.InRange(MathF.Abs(Angles.Between(degrees, Angles.YawOf(place))), 0, 75);
            }
    }

    /// <summary>
    /// Models that exist but are switched off do not count, so an empty result means that nobody is
    /// shown, not that nothing was made.
    /// </summary>
    private static SceneObject[] Fans() => [.. Game.All<ModelView>().Select(static view => view.Object)
        .Where(static thing => thing is { IsActive: true, Parent.Name: "Fans" } && thing.Name.StartsWith("Fan", StringComparison.Ordinal))];

    /// <summary>Whoever has practised for himself is not told that his coach has beaten him.</summary>
    [Theory]
    [InlineData(MatchType.ePracticeModeMatch, false)]
    [InlineData(MatchType.eOnlineBotMatch, true)]
    public void The_boards_name_a_winner_only_where_there_is_one(MatchType kind, bool isNamed)
    {
        using var game = HeadlessHost.Start();
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Kind: kind));
        play.Object.Add<ScriptedPlayer>(player => player.Match = play.Match);
        var isOver = false;
        play.Finished += _ => isOver = true;
        Assert.True(game.AdvanceUntil(() => isOver, 900));
        // A place may have no board manager, so the first one that has is taken.
        var boards = Game.All<EnvironmentManager>().Select(static place => place.m_BoundaryBoardManager).First(static boards => boards != null)!;
        Assert.Equal(isNamed, boards.Text.StartsWith("VICTORY FOR", StringComparison.Ordinal));
    }
}
