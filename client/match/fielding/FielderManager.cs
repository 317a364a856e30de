/*
 * Keeps the fielding side as one list, with bowler and keeper marked by their index in it, and
 * hands the work on the field to parts built around the match. ComeTo has to run first, since it
 * stores the match and builds the parts that last for all of it. InitFielderManager then loads the
 * players and the parts of an innings, and SetFielderAsBowler chooses who bowls. Reset readies
 * everybody for a ball, and the frame updates drive moods, lanes and giving up.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The fielding side: who is there, and who of them bowls and keeps. What they do is told by the parts that it names.</summary>
public sealed class FielderManager : Component
{
    public PhysicsSceneManager mSceneManager { get; private set; } = null!;
    public TeamDataHolder mTeamData { get; private set; } = new();

    /// <summary>What the side's training is worth.</summary>
    public FieldingLevel Level { get; private set; } = null!;

    public List<Fielder> mTotalFielders { get; } = [];
    /// <summary>
    /// A component on an object of its own, not an entry in the list; the man who bowls is
    /// BowlersFielder.
    /// </summary>
    public Bowler? mCurrentBowler { get; private set; }
    /// <summary>
    /// Stays -1 until SetFielderAsBowler; until then Others leaves out the keeper alone.
    /// </summary>
    public int mCurrentBowlerIndex { get; private set; } = -1;
    public int mCurrentWKIndex { get; private set; } = -1;

    // For an innings.
    public FieldPlacement Placement { get; private set; } = null!;
    public FieldingLuck Luck { get; private set; } = null!;

    // For the match.
    public Pursuit Pursuit { get; private set; } = null!;
    public Fetching Fetching { get; private set; } = null!;
    public BallInHand InHand { get; private set; } = null!;
    public KeepersWork Keeper { get; private set; } = null!;
    public CollectorsAtStumps AtStumps { get; private set; } = null!;
    public Lanes Lanes { get; private set; } = null!;
    public GivingUp GivingUp { get; private set; } = null!;
    public FieldersMoods Moods { get; private set; } = null!;

    /// <summary>For developers: every ball that could be missed is missed.</summary>
    public bool useCustomMissField { get; set; }

    /// <summary>
    /// Throws while the index is -1, as does BowlersFielder, whereas GetActiveFielder gives null
    /// when nobody goes for the ball.
    /// </summary>
    public Fielder GetCurrentWK => mTotalFielders[mCurrentWKIndex];
    public Fielder BowlersFielder => mTotalFielders[mCurrentBowlerIndex];

    /// <summary>Whoever goes for the ball.</summary>
    public Fielder? GetActiveFielder => Chase.fielderIndex >= 0 && Chase.fielderIndex < mTotalFielders.Count ? mTotalFielders[Chase.fielderIndex] : null;

    /// <summary>Everybody but bowler and keeper.</summary>
    public IEnumerable<Fielder> Others => mTotalFielders.Where((_, i) => i != mCurrentBowlerIndex && i != mCurrentWKIndex);

    /// <summary>Where the field stands, without bowler and keeper.</summary>
    public IEnumerable<Vector3> FieldPlaces => Others.Select(static fielder => fielder.Position);

    private Chase Chase => mSceneManager.Chase;

    public void ComeTo(PhysicsSceneManager match)
    {
        mSceneManager = match;
        (Pursuit, Fetching, InHand, Keeper, AtStumps) = (new(match), new(match), new(match), new(match), new(match));
        (Lanes, GivingUp, Moods) = (new(match), new(match), new(match));
    }

    public void InitFielderManager(TeamDataHolder aTeamData)
    {
        mTeamData = aTeamData;
        var levels = Tables.Get<FieldingTable>("fielding").Levels;
        // The holder's answer comes first, and the table steps in when that is null. Levels count
        // from 1 and the array from 0: with ten entries, level 0 takes entry 0 and level 12 takes
        // entry 9.
        Level = AttributeLevelValueHolder.Fielding(aTeamData.UserCurrentAcademyLevel)
            ?? levels[Math.Clamp(aTeamData.UserCurrentAcademyLevel, 1, levels.Length) - 1];
        (Placement, Luck) = (new(mSceneManager), new(mSceneManager));
        Pursuit.Learn();
        mTotalFielders.Clear();
        // Without a wicketkeeper in the team FindIndex gives -1, and Max makes the first player
        // keep. It has to be known before the loop, where the count so far is the index of the
        // player about to be added: with the keeper at 3, the fourth player gets the role.
        mCurrentWKIndex = Math.Max(0, aTeamData.characterSharedDataList.FindIndex(static player =>
            Legends.Get(player.mCharacterId).mCharacterType == CharacterType.eWicketKeeper));
        foreach (var player in aTeamData.characterSharedDataList)
            Add(player.mCharacterId, mTotalFielders.Count == mCurrentWKIndex ? CharacterRole.Keeper : CharacterRole.Fielder);
        mCurrentBowler = new SceneObject("Bowler", Object).Add<Bowler>();
    }

    private Fielder Add(CharacterId id, CharacterRole role)
    {
        var fielder = new SceneObject(id.ToString(), Object).Add<Fielder>();
        fielder.myCharacter = mSceneManager.Sight.LoadCharacter(id, fielder.Object, role);
        mTotalFielders.Add(fielder);
        return fielder;
    }

    public void SetFielderAsBowler(CharacterId aCharId)
    {
        mTotalFielders.ForEach(static fielder => fielder.Post = null);
        mCurrentBowlerIndex = mTotalFielders.FindIndex(fielder => fielder.myCharacter.GetMyCharacterId == aCharId);
        // The parent is set before the local position, so that zero means the fielder's own place
        // and the bowler object moves along with him.
        mCurrentBowler!.Object.SetParent(BowlersFielder.Object);
        mCurrentBowler.Object.LocalPosition = Vector3.Zero;
        mCurrentBowler.UpdateBowerData(BowlersFielder, mTeamData.GetCurrentLvlAfterCap(aCharId));
        TakeStrength();
    }

    /// <summary>What everybody can do with this ball stands before it is bowled.</summary>
    private void TakeStrength()
    {
        // AtWork.Changed can call this after DeleteAllData, when there is no bowler.
        if (mCurrentBowler == null) return;
        foreach (var fielder in mTotalFielders) fielder.Strength = mSceneManager.AtWork.For(fielder, new FielderStrength { Pace = Level.Pace });
    }

    /// <summary>One more fielder than there are, for as long as somebody needs him.</summary>
    public Fielder AddFielder(CharacterId id)
    {
        var fielder = Add(id, CharacterRole.Fielder);
        Placement.Welcome(fielder);
        // Comes after the list has grown, so that the newcomer gets his strength too; everybody
        // else's is worked out anew.
        TakeStrength();
        return fielder;
    }

    public void RemoveFielder(Fielder fielder)
    {
        var place = mTotalFielders.IndexOf(fielder);
        if (place < 0) return;
        mTotalFielders.RemoveAt(place);
        Placement.Dismiss(fielder);
        // With place 4, a chaser at 4 becomes -1, so nobody is active; 6 becomes 5, and 2 stays.
        // AddFielder appends, so taking its fielder out again leaves the indices before him valid.
        Chase.fielderIndex = Closed(Chase.fielderIndex);
        // Has to come before Destroy, while his character still exists to let go of the ball.
        fielder.myCharacter.DetachBallFromHand(mSceneManager.actualBall);
        fielder.Object.Destroy();

        // Those behind him move up.
        int Closed(int index) => index == place ? -1 : index > place ? index - 1 : index;
    }

    public void DeleteAllData()
    {
        // Goes through a copy, as destroying a child may change the collection being walked.
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        mTotalFielders.Clear();
        mCurrentBowler = null;
        mCurrentWKIndex = mCurrentBowlerIndex = -1;
    }

    public void Reset()
    {
        // Running and tweens end first, so that none of them carries on over the reset characters
        // and the new placement.
        Stop();
        Luck.BeginBall();
        foreach (var fielder in mTotalFielders) fielder.myCharacter.ResetCharData();
        Placement.BeginBall();
    }

    /// <summary>Nobody goes on with what he was about to do with the ball.</summary>
    public void Stop()
    {
        AtStumps.StopCollecting();
        foreach (var fielder in mTotalFielders)
        {
            fielder.CancelTweens();
            fielder.Object.CancelTweens();
            fielder.StopFielderRunning();
        }
    }

    /// <summary>Outdoors: the point lies farther out than the boundary plus a margin.</summary>
    public bool IsBallNearToBoundary(Vector3 aBallPos, float aBoundaryMarginValue) =>
        mSceneManager.IsOutdoor && new Vector2(aBallPos.X, aBallPos.Z).Length() > mSceneManager.Fixture.GetCurrentStadiumSizeUnit + aBoundaryMarginValue;

    /// <summary>
    /// Needs the match from ComeTo before the component starts.
    /// </summary>
    protected override void OnStarted() => mSceneManager.AtWork.Changed += TakeStrength;

    protected override void OnUpdate()
    {
        // In the waiting states this asks for BowlersFielder, so a bowler must be set before the
        // match enters them.
        Moods.Live();
        Lanes.Keep();
        GivingUp.Watch();
    }

    protected override void OnLateUpdate() => Lanes.KeepOffWalls();
}
