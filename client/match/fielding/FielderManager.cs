using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The fielding side: who stands where, who takes the ball, and how it comes back.</summary>
public sealed partial class FielderManager : Component
{
    private FieldingTable table = null!;
    private FieldingAttempt[] learntAttempts = [];

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public TeamDataHolder mTeamData { get; private set; } = new();
    public List<Fielder> mTotalFielders { get; } = [];
    public Bowler? mCurrentBowler { get; private set; }
    public int mCurrentBowlerIndex { get; private set; } = -1;
    public int mCurrentWKIndex { get; private set; } = -1;

    public Fielder GetCurrentWK => mTotalFielders[mCurrentWKIndex];
    public Fielder? GetActiveFielder => Chase.fielderIndex >= 0 && Chase.fielderIndex < mTotalFielders.Count ? mTotalFielders[Chase.fielderIndex] : null;
    private FieldingLevel Level = null!;
    private Chance Chance => mSceneManager.Chance;

    // What is true of this ball.
    private Chase Chase => mSceneManager.Chase;
    private Throw Throw => mSceneManager.Throw;
    private Keeping Keeping => mSceneManager.Keeping;

    private Fielder BowlersFielder => mTotalFielders[mCurrentBowlerIndex];

    public void InitFielderManager(TeamDataHolder aTeamData)
    {
        table = Tables.Get<FieldingTable>("fielding");
        mTeamData = aTeamData;
        Level = AttributeLevelValueHolder.Fielding(aTeamData.UserCurrentAcademyLevel)
            ?? table.Levels[Math.Clamp(aTeamData.UserCurrentAcademyLevel, 1, table.Levels.Length) - 1];
        learntAttempts = [.. table.Attempts.Select(attempt => attempt.Without(Level.Unlearnt))];
        mTotalFielders.Clear();
        mCurrentWKIndex = Math.Max(0, aTeamData.characterSharedDataList.FindIndex(static player =>
            Legends.Get(player.mCharacterId).mCharacterType == CharacterType.eWicketKeeper));
        foreach (var player in aTeamData.characterSharedDataList)
        {
            var fielder = new SceneObject(player.mCharacterId.ToString(), Object).Add<Fielder>();
            var role = mTotalFielders.Count == mCurrentWKIndex ? CharacterRole.Keeper : CharacterRole.Fielder;
            fielder.myCharacter = mSceneManager.Sight.LoadCharacter(player.mCharacterId, fielder.Object, role);
            mTotalFielders.Add(fielder);
        }
        mCurrentBowler = new SceneObject("Bowler", Object).Add<Bowler>();
        ForgetCustomField();
    }

    public void SetFielderAsBowler(CharacterId aCharId)
    {
        mTotalFielders.ForEach(static fielder => fielder.Post = null);
        mCurrentBowlerIndex = mTotalFielders.FindIndex(fielder => fielder.myCharacter.GetMyCharacterId == aCharId);
        mCurrentBowler!.Object.SetParent(BowlersFielder.Object);
        mCurrentBowler.Object.LocalPosition = Vector3.Zero;
        mCurrentBowler.UpdateBowerData(BowlersFielder, mTeamData.GetCurrentLvlAfterCap(aCharId));
        TakeStrength();
    }

    /// <summary>What everybody can do with this ball stands before it is bowled.</summary>
    private void TakeStrength()
    {
        if (mCurrentBowler == null) return;
        foreach (var fielder in mTotalFielders) fielder.Strength = mSceneManager.AtWork.For(fielder, new FielderStrength { Pace = Level.Pace });
    }

    protected override void OnStarted() => mSceneManager.AtWork.Changed += TakeStrength;

    /// <summary>One more fielder than there are, for as long as somebody needs him.</summary>
    public Fielder AddFielder(CharacterId id)
    {
        var fielder = new SceneObject(id.ToString(), Object).Add<Fielder>();
        fielder.myCharacter = mSceneManager.Sight.LoadCharacter(id, fielder.Object, CharacterRole.Fielder);
        mTotalFielders.Add(fielder);
        additional.Add(fielder);
        PlaceAdditional();
        TakeStrength();
        return fielder;
    }

