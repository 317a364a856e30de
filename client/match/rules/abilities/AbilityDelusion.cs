/*
 * Surrounds the bowler's run-up with copies of him, so that the batter cannot tell which one
 * bowls. The trigger state draws the real bowler's delay and the first lane, bowling control
 * selection loads the copies hidden, and the run-up state sends them off one by one. ForBowler
 * holds the real bowler back by the drawn delay, so the draw has to come before it is asked.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Five of him run up, one after the other and side by side, and only one has the ball.</summary>
public sealed class AbilityDelusion : Ability
{
    private const int totalDelusionCharCount = 5;
    private const float mDelusionBowlerGapTime = 0.6f, Lane = 0.55f;

    private readonly List<Character> totalDelusionCharList = [];
    private int mActualCharIndex = 1, firstLane;

    /// <summary>
    /// The real bowler starts later by the gap times his index: index 2 waits 1.2 seconds.
    /// </summary>
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { Waits = mDelusionBowlerGapTime * mActualCharIndex };
    public override BallView ForView(BallView own) => own with { Deceives = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        switch (state)
        {
            // Both numbers come from the chance that the two devices share, so the order of these
            // draws must stay the same or the devices would show different run-ups.
            case GamePlayState.eTriggerBowlingAbility:
                (mActualCharIndex, firstLane) = (ChanceOfBall.Int(1, 5), ChanceOfBall.Int(totalDelusionCharCount));
                break;
            // Loaded only once, and ahead of the run-up, even if the selection state is entered
            // again.
            case GamePlayState.eBowlingControlSelection when totalDelusionCharList.Count == 0: InitCharacters(); break;
            case GamePlayState.eBowlerRunnerUp: Run(SetOff()); break;
            // Some copies may still be running when the ball is in the field, so all are hidden
            // here.
            case GamePlayState.eBallInField:
                foreach (var copy in totalDelusionCharList) copy.Object.Parent!.SetActive(false);
                break;
        }
    }

    private void InitCharacters()
    {
        var bowler = Match.mFielderManager.mCurrentBowler!.mMyFielder;
        for (var i = 0; i < totalDelusionCharCount; i++)
        {
            // The copy hangs below this holder. Moving, hiding or destroying the holder does the
            // same to the copy, which is why the holder goes into Owned.
            var place = new SceneObject("Delusion", Match.Object) { Position = bowler.Position, LocalRotation = bowler.Object.Rotation };
            var copy = Match.Sight.LoadCharacter(bowler.myCharacter.GetMyCharacterId, place, CharacterRole.Fielder);
            // Tinted only where Match.IsBowling holds; elsewhere the tint would give the copies
            // away.
            if (Match.IsBowling) copy.UpdateCharMaterialWithHoloEffect(new Material("hologram", isTransparent: true) { Colour = new SKColor(180, 120, 255) });
            place.SetActive(false);
            totalDelusionCharList.Add(copy);
            Owned.Add(place);
        }
    }

    private IEnumerable<Wait> SetOff()
    {
        var start = Match.mFielderManager.mCurrentBowler!.GetBowlerInitialPos(Match.Innings.currentBowlerSide);
        // Steps of two through five lanes use each lane once and keep successive runners apart.
        // With firstLane 0 the lanes are -2, 0, 2, -1, 1, which puts them at -1.1, 0, 1.1, -0.55
        // and 0.55 on x.
        foreach (var (i, copy) in totalDelusionCharList.Index())
        {
            var place = copy.Object.Parent!;
            // In single file they would hide each other.
            var lane = (firstLane + i * 2) % totalDelusionCharCount - totalDelusionCharCount / 2;
            (place.Position, place.Rotation) = (start + Vector3.UnitX * (lane * Lane), Match.mFielderManager.mCurrentBowler!.mMyFielder.Object.Rotation);
            place.SetActive(true);
            copy.PlayDirectAnimation(AnimIdForBowlerAndFielder.Bowling_RunnerUp, 0.7f, () => place.SetActive(false));
            yield return Wait.Seconds(0.5f);
        }
    }
}
