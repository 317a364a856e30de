/*
 * Sums up a finished practice from the current plan and the final score. The constructor picks the
 * figures of the side that batted, decides whether the practice went well, and lets that choose
 * the room, headline, poses and confetti. ShowSquad sets two team members beside the coach, and
 * Verdict words the result. Both buttons go through Leave, which dispatches a VsWindowSignals
 * value and then ignores presses until StayHere is called.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a practice has come to, with the way back and once more.</summary>
public sealed class PracticeMatchEndPanel : Widget
{
    private const float Aside = 470;

    private bool isLeaving;

    public PracticeMatchEndPanel(SceneObject? parent, FinalScore result) : base(parent, "practice end")
    {
        Place = Place.Fill();
        var (plan, isBowling) = (PracticePlan.Current, PracticePlan.Current.IsBowling);
        // The runs are those of whoever batted: the opponents' when the player bowled, his own
        // when he batted. The same figures feed the tiles and the test against the target.
        var (runs, wickets, balls) = isBowling ? (result.TheirRuns, result.TheirWickets, result.TheirBalls)
            : (result.OurRuns, result.OurWickets, result.OurBalls);
        // The comparison with the target binds before the !=, so batting needs the target and
        // bowling needs to stay below it. With a target of 35, 35 runs are good for a batter and
        // bad for a bowler, while 34 are the reverse. A forfeited practice is never good.
        var isGood = !result.Forfeited && isBowling != runs >= plan.Target;
        _ = new Room(this, isGood ? Role.Sky : Role.Slate);
        _ = new Sunburst(this, 1500, Role.Sky) { Place = Place.Centre(Aside, 0), Opacity = isGood ? 0.7f : 0.25f };
        ShowSquad(isBowling, isGood);
        // Forfeiting is asked first because it also makes isGood false, and would otherwise read
        // as "ONCE MORE?".
        var headline = new Cheer(this, result.Forfeited ? "SEE YOU SOON!" : !isGood ? "ONCE MORE?" : isBowling ? "WELL BOWLED!" : "TARGET REACHED!", 110)
        {
            Place = Place.Centre(0, 420),
        };
        headline.Jump();
        var popup = new Panel(this) { Place = Place.Centre(-Aside, -40, 900, 560) };
        _ = new Label(popup, $"YOUR {(isBowling ? "BOWLING" : "BATTING")} PRACTICE HAS ENDED", Style.Label, Colour.Quiet) { Place = Place.Top(56) };
        var tiles = new Row(popup) { Place = Place.Top(130), Gap = 20 };
        foreach (var (pin, text) in new[] { ("run", $"{runs} OF\n{plan.Target} RUNS"),
            ("stumps", $"{wickets}\n{(wickets == 1 ? "WICKET" : "WICKETS")}"), ("ball", $"{balls}\n{(balls == 1 ? "BALL" : "BALLS")}") })
            _ = new GainTile(tiles, pin, text) { Size = new(262, 118) };
        _ = new Label(popup, Verdict(isBowling, runs >= plan.Target, result.Forfeited), Style.Heading) { Place = Place.Top(290) };
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        _ = new Button(buttons, "EXIT TO LOBBY", () => Leave(VsWindowSignals.Lobby)) { Name = "back" };
        _ = new Button(buttons, "AGAIN", () => Leave(VsWindowSignals.RestartPractice), Role.Primary);
        if (!isGood) return;
        _ = new Confetti(this);
        SoundManager.Instance.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.FireWorksWinScreen, delay: 0.3f);
    }

    /// <summary>The coach between two of those who have practised.</summary>
    private void ShowSquad(bool isBowling, bool isGood)
    {
        // Keeps those whose skill was practised: batsmen after batting, the others after bowling,
        // in team order.
        var team = MatchManager.Instance.MyTeam.characterSharedDataList.Select(static each => each.mCharacterId)
            .Where(who => Legends.Get(who).isbatsman != isBowling).Take(2).ToArray();
        // The stage below reads team[0] and team[1], so with fewer than two it is left out
        // altogether.
        if (team.Length < 2) return;
        var (left, middle, right) = isGood
            ? (AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v2, AnimIdForBowlerAndFielder.Reaction_Positive_FielderWicketCelebration,
                AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v3)
            : (AnimIdForBowlerAndFielder.HomeLobby_FoldHands, AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip,
                AnimIdForBowlerAndFielder.Reaction_Negative_DisappointedCasual);
        _ = new HeroStage(this, CharacterRole.Fielder, isForOpponent: false, 2.5f, 0.25f,
            (team[0], left), (TutorialV2Controller.tutorialData.Coach, middle), (team[1], right))
        {
            Place = Place.Bottom(0, 1000, 900, Aside),
        };
    }

    /// <summary>Its buttons work again.</summary>
    public void StayHere() => isLeaving = false;

    /// <summary>
    /// The arms are tried in order, so leaving early wins over any score. Only bowling with the
    /// target not reached falls through to the last arm.
    /// </summary>
    private static string Verdict(bool isBowling, bool isReached, bool isLeft) => (isLeft, isBowling, isReached) switch
    {
        (true, _, _) => "The nets are always open.", (_, false, true) => "You have reached your target!",
        (_, false, false) => "Your target is waiting for you.",
        (_, true, true) => "They have reached their target.", _ => "You kept them from their target!",
    };

    private void Leave(int to)
    {
        // A second press, on either button, would dispatch a second signal while the first is
        // still being acted on.
        if (isLeaving) return;
        isLeaving = true;
        Signals.Get<VsWindowSignals>().Dispatch(to);
    }
}