    public bool IsAdditional(Fielder fielder) => additional.Contains(fielder);

    public void RemoveFielder(Fielder fielder)
    {
        var place = mTotalFielders.IndexOf(fielder);
        if (place < 0) return;
        mTotalFielders.RemoveAt(place);
        additional.Remove(fielder);
        Chase.fielderIndex = Closed(Chase.fielderIndex);
        fielder.myCharacter.DetachBallFromHand(mSceneManager.actualBall);
        fielder.Object.Destroy();

        // Those behind him move up.
        int Closed(int index) => index == place ? -1 : index > place ? index - 1 : index;
    }

    public void DeleteAllData()
    {
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        mTotalFielders.Clear();
        additional.Clear();
        mCurrentBowler = null;
        mCurrentWKIndex = mCurrentBowlerIndex = -1;
        ForgetChances();
    }

    /// <summary>What the side may choose from now.</summary>
    public FieldPreset[] Presets => mSceneManager.AtWork.Field.Presets;

    /// <summary>How it stands.</summary>
    public FieldPreset CurrentPreset
    {
        get
        {
            var (presets, mayPlace) = mSceneManager.AtWork.Field;
            return mayPlace && IsCustomFieldPresetClicked ? customPreset : presets[Math.Min(currentSelectedPreset, presets.Length - 1)];
        }
    }

    /// <summary>Sends everybody but bowler and keeper to his place.</summary>
    public void SetFieldPreset(int selectedPreset)
    {
        // Where the side may not choose now, it still stands as it wants to in the next ball.
        if (selectedPreset != currentSelectedPreset) Choice = Choice with { Preset = Math.Max(selectedPreset, 0) };
        var (places, isStretched, place) = (CurrentPreset.Places, CurrentPreset != table.Presets.Near, 0);
        foreach (var fielder in Others.Except(additional)) Stand(fielder, places[Math.Min(place++, places.Length - 1)], isStretched);
        PlaceAdditional();
    }

    /// <param name="at">For a right-hander, on the smallest ground.</param>
    private void Stand(Fielder fielder, Vector2 at, bool isStretched = true)
    {
        fielder.StopFielderRunning();
        fielder.myCharacter.ResetCharData();
        fielder.myCharacter.SetLookatTarget(null);
        if (mSceneManager.IsOutdoor && isStretched) at *= mSceneManager.Fixture.GetCurrentStadiumSizeUnit / 60;
        fielder.Position = new Vector3(mSceneManager.StrikerIsLefty ? -at.X : at.X, 0, at.Y);
        fielder.LookAtGround(mSceneManager.mBatsmanManager.GetStrikerBatsmanPos);
    }

    public void Reset()
    {
        Stop();
        NoteChances();
        foreach (var fielder in mTotalFielders) fielder.myCharacter.ResetCharData();
        if (additional.Count == 0) additionalPoints = [];
        SetFieldPreset(currentSelectedPreset);
    }

    /// <summary>Nobody goes on with what he was about to do with the ball.</summary>
    public void Stop()
    {
        StopCollecting();
        foreach (var fielder in mTotalFielders)
        {
            fielder.CancelTweens();
            fielder.Object.CancelTweens();
            fielder.StopFielderRunning();
        }
    }

    /// <summary>Outdoors: the point lies farther out than the boundary plus a margin.</summary>
    public bool IsBallNearToBoundary(Vector3 aBallPos, float aBoundaryMarginValue) =>
        mSceneManager.IsOutdoor && FromCentre(aBallPos) > mSceneManager.Fixture.GetCurrentStadiumSizeUnit + aBoundaryMarginValue;

    private static float FromCentre(Vector3 point) => MathF.Sqrt(point.X * point.X + point.Z * point.Z);

    /// <summary>Where the field stands, without bowler and keeper.</summary>
    public IEnumerable<Vector3> FieldPlaces => Others.Select(static fielder => fielder.Position);

    /// <summary>Everybody but bowler and keeper.</summary>
    public IEnumerable<Fielder> Others => mTotalFielders.Where((_, i) => i != mCurrentBowlerIndex && i != mCurrentWKIndex);
}
