using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who and what is seen while a ball is played, and how clearly.</summary>
public sealed class Sight(PhysicsSceneManager match) : MatchPart(match)
{
    private Tween? keeperComes;
    private SceneObject? loftEffect;

    /// <summary>Puts a legend below an object of the field.</summary>
    public Character LoadCharacter(CharacterId id, SceneObject parent, CharacterRole role)
    {
        var team = role == CharacterRole.Batter ? Innings.BattingTeam : Innings.FieldingTeam;
        return new SceneObject(id.ToString(), parent)
            .Add<Character>(character => character.InitCharacter(Legends.Get(id), role, team.mIsForOpponent, team.Find(id)?.currentCostumes));
    }

    public void ShowOrHideCharacters(bool on)
    {
        foreach (var fielder in mFielderManager.mTotalFielders) fielder.myCharacter.SetActiveCharGeo(on);
        mBatsmanManager.mStrikerBatsman?.myCharacter.SetActiveCharGeo(on);
        mBatsmanManager.mNonStrikerBatsman?.myCharacter.SetActiveCharGeo(on);
        if (on) CheckAndHideWicketKeeper(true);
    }

    /// <summary>A keeper who stands up to the stumps would hide the ball from the batter.</summary>
    public void CheckAndHideWicketKeeper(bool aIsHide)
    {
        if (IsBatting && CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass()) mFielderManager.GetCurrentWK.myCharacter.SetActiveCharGeo(!aIsHide);
    }

    /// <summary>While the camera draws back; nobody pops up before it. He comes quickly: half there, his colours mix with the grass.</summary>
    public void FadeInKeeper() => HideKeeper(static keeper => keeper.Tween(0, 1, 0.12f, keeper.SetOpacity).After(0.28f));

    /// <summary>Another camera has the picture: there he is at once.</summary>
    public void ShowKeeper()
    {
        keeperComes?.Cancel();
        mFielderManager.GetCurrentWK.myCharacter.SetOpacity(1);
    }

    /// <summary>Whoever is bowled with a free hit goes on looking at the same picture: there he comes back little by little.</summary>
    public void LetKeeperReturn()
    {
        keeperComes?.Cancel();
        var keeper = mFielderManager.GetCurrentWK.myCharacter;
        keeperComes = keeper.Tween(keeper.Opacity, 1, 0.4f, keeper.SetOpacity);
    }

    /// <summary>Whoever is bowled sees his stumps fall, not the keeper's back.</summary>
    public void LetStumpsBeSeen() => HideKeeper(static keeper => keeper.After(1.5f, () => keeper.SetOpacity(1)));

    private void HideKeeper(Func<Character, Tween> until)
    {
        keeperComes?.Cancel();
        var keeper = mFielderManager.GetCurrentWK.myCharacter;
        keeper.SetOpacity(0);
        keeperComes = until(keeper);
    }

    /// <summary>Metres before the lens: from there on the picture's lower edge cuts off legs, then all but a helmet.</summary>
    private const float CutAtFeet = 10.5f, CutAtWaist = 8;

    /// <summary>The bowling side flies with the ball between bowler and non-striker: they fade before only their heads are left of them.</summary>
    public void FlyPastBowler(Vector3 eye)
    {
        Fade(CurrentBowler);
        Fade(mBatsmanManager.mNonStrikerBatsman!.myCharacter);

        void Fade(Character who) => who.SetOpacity(Math.Clamp((eye.Z - who.RootPosition.Z - CutAtWaist) / (CutAtFeet - CutAtWaist), 0, 1));
    }

    public void ShowBowlersEnd()
    {
        CurrentBowler.SetOpacity(1);
        mBatsmanManager.mNonStrikerBatsman?.myCharacter.SetOpacity(1);
    }

    private const float SeenThrough = 0.5f;

    /// <summary>The batter sees the ball to come, even when it is on its way to his own body or to the stumps before him.</summary>
    public void LetBatterSeeBall()
    {
        if (!IsBatting) return;
        var isAtBody = MathF.Abs(Trajectory.GetPredictedBallHitPos().X - mBatsmanManager.GetStrikerBatsmanPosRoot.X) <= 0.3f;
        Striker.SetOpacity(isAtBody ? SeenThrough : 1);
        SetStumpsTransparency(Trajectory.mIsBallWillHitOnWicket ? SeenThrough : 1);
    }

    public void ShowAllInFull()
    {
        Striker.SetOpacity(1);
        SetStumpsTransparency(1);
        ShowBowlersStumps(true);
    }

    private void SetStumpsTransparency(float opacity) => SetStumpsTransparency(ThrowBallEnd.eWkEnd, opacity);

    /// <summary>Whoever calls on his ability at the bowler's end stands behind them.</summary>
    public void ShowBowlersStumps(bool on) => SetStumpsTransparency(ThrowBallEnd.eBowlerEnd, on ? 1 : 0);

    /// <summary>Whoever leaves in the middle of a film has no stumps any more when it ends.</summary>
    private void SetStumpsTransparency(ThrowBallEnd end, float opacity)
    {
        if (Match.stumps[(int)end].Get<ModelView>() is { } view) view.Opacity = opacity;
    }

    public void SetBowlerIdleAnimation()
    {
        mFielderManager.GetCurrentWK.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        CurrentBowler.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleWithBall, mirror: CurrentBowler.IsCharacterLefty);
    }

    /// <summary>The striker's bat sparkles while the next shot is meant to go into the air.</summary>
    public void ActivateLoftVfx(bool enable)
    {
        loftEffect.OrNull()?.Destroy();
        if (!enable) return;
        loftEffect = new SceneObject("Loft", Striker.Hand(right: !StrikerIsLefty)) { LocalPosition = new Vector3(0, -0.45f, 0) };
        loftEffect.Add<Particles>(static sparkle => sparkle.Style = "Loft");
    }
}
