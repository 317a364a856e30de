using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The people of the match, and whether they are seen.
public sealed partial class PhysicsSceneManager
{
    /// <summary>Puts a legend below an object of the field.</summary>
    public Character LoadCharacter(CharacterId id, SceneObject parent, CharacterRole role)
    {
        var clothes = (role == CharacterRole.Batter ? BattingTeam : FieldingTeam).Find(id)?.currentCostumes;
        return new SceneObject(id.ToString(), parent)
            .Add<Character>(character => character.InitCharacter(Legends.Get(id), role, isForOpponent: IsBatting != (role == CharacterRole.Batter), clothes));
    }

    public void ShowOrHideCharacters(bool on)
    {
        foreach (var fielder in mFielderManager.mTotalFielders) fielder.myCharacter.SetActiveCharGeo(on);
        mBatsmanManager.mStrikerBatsman?.myCharacter.SetActiveCharGeo(on);
        mBatsmanManager.mNonStrikerBatsman?.myCharacter.SetActiveCharGeo(on);
        if (on) CheckAndHideWicketKeeper(true);
    }

    /// <summary>A keeper who stands up to the stumps would hide the ball from the batter.</summary>
    private void CheckAndHideWicketKeeper(bool aIsHide)
    {
        if (!IsBatting) return;
        if (CurrentBowler.GetMyCharacterId is CharacterId.Barricade or CharacterId.LoftyNaught or CharacterId.Mysterio or CharacterId.DualPitch
            or CharacterId.HardyShort or CharacterId.Riru or CharacterId.Whirligig or CharacterId.Willow)
            mFielderManager.GetCurrentWK.myCharacter.SetActiveCharGeo(!aIsHide);
    }

    private const float SecondsToBowledCamera = 0.7f;

    private void BeforStartCamMoveBackToWK()
    {
        ShowAllInFull();
        CheckAndHideWicketKeeper(false);
        if (IsStriker && IsBallGoingToHitTheStump()) LetBatterSeeHisStumps();
    }

    /// <summary>Whoever is bowled sees his stumps fall, not the keeper's back.</summary>
    private void LetBatterSeeHisStumps()
    {
        var keeper = mFielderManager.GetCurrentWK.myCharacter;
        keeper.SetOpacity(0);
        keeper.After(SecondsToBowledCamera, () => keeper.SetOpacity(1));
    }
}
