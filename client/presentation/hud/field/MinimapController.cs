using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The field from above: who stands where, where the ball is and where the striker aims. The bowling side sets its field here.</summary>
public sealed class MinimapController : Component
{
    private const float CaptionShownFor = 3, UsualTop = 318, BelowMiddle = 15;

    private readonly List<BonusZone> zones = [];
    private MinimapView map = null!;
    private FieldMap ground = null!;
    private Label size = null!, speed = null!;
    private Icon fog = null!;
    private FreeLook eye = null!;
    private BoardsLookup boards = null!;
    private bool isSizeShown, isFirstBall = true, areBesideStick;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>While he bowls, the player sets his field with them.</summary>
    public FieldKeys FieldKeys { get; private set; } = null!;

    public GapHint GapHint { get; private set; } = null!;

    /// <summary>Between walls: what the boards are worth.</summary>
    public Widget BoardsKey => boards.Key;

    /// <summary>Parts of the field that add runs in this innings.</summary>
    public IEnumerable<BonusZone> BonusZones
    {
        set
        {
            zones.Clear();
            zones.AddRange(value);
            map.Zones = [.. zones.Select(zone => zone.Corners.Select(corner => OnMap(new Vector3(corner.X, 0, corner.Y))).ToArray())];
        }
    }

    public void ShowHideMinimap(bool on)
    {
        var comes = on && !map.IsActive;
        map.SetActive(on);
        // After a cut it comes with the picture, not before it.
        if (comes)
        {
            map.Opacity = 0;
            map.FadeTo(1, 0.35f).InRealTime();
        }
        // While he still reads of boosters or of a new kind of player, nothing else is new.
        if (on && sceneManager.IsBowling && sceneManager.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) FieldKeys.EnableFieldPresetButtons();
        else FieldKeys.DisableFieldPresetButtons();
    }

    /// <summary>Where the map hangs, the umpire comes down with his sign.</summary>
    public void MakeRoom(float seconds)
    {
        if (!map.IsActive) return;
        map.FadeTo(0, 0.2f);
        map.FadeTo(1, 0.3f).After(seconds);
    }

    /// <summary>It is there from the first ball on; in his first match a player has other things to read.</summary>
    public void Introduce()
    {
        var keys = sceneManager.mGamePlayUIController.NewKeys;
        if (map.IsActive && keys.IsThere("map") && !keys.HasSpoken) keys.Introduce("map", map, wait: 0.45f);
    }

    /// <summary>Of the ball of the moment, in km/h; 0: none. Who wants to know finds it over the map, and nobody has to read it.</summary>
    public int Speed
    {
        set
        {
            speed.SetActive(value > 0);
            if (value > 0) speed.Text = $"CURRENT DELIVERY\n<size=130%>{value} km/h</size>";
        }
    }

    /// <summary>Degrees clockwise from down the pitch; none hides the beam.</summary>
    public void RotateMinimapStriker(float? angle) => map.Aim = angle;

    /// <summary>Where the shot would come to its end, as far as that is known.</summary>
    public void ShowEnd(Vector3? place) => map.End = place is { } at ? OnMap(at) : null;

    /// <summary>A shot into the air has another colour, and so has one that the ball makes hard: as on the grass.</summary>
    public void UpdateMinimapArrowImgColor(bool isLofted, bool isHard) => map.AimTone = isHard ? Role.Cherry : isLofted ? Role.Sun : Role.Paper;

