/*
 * Opens the window in which the bowling side places its own men, and checks where they may stand,
 * what closes the window and what must wait behind it. Most tests bring a match to the bowling
 * selection, press "own field" and compare the field points that the men in the window hold with
 * the placement kept by the fielder manager. Points and Move work on the widgets of the open
 * window, so they are of use only while it is open. The test of the gems runs a player with a
 * network and a backend instead, and opens and closes the window by signal.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The bowling side places its men itself.</summary>
public sealed class OwnFieldTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Returns only once the bowling selection has stood for half a second, so a test can press
    /// "own field" right away.
    /// </summary>
    private PhysicsSceneManager Begin(StadiumName stadium, int academy = 1)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var mine = PlayedMatch.Squad(0);
        mine.UserCurrentAcademyLevel = academy;
        var match = ShortMatch.Start(new ShortMatchSetup(mine, PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Stadium: stadium)).Match;
        match.Fixture.GetCurrentMatchCount = 12;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 10));
        game.Advance(0.5);
        return match;
    }

    /// <summary>
    /// Builds a new array at each call, so a value kept from before a move is a snapshot. It is
    /// empty while the window is closed.
    /// </summary>
    private static int[] Points => [.. Game.All<FielderForFieldPoint>().Select(static man => man.mMyFieldIndex)];

    /// <summary>Drags somebody from his point to another one.</summary>
    private void Move(int from, int to)
    {
        // First throws if nobody stands on the point, so a wrong start fails here and not in a
        // later comparison.
        var man = Game.All<FielderForFieldPoint>().First(each => each.mMyFieldIndex == from);
        // The place of a mark in this array is used as the number of its point, so Move relies on
        // the marks coming in that order.
        var marks = Game.All<FielderCustomFieldPoint>().ToArray();
        game.Drag(man, marks[to].Middle.X - man.Middle.X, marks[to].Middle.Y - man.Middle.Y);
        game.Advance(0.3);
    }

    [Theory]
    [InlineData(StadiumName.Outdoor_Jamaica, 11, 8)]
    [InlineData(StadiumName.Indoor_Kolkata, 9, 6)]
    public void Men_go_where_they_are_dragged_but_not_onto_locked_or_taken_points(StadiumName stadium, int free, int locked)
    {
        var match = Begin(stadium);
        var (men, fielding) = (match.mFielderManager, match.mFielderManager.Placement);
        game.Press("own field");
        game.Advance(0.2);
        var before = Points;
        Move(from: 0, to: free);
        // Both sides are sorted, as only the taken points matter and not who is listed first. With
        // 0, 1, 2, 3, 4 before and 11 free, 1, 2, 3, 4, 11 is expected.
        Assert.Equal(before.Select(point => point == 0 ? free : point).Order(), Points.Order());
        // Point 2 is taken, so the man has to go back to 1. The next move starts from there and
        // tries a locked one.
        Move(from: 1, to: 2);
        Assert.Contains(1, Points);
        Move(from: 1, to: locked);
        Assert.DoesNotContain(locked, Points);
        Assert.Equal(5, Points.Distinct().Count());

        var chosen = Points;
        game.Press("back");
        game.Advance(0.3);
        // Outdoors the points are stretched with the size of the ground: a size of 120 doubles
        // every distance, while a hall keeps them as they are.
        var stretch = match.IsOutdoor ? match.Fixture.GetCurrentStadiumSizeUnit / 60 : 1;
        // For a left-handed striker the field is mirrored, so X changes its sign. The places on
        // the ground are compared by X and Z, and both lists are sorted by X because their order
        // may differ.
        Assert.Equal(chosen.Select(point => fielding.TotalFieldPoints[point] * stretch * new Vector2(match.StrikerIsLefty ? -1 : 1, 1))
            .OrderBy(static at => at.X),
            men.FieldPlaces.Select(static at => new Vector2(at.X, at.Z)).OrderBy(static at => at.X));
        Assert.True(game.Sees("YOUR FIELD"));
        // Stepping to a preset has to give up the own field, in the placement as well as in the
        // words on screen.
        game.Press("next field");
        Assert.False(fielding.IsCustomFieldPresetClicked);
        Assert.False(game.Sees("YOUR FIELD"));
    }

    /// <summary>A hall has hardly more points than men.</summary>
    [Fact]
    public void Whom_an_ability_has_brought_stands_on_nobodys_toes()
    {
        var match = new Trial("two more", AbilityType.eTriplicate).Start(3, StadiumName.Indoor_Kolkata, PlayerState.eBowlingTeam).Match;
        match.Fixture.GetCurrentMatchCount = 5;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.5);
        game.Press("own field");
        game.Advance(0.2);
        // Seven men, two more than the usual five, and no two of them on one point.
        Assert.Equal(7, Points.Distinct().Count());
    }

    /// <summary>His rival's film of the ability may end a little later than his own: by then the field has been told there.</summary>
    [Fact]
    public void Whom_an_ability_brings_stands_where_the_side_has_already_said()
    {
        var match = new Trial("two more", AbilityType.eTriplicate).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        match.Fixture.GetCurrentMatchCount = 5;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eTriggerBowlingAbility, 30));
        // Set while the ability is still being shown, with seven points ready for the men it
        // brings. When the selection begins, this list must not have been replaced.
        match.mFielderManager.Placement.IsCustomFieldPresetClicked = true;
        match.mFielderManager.Placement.UpdateCustomFieldPreset([0, 1, 2, 3, 4, 11, 12]);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.5);
        Assert.Equal([0, 1, 2, 3, 4, 11, 12], match.mFielderManager.Placement.CustomFieldPointIndex);
    }

    /// <summary>In a power play there are fewer fields than in the over before, whose last one was chosen.</summary>
    [Fact]
    public void The_keys_step_on_from_the_field_that_stands()
    {
        var fielding = Begin(StadiumName.Outdoor_Jamaica).mFielderManager.Placement;
        // An index beyond the end of the presets. The last field is then the one that stands, so
        // one step back has to give the last but one, not the last again.
        fielding.SetFieldPreset(fielding.Presets.Length + 1);
        game.Press("previous field");
        Assert.Equal(fielding.Presets[^2], fielding.CurrentPreset);
    }

    /// <summary>Whoever has a keyboard can bowl while it is open. In the middle of a ball it would send everybody back to his place.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_window_closes_when_the_bowler_runs(bool isSent)
    {
        var match = Begin(StadiumName.Outdoor_Jamaica);
        game.Press("own field");
        // In one case the bowler is sent off at once. In the other nobody acts, and the selection
        // has to run out within 16 seconds.
        if (isSent) match.RunUp.OnBowlingControlLocked();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection, 16));
        Assert.Empty(Game.All<FielderForFieldPoint>());
    }

    [Fact]
    public void Whoever_sets_his_field_does_not_bowl_by_accident_and_Escape_brings_him_back()
    {
        var match = Begin(StadiumName.Outdoor_Jamaica);
        game.Press("own field");
        game.Advance(0.2);
        var (mark, side) = (match.Trajectory.P3, match.Innings.currentBowlerSide);
        // Keys are given both as held and as freshly pressed, so neither kind of input may get
        // through to the bowling behind the window.
        game.Host.KeysHeld.UnionWith([Key.Space, Key.Right]);
        game.Host.KeysPressed.UnionWith([Key.Space, Key.R]);
        game.Advance(0.6);
        game.Host.KeysHeld.Clear();
        // Time also passes after the keys are let go, since a release could send the ball as well.
        game.Advance(0.2);
        Assert.Equal((mark, side, GamePlayState.eBowlingControlSelection), (match.Trajectory.P3, match.Innings.currentBowlerSide, match.mCurrentGamePlayState));
        game.Press(Key.Escape);
        game.Advance(0.2);
        Assert.Empty(Game.All<FielderForFieldPoint>());
    }

    /// <summary>
    /// Unlocking costs 5 gems, as 50 become 45 and 6 become 1. With 5 or 4 nothing is bought, and 7
    /// points are open instead of 15.
    /// </summary>
    [Theory]
    [InlineData(50, 45, 15, false)]
    [InlineData(6, 1, 15, false)]
    [InlineData(5, 5, 7, false)]
    [InlineData(4, 4, 7, false)]
    // His time was over, or he was done, before the backend had answered.
    [InlineData(50, 45, 15, true)]
    public void Gems_unlock_all_points_for_an_innings(int gems, int left, int open, bool closesAtOnce)
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        player.Network.Advance(3);
        // Called again after each advance of the network, before anything static such as Game.All
        // or Signals is used for this player.
        player.Game.Enter();
        // The gems are set in the backend and in the session, as the purchase involves both and
        // they have to start out equal.
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.Currencies.Gems = gems);
        UserSession.Instance.Gems = gems;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        player.Network.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 10);
        player.Game.Enter();
        Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Outdoor);
        if (Game.All<Button>().First(static button => button.Name == "unlock field") is { IsEnabled: true } unlock) unlock.Click();
        // Closes the window before the network has had any time, so the answer to the purchase
        // arrives when no window is open. The one opened afterwards must still show the points
        // unlocked.
        if (closesAtOnce) Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Closed);
        player.Network.Advance(1);
        player.Game.Enter();
        Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Outdoor);
        Assert.Equal((left, open), (UserSession.Instance.Gems, Game.All<FielderCustomFieldPoint>().Count(static point => !point.IsLocked)));
    }

    [Fact]
    public void A_hint_waits_until_the_field_is_set()
    {
        Begin(StadiumName.Outdoor_Jamaica);
        game.Press("own field");
        VanishTextPopUp.Instance.ShowPopUp(VanishingPopupItemTypes.ArrowDown, "LOOK", new Vector2(400));
        game.Advance(4);
        // Four seconds in the open window must neither show the hint nor use it up: after "back"
        // it has to appear in full.
        Assert.Equal(0, ((Canvas)VanishTextPopUp.Instance.Object).Opacity);
        game.Press("back");
        game.Advance(0.3);
        Assert.Equal(1, ((Canvas)VanishTextPopUp.Instance.Object).Opacity);
        Assert.True(game.Sees("LOOK"));
    }
}
