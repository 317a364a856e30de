using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever made a ball does it again and again: a batter his stroke, a bowler his joy at a wicket, or only his ball.</summary>
internal static class MomentStage
{
    private const float SecondsOfDeed = 4.5f;

    /// <param name="isOfOurInnings">The player's own side batted.</param>
    public static void Perform(this BaseCharacterLoader stage, HighlightMoment? moment, bool isOfOurInnings)
    {
        stage.CancelTweens();
        if (moment == null)
        {
            stage.UnloadCharacter();
            return;
        }
        stage.IsForOpponent = moment.IsBatters != isOfOurInnings;
        stage.LoadCharacter(Legends.Get(moment.Hero), then: () => Act(isFirst: true));

        void Act(bool isFirst)
        {
            // He may have come when the window had gone.
            if (!stage.IsActive) return;
            if (moment.IsBatters && moment.Stroke != ShotAnimId.eNone) stage.ShowStroke(moment.Stroke, isHeard: isFirst);
            else if (moment.Ball.mCurrentBallResult.IsOut()) stage.GetCharacter!.Object.Get<Habits>()!.Do("Celebrate");
            else stage.ShowDelivery();
            stage.CancelTweens();
            stage.After(SecondsOfDeed, () => Act(isFirst: false));
        }
    }
}