    /// <summary>The next innings begins with its own first ball.</summary>
    public void InitMinimapController() => isFirstBall = true;

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        map.WeBat = sceneManager.IsBatting;
        // In a hall who bats aims at the boards, which stand behind its usual place.
        if (entered == GamePlayState.eBallLoopInitiate)
            PutMap(sceneManager.IsBatting && !sceneManager.IsOutdoor ? Game.Service<Canvases>().Units.Y / 2 + BelowMiddle : UsualTop);
        // Once the bowler runs the field stands.
        if (entered != GamePlayState.eBowlingControlSelection) FieldKeys.CloseFieldWindow();
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate or GamePlayState.eBowlingControlSelection or GamePlayState.eBowlerRunnerUp or GamePlayState.eBallInField:
                ShowHideMinimap(!sceneManager.IsTutorial && !IsBowlerTaught(entered));
                if (isFirstBall && entered == GamePlayState.eBallLoopInitiate) ShowStadiumSize();
                if (entered == GamePlayState.eBallLoopInitiate) FieldKeys.SetFieldPresetName();
                if (entered == GamePlayState.eBowlingControlSelection) map.AimWidth = Math.Clamp(sceneManager.mBatsmanManager.GetStrikerTechniqueAngle, 4, 16);
                if (isFirstBall) (map.Walls, map.Pitch) = (ground.Walls(), ground.Pitch);
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eSpecialShotExecution:
                ShowHideMinimap(false);
                map.Aim = null;
                break;
        }
        // A bowler sees only where the ball was hit.
        if (sceneManager.IsBowling && entered < GamePlayState.eExecuteShot) map.Aim = null;
        GapHint.On(entered, isFirstBall);
        LetLook(false);
        // The controls take their places in the usual view.
        if (entered == GamePlayState.eBowlingControlSelection)
            this.After(0.6f, () => LetLook(sceneManager.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection));
        if (entered == GamePlayState.eBallLoopInitiate) isFirstBall = false;
    }

    private void LetLook(bool on)
    {
        boards.Offer(on);
        eye.Offer(on);
    }

    /// <summary>A hand shows him how to bowl: his field can wait.</summary>
    private bool IsBowlerTaught(GamePlayState now) =>
        now <= GamePlayState.eBowlingControlSelection && sceneManager.mGamePlayUIController.BowlingController?.GetPitchMarkerAssitShowStatus() == true;

    protected override void OnCreated()
    {
        ground = new FieldMap(sceneManager);
        map = new MinimapView(Object);
        size = new Label(map, "", Style.Title, Colour.White) { Place = Place.Centre(), Outline = 6, Drop = 5 };
        size.SetActive(false);
        speed = new Label(map, "", Style.Note, Colour.White) { Place = Place.Top(-76), TextSize = 22, Outline = 5 };
        speed.SetActive(false);
        fog = new Icon(map, "fog", 110) { Place = Place.Centre() };
        fog.SetActive(false);
        (FieldKeys, GapHint, eye, boards) = (new(this, map), new(this, map), new(this), new(this));
        PutMap(UsualTop);
        ShowHideMinimap(false);
    }

    protected override void OnDestroyed() => FieldKeys.Remove();

    private const float Aside = 54;

    private void PutMap(float top)
    {
        map.Place = Place.TopRight(Aside, top);
        PutKeys();
    }

    /// <summary>In a hall it lies right below the map, on a ground what is said of it stands there.</summary>
    private bool IsStickBelow => sceneManager.IsBatting && Sticks.AreInHand && OlderWays.Batting[OlderWays.BattingChoice].HasTwoSticks;

    /// <summary>Below the map they cover no fielder; where there is a stick they stand beside it.</summary>
    private void PutKeys()
    {
        const float gap = 20, radius = FreeLook.EyeRadius, word = 2 * gap, besideStick = 396, aboveKeys = 230;
        areBesideStick = IsStickBelow;
        if (areBesideStick)
        {
            eye.Button.Place = Place.BottomRight(besideStick, aboveKeys);
            boards.Key.Place = Place.BottomRight(besideStick + 2 * radius + word, aboveKeys + radius - BoardsLookup.KeySize / 2);
            return;
        }
        var below = map.Height + gap - map.Place.At.Y;
        eye.Button.Place = Place.TopRight(Aside + map.Width / 2 - radius, below);
        boards.Key.Place = Place.TopRight(Aside + map.Width / 2 + radius + 2.5f * gap, below + radius - BoardsLookup.KeySize / 2);
    }

    protected override void OnLateUpdate()
    {
        if (!map.IsActive || sceneManager.mBatsmanManager.mStrikerBatsman == null) return;
        // He may take up his sticks, or leave them, while he waits.
        if (areBesideStick != IsStickBelow) PutKeys();
        map.Batters.Clear();
        map.Batters.Add(OnMap(sceneManager.mBatsmanManager.GetStrikerBatsmanPos));
        map.Batters.Add(OnMap(sceneManager.mBatsmanManager.mNonStrikerBatsman!.myCharacter.RootPosition));
        map.Fielders.Clear();
        map.Copies.Clear();
        // Batters see nobody through the fog; bowlers only see that it is there.
        var isBlocked = !sceneManager.AtWork.View.Map;
        fog.SetActive(isBlocked && sceneManager.IsBatting && !isSizeShown);
        map.Fog = !isBlocked ? 0 : sceneManager.IsBatting ? 0.8f : 0.25f;
        if (!isSizeShown && !(isBlocked && sceneManager.IsBatting))
            foreach (var fielder in sceneManager.mFielderManager.mTotalFielders)
                (sceneManager.mFielderManager.Placement.IsAdditional(fielder) ? map.Copies : map.Fielders).Add(OnMap(fielder.myCharacter.RootPosition));
        map.Ball = sceneManager.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall ? OnMap(sceneManager.BallPosition) : null;
    }

    /// <summary>Outdoors an innings begins with how far the rope is away.</summary>
    private void ShowStadiumSize()
    {
        if (!sceneManager.IsOutdoor) return;
        isSizeShown = true;
        size.Text = FormattableString.Invariant($"{sceneManager.Fixture.GetCurrentStadiumSizeUnit:0.#}<size=60%>m</size>");
        size.SetActive(true);
        size.Punch(1.3f, 0.25f);
        this.After(CaptionShownFor, () =>
        {
            isSizeShown = false;
            size.SetActive(false);
        });
    }

    private Vector2 OnMap(Vector3 place) => ground.OnMap(place);
}
