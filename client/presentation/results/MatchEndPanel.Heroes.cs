/*
 * Puts the figures on both halves of the result screen: three of our players on the left, the
 * opponents' captain on the right. ShowHeroes picks them by their deeds, and Mood gives each an
 * animation by result and place. After a match not won, our three are cheered up one by one.
 */
using Quorvale.Engine;

namespace Quorvale;

// Who stands there, glad or not.
public sealed partial class MatchEndPanel
{
    private const float SecondsOfGrief = 2.8f;

    /// <summary>One of them calls the others together; nobody is glad.</summary>
    private static readonly AnimIdForBowlerAndFielder[] Courage =
        [AnimIdForBowlerAndFielder.IdleFielder_LookAround, AnimIdForBowlerAndFielder.Reaction_Negative_Motivating,
            AnimIdForBowlerAndFielder.IdleFielder_LookAround];

    /// <summary>Three of ours, whoever has done most in the middle, and their captain between his own thoughts.</summary>
    private void ShowHeroes(bool won)
    {
        var mine = MatchManager.Instance.MyTeam.characterSharedDataList;
        var heroes = Deed.Of(Game.Service<Scoreboard>().myTeamStats).OrderByDescending(static deed => deed.Worth)
            .Select(static deed => deed.Who).OfType<CharacterId>();
        // Distinct keeps the first of each, so the team list only fills up: hero B and team A, B,
        // C give B, A, C.
        var shown = heroes.Concat(mine.Select(static each => each.mCharacterId)).Distinct().Take(3).ToArray();
        // Places, moods and Courage are laid out for three; with fewer, our half stays empty.
        if (shown.Length == 3)
        {
            var stage = new HeroStage(this, CharacterRole.Fielder, isForOpponent: false, 2.05f, 0.38f,
                (shown[1], Mood(won, 0)), (shown[0], Mood(won, 1)), (shown[2], Mood(won, 2)))
                { Place = In(west, Place.Top(Plates - 450, 1150, 720)) };
            if (won) stage.GiveTrophy();
            else
            {
                // After a draw nobody is sad, but the cheering below still comes.
                if (!IsDraw) stage.Feel("sad");
                // Heads go up again, one after the other.
                for (var i = 0; i < shown.Length; i++)
                {
                    // The callback runs after the loop, when i is already 3 and past the end of
                    // Courage.
                    var who = i;
                    stage.After(SecondsOfGrief + 0.5f * who, () => stage.Cheer(who, Courage[who]));
                }
            }
        }
        if (MatchManager.Instance.Opponent?.Team.CaptainBeside(mine.Where(each => shown.Contains(each.mCharacterId))) is { } captain)
            // His plate hides where the picture ends.
            new HeroStage(this, CharacterRole.Fielder, isForOpponent: true, 1.36f, 0.25f, (captain.mCharacterId, Mood(!won && !IsDraw, 1)))
            {
                // From 548 - 435 = 113 down to 622, which is 74 below the upper edge of the
                // plates.
                Place = In(east, Place.Top(Plates - 435, 600, 509)),
            };
    }

    /// <summary>
    /// A draw comes in as false for both sides, so neither celebrates.
    /// </summary>
    private static AnimIdForBowlerAndFielder Mood(bool won, int who) => (won, who) switch
    {
        (true, 0) => AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v2,
        (true, 1) => AnimIdForBowlerAndFielder.Reaction_Positive_FielderWicketCelebration,
        (true, _) => AnimIdForBowlerAndFielder.Reaction_Positive_WicketCelebrationBowler,
        (false, 1) => AnimIdForBowlerAndFielder.Reaction_Negative_FielderCloseNotRunOut_v2,
        (false, 0) => AnimIdForBowlerAndFielder.Reaction_Negative_Disappointed,
        _ => AnimIdForBowlerAndFielder.Reaction_Negative_DisappointedCasual,
    };
}
