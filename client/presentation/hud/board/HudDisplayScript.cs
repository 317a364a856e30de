/*
 * Runs the match display at the top of the screen: score, target, side panels, effect pins, tie
 * line and banners. OnCreated builds the parts once, and SetInitalData clears the readings and
 * builds the side panels anew for whoever bats. ShowHudDefault then brings the panels in and fills
 * them, while HideRunBallEquation sends them out. Figures are mostly pulled from sceneManager when
 * a method is called, so callers must call again after a change. The tutorial takes early exits
 * through much of this, since its board stays hidden.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The board at the top, the panels at its sides, and the banners of the big moments.</summary>
public sealed partial class HudDisplayScript : Component, IHudDisplayUpdate
{
    private ScoreBoard board = null!;
    private BattersPanel batters = null!;
    private BowlerPanel bowler = null!;
    private ScoreAnimationController scoreAnimationController = null!;
    private BallReadings readings = null!;
    private EffectsAtWork effects = null!;
    /// <summary>
    /// The first two are rows 0 and 1 of the batters' panel, not striker and non-striker: a batter
    /// keeps his row when the strike changes. None means that nobody has been named since
    /// SetInitalData.
    /// </summary>
    private CharacterId firstBatterID = CharacterId.None, secondBatterID = CharacterId.None, bowling = CharacterId.None;
    /// <summary>
    /// SetInitalData does not clear this, so the warning in ShowRemaingWrongBall comes once in the
    /// life of this component.
    /// </summary>
    private bool NoBallTipShown;

    /// <summary>
    /// Must be set before OnCreated runs, which hands it on to the parts it builds and reads from
    /// it who bats.
    /// </summary>
    public PhysicsSceneManager sceneManager { get; set; } = null!;

    public WayOut WayOut { get; private set; } = null!;

    /// <summary>The badge of the player's own man in the middle.</summary>
    public PlayerInfoCard OwnPlayer => WeBat ? batters.Player : bowler.Player;

    private Scoreboard scoreboardRef => sceneManager.scoreboard;
    /// <summary>
    /// Asked of the match at each use. The side panels, however, are built for one answer and are
    /// only right again after MakePanels.
    /// </summary>
    private bool WeBat => sceneManager.IsBatting;

    protected override void OnCreated()
    {
        var sheet = Object;
        board = new ScoreBoard(sheet);
        // The words are put together when they are asked for, so they tell the overs of that
        // moment and not those of creation.
        board.Score.Add<Explains>(about => about.Words = () => OversInWords);
        (WayOut, readings) = (new WayOut(sceneManager), new BallReadings(sheet, sceneManager));
        WayOut.AddTo(sheet);
        var (own, other) = (new GearInfoPanelHud(sheet, isOwn: true), new GearInfoPanelHud(sheet, isOwn: false));
        // WeBat is read at the press, not here: the same key shows the bat while its owner bats
        // and the ball while he bowls.
        board.Own.GearKey.Clicked += () => ShowGear(own, isBat: WeBat);
        board.Opponent.GearKey.Clicked += () => ShowGear(other, isBat: !WeBat);
        scoreAnimationController = new ScoreAnimationController(sheet, new FreeView(sceneManager));
        effects = new EffectsAtWork(sheet, sceneManager);
        MakePanels();
    }

    /// <summary>
    /// Checked at each update, because the feedback panel and the banners come and go on their own.
    /// The tie line is held while either of them takes up its height.
    /// </summary>
    protected override void OnUpdate() =>
        board.IsTieHeld = sceneManager.mGamePlayUIController.inGameFeedBackPanel.IsUnderBoard || IsBannerAt(board.TieHeight.Middle, board.TieHeight.Tall);

    /// <summary>
    /// Call it once the match knows who bats: the extras, the names' gear and the side panels all
    /// follow WeBat. The new panels stay hidden until ShowHudDefault.
    /// </summary>
    public void SetInitalData()
    {
        (firstBatterID, secondBatterID, bowling) = (CharacterId.None, CharacterId.None, CharacterId.None);
        SetUserDetails();
        WayOut.ShowKey();
        board.Target = board.Need = "";
        board.ShowTie(null);
        board.ShowExtras(-1, !WeBat);
        SetCurrentBattingTeamScore(0, 0);
        scoreAnimationController.ResetScoreAnimation();
        MakePanels();
    }

    /// <summary>
    /// Keeps whoever stays in his row and gives the newcomer the free one. With A and B in the
    /// rows, A out and C on strike beside B, the result is C, B. Had B gone instead, it would be A,
    /// C. If both are known already, only the mark of the striker moves.
    /// </summary>
    public void SetStrikers(CharacterId striker, CharacterId nonStriker)
    {
        if (firstBatterID != striker && secondBatterID != striker)
            (firstBatterID, secondBatterID) = firstBatterID == nonStriker ? (nonStriker, striker) : (striker, nonStriker);
        else if (firstBatterID != nonStriker && secondBatterID != nonStriker)
            (firstBatterID, secondBatterID) = firstBatterID == striker ? (striker, nonStriker) : (nonStriker, striker);
        // Worked out after the rows are settled, as a newcomer may have taken either of them.
        batters.Striker = striker == firstBatterID ? 0 : 1;
        SetBatterText(firstBatterID);
        SetBatterText(secondBatterID);
    }

    /// <summary>
    /// Whoever is not firstBatterID is written into row 1, so the two ids have to be set before
    /// this is called. A batter without stats reads 0 runs from 0 balls.
    /// </summary>
    public void SetBatterText(CharacterId batter)
    {
        if (batter == CharacterId.None) return;
        var stats = scoreboardRef.GetBatterStats(batter);
        batters.ShowBatter(batter == firstBatterID ? 0 : 1, Legends.Get(batter).mCharacterName.ToUpperInvariant(),
            Text(stats?.totalRuns), Text(stats?.perBallData.Count));
    }

    /// <summary>
    /// Keeps the bowler in mind so that ShowHudDefault can write his figures again. Without stats
    /// he reads 0-0, wickets before runs, and has no circles.
    /// </summary>
    public void SetBowler(CharacterId who)
    {
        bowling = who;
        var stats = scoreboardRef.GetBowlerStats(who);
        var balls = stats?.ballsCount ?? 0;
        bowler.ShowBowler(Legends.Get(who).mCharacterName.ToUpperInvariant(),
            $"{stats?.wicketDeliveries.Count ?? 0}-{stats?.totalRunsGiven ?? 0}", OverCount.Text(balls));
        // Nobody bowls two overs in an innings: all that he has bowled belongs to this one.
        bowler.CheckReqDeliveries([.. stats?.perBallData.Select(static ball => Sign(ball.ballResult, ball.totalRunsInBall)) ?? []]);
        SetCurrentOvers(sceneManager.mScoreManager.OnBoards.Balls);
    }

    public void SetCurrentBattingTeamScore(int runs, int wickets) =>
        board.Score.Score = sceneManager.IsTutorial ? Text(runs) : $"{runs}/{wickets}";

    public void SetCurrentOvers(int balls) =>
        board.Score.Overs = sceneManager.IsTutorial ? "OVERS ∞" : $"OVERS - {OverCount.Text(balls)}({sceneManager.Fixture.mOverLimit})";

    private string OversInWords
    {
        get
        {
            if (sceneManager.IsTutorial) return "";
            var balls = sceneManager.mScoreManager.OnBoards.Balls;
            // With six balls to the over, 15 balls give 2 overs and 3 balls.
            var (overs, left) = Math.DivRem(balls, Judge.BallsOfOver);
            return $"{Numbers.Counted(overs, "over")} and {Numbers.Counted(left, "ball")} of {Numbers.Counted(sceneManager.Fixture.mOverLimit, "over")}.\nAn over has 6 balls.";
        }
    }

    public void DisplayTarget()
    {
        if (sceneManager.IsTutorial || scoreboardRef.GetTarget() <= 0) return;
        board.Target = $"Target : {scoreboardRef.GetTarget()}";
        // Balls already announced are taken off those that the scoreboard still has left: 10 left
        // and 1 announced reads as 9.
        var ((_, wickets, _, needed), left) = (sceneManager.mScoreManager.OnBoards, scoreboardRef.GetBallsLeft() - sceneManager.mScoreManager.Announced.Balls);
        // The line goes blank as soon as there is nothing to chase: no runs needed, no balls left,
        // or the last wicket gone.
        board.Need = needed > 0 && left > 0 && wickets < Judge.WicketsOfInnings
            ? $"NEED {Numbers.Counted(needed, "RUN")}\nIN {Numbers.Counted(left, "BALL")}" : "";
    }

    public void ShowHudDefault()
    {
        // The tutorial ends here, before anything below asks for a bowler, a target or a tie.
        if (sceneManager.IsTutorial)
        {
            // The coach tells what counts.
            ShowHud(false, null, atOnce: true);
            foreach (var plate in new Widget[] { batters, bowler }) plate.SetActive(false);
            return;
        }
        Show(batters);
        Show(bowler);
        // After SetInitalData there is no bowler until SetBowler has been called, and None has no
        // figures to show.
        if (bowling != CharacterId.None) SetBowler(bowling);
        ShowPlayers();
        if (sceneManager.Fixture.mFirstInningOver) DisplayTarget();
        // Without a target, or while TieAhead finds nothing worth saying, null takes the line
        // away.
        board.ShowTie(sceneManager.Innings.HasTarget ? TieAhead.Tell(scoreboardRef, sceneManager.Striker.GetMyCharacterId) : null,
            isUnderTiming: WeBat);
        CheckAndShowBestScoreForEventMode();
    }

    /// <summary>Who meets whom one reads when an over begins. From then on one looks at the field.</summary>
    public void LeaveViewToBall(bool isPlayed) => board.Fold(isPlayed || sceneManager.Innings.BallsOfThisOver > 0, mayLook: !isPlayed);

    public void HideRunBallEquation()
    {
        Leave(batters);
        Leave(bowler);
        board.ShowTie(null);
    }

    /// <summary>What was read of the last ball goes.</summary>
    public void ForgetDelivery() => readings.Forget();

    public void ShowRemaingWrongBall(int count)
    {
        // Counts of 3, 4 and 5 become 1, 2 and 3 on the board. Any other count gives -1, the same
        // value with which SetInitalData starts.
        board.ShowExtras(count is >= 3 and <= 5 ? count - 2 : -1, sceneManager.IsBowling);
        // Later on he reads of it with his next ball.
        if (count != 3 || NoBallTipShown || !sceneManager.IsBowling || !sceneManager.Lesson.ShouldShowNoBallAssist) return;
        NoBallTipShown = true;
        VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowUp,
            "<color=#FF1100>WARNING</color>: ONLY 2 EXTRAS LEFT!", board.GetNoBallTipPose);
    }

    public void ShowCurrentBallDeliveryStatus(int status, string icon, Vector4 color, string variation, float increment, bool up, int speed) =>
        readings.TellDelivery(status, icon, variation, up, speed);

    /// <summary>Somebody tells more of the ball than its speed. False when its name stands there, which stays.</summary>
    public bool GiveWayToFigures() => readings.GiveWayToFigures();

    /// <summary>
    /// Before the first ball one reads what kind of pitch it is, where later on the target hangs. Once the bowler runs he is what one looks at.
    /// </summary>
    public void ShowPitchInfoHud(bool show)
    {
        // A practice goal is set whatever show says, and it comes before the checks below, which
        // could otherwise return first.
        if (sceneManager.Innings.HasPracticeGoal)
        {
            board.Target = $"Target : {sceneManager.Fixture.BotTarget}";
            board.IsTheirTarget = !scoreboardRef.mIsPlayerBatting;
            return;
        }
        // In the second innings the real target hangs in this place, and writing the pitch there
        // would wipe it out.
        if (sceneManager.IsTutorial || sceneManager.Fixture.mFirstInningOver || sceneManager.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer)
            return;
        board.Target = !show || sceneManager.Innings.ballCounter > 0 ? ""
            : PitchConditionsManager.GetPitchName(sceneManager.pitchConditionsManager.CurrentPitchType);
    }

    /// <summary>Nobody reads of a hit that he has not seen.</summary>
    public void ShowBattingShotFeedBackInHud(string timingText, Vector4 color, float power) =>
        this.After(power > 0 ? sceneManager.Shot.SecondsUntilBat : 0, () => readings.TellStroke(timingText, color, power));

    public void UpdateScoreAnimation(ScoreAnimationType type, int runScored = 0, int extraRunsScored = 0,
        Action? callback = null, string text = "", float delay = 0)
    {
        if (sceneManager.IsTutorial)
        {
            // Callers may wait for the callback to go on, so it is called even though no banner is
            // shown.
            callback?.Invoke();
            return;
        }
        // What became of the ball is what counts now.
        sceneManager.mGamePlayUIController.mMinimapController.Speed = 0;
        scoreAnimationController.ShowScoreAnimation(type, runScored, extraRunsScored, callback, text, delay,
            type == ScoreAnimationType.MultipleRuns && !sceneManager.IsOutdoor ? ExplainRunningIndoors() : "");
        if (type != ScoreAnimationType.FreeHit) return;
        // The pins are taken away first. TellEffects then brings them back once the free hit is no
        // longer the current banner.
        effects.MakeRoom();
        TellEffects();
    }

    /// <summary>Once: between walls a ball brings runs in two ways.</summary>
    private static string ExplainRunningIndoors()
    {
        const string told = "Indoor_VanishingText01";
        if (Preferences.GetText(told) == "1") return "";
        // Kept in the preferences and not in a field, so the hint does not return with the next
        // match.
        Preferences.Set(told, "1");
        return "Runs from running is added to scored runs";
    }

    /// <summary>Loud words stand under the score now, not elsewhere.</summary>
    public bool IsBannerAt(float height, float high) => scoreAnimationController.IsAt(height, high);

    /// <summary>
    /// CountDownGameTimer comes here through IHudDisplayUpdate when its clock is switched off with
    /// resetHud.
    /// </summary>
    public void ResetHud() => scoreAnimationController.ResetScoreAnimation();
    /// <summary>
    /// TellEffects waits for the type to leave FreeHit, so clearing it also lets the pins return.
    /// </summary>
    public void ResetCurrentScoreAnimationType() => scoreAnimationController.CurrentScoreAnimationType = ScoreAnimationType.None;
    public ScoreAnimationType GetCurrentScoreAnimationType() => scoreAnimationController.CurrentScoreAnimationType;

    /// <summary>
    /// Any status but 2 and 3 falls to the left-hand banner.
    /// </summary>
    public ScoreAnimationType GetNoBallAnimationType() => sceneManager.Delivery.noBallStatus switch
    {
        2 => ScoreAnimationType.NoBall_Right, 3 => ScoreAnimationType.NoBall_Timer, _ => ScoreAnimationType.NoBall_Left,
    };

    /// <summary>The whole board slides in, or up and away.</summary>
    public void ShowHud(bool show, Action? then, bool atOnce)
    {
        show &= !sceneManager.IsTutorial;
        // A slide still under way would go on moving the board against the new one.
        board.CancelTweens();
        var (rest, away) = (new Vector2(0, 0), new Vector2(0, 260));
        // What there is to say is said at once where the board hangs already.
        var comes = show && !atOnce && board.At != rest;
        if (atOnce) board.At = show ? rest : away;
        // Also while the match stands still for a hint: a board that stops on its way is cut off.
        else board.SlideTo(show ? rest : away, 0.3f).With(Eases.SineOut).InRealTime();
        // Only a board that has to slide in delays this, by the 0.3 seconds of its way. When it
        // hides, hangs there already or jumps, the wait is 0.
        if (then != null) this.After(comes ? 0.3f : 0, then);
    }

    public void OnNoBtnPressed() => WayOut.Stay();
    public void OnYesBtnPressed() => WayOut.Leave();

    public void AbilityValueImmediate(float fill) => batters.Player.Charge = fill;

    public void AbilityValue(float fill)
    {
        // Held in a local because MakePanels may replace batters before the tween ends: it goes on
        // with the badge on which it began.
        var player = batters.Player;
        player.Tween(player.Charge, fill, 0.3f, now => player.Charge = now).After(0.5f);
    }

    /// <summary>The charge is full, and whoever bats may use it: the sign of it swells, and so does his key.</summary>
    public void AbilityEffect()
    {
        const float abilityEffectScale = 1.5f, timeForEffect = 0.05f;
        batters.Player.Punch(abilityEffectScale, 2 * timeForEffect);
        sceneManager.AbilityUse.AnimateBattingAbilityButton();
    }

    public void UpdateAnimationSpeed(float timeScale) => scoreAnimationController.UpdateAnimationSpeed(timeScale);

    /// <summary>Whatever changes this ball beside skill can be read at a glance.</summary>
    public void AbilityUpdateInHud()
    {
        // The effects read the striker's data, so there must be one.
        if (sceneManager.mBatsmanManager.mStrikerBatsman == null || sceneManager.IsTutorial) return;
        TellEffects();
        batters.Player.IsAtWork = sceneManager.mAbilityManager.IsBattingAbilityTriggered();
        bowler.Player.IsAtWork = sceneManager.mAbilityManager.IsBowlingAbilityTriggered();
    }

    /// <summary>That this ball is a free hit stands there first.</summary>
    private void TellEffects()
    {
        // Looks again every tenth of a second until the free hit banner has gone, and only then
        // shows the pins.
        if (scoreAnimationController.CurrentScoreAnimationType == ScoreAnimationType.FreeHit) this.After(0.1f, TellEffects);
        else effects.Tell();
    }

    /// <summary>They have done what they do in this ball, and somebody reads what became of it where they stood.</summary>
    public void HideEffects() => effects.End();

    /// <summary>Who meets whom, which of them has the higher level, and whose ability waits.</summary>
    private void ShowPlayers()
    {
        if (sceneManager.mBatsmanManager.mStrikerBatsman == null || sceneManager.mFielderManager.mCurrentBowler == null) return;
        var (striker, other) = (sceneManager.Striker, sceneManager.CurrentBowler);
        var (ours, theirs) = (sceneManager.Innings.BattingTeam.GetCurrentLvlAfterCap(striker.GetMyCharacterId),
            sceneManager.Innings.FieldingTeam.GetCurrentLvlAfterCap(other.GetMyCharacterId));
        // Each side gets its lead over the other: levels 7 and 5 give 2 here and -2 for the
        // bowler.
        batters.Player.UpdateStat(striker.GetMyCharacterId, ours, ours - theirs);
        bowler.Player.UpdateStat(other.GetMyCharacterId, theirs, theirs - ours);
        foreach (var (badge, legend) in new[] { (batters.Player, striker.GetCharacterData), (bowler.Player, other.GetCharacterData) })
            (badge.Kind, badge.IsHelpedByPitch) = (BowlingMeter.PinOfClass(legend), sceneManager.pitchConditionsManager.AdvantageOf(legend).Length > 0);
        batters.Player.Words = SignsOf(striker.GetCharacterData, ours, theirs, "bowler");
        bowler.Player.Words = SignsOf(other.GetCharacterData, theirs, ours, "batter");
        batters.Player.Ability = sceneManager.AbilityUse.ShowAbilityForPlayer(aIsBatsman: true) ? striker.GetMyAbilityType.NameOf() : "";
        bowler.Player.Ability = sceneManager.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false) ? other.GetMyAbilityType.NameOf() : "";
        (batters.Player.Charge, bowler.Player.Charge) = (sceneManager.AbilityUse.GetCurrentBattingAbilityFillAmount, 1);
        // Has to come before AbilityUpdateInHud: after HideEffects the strip stays empty, whatever
        // is at work, until Begin is called.
        effects.Begin();
        AbilityUpdateInHud();
    }

    private string SignsOf(CharacterFixedData legend, int level, int rivals, string rival)
    {
        var advantage = sceneManager.pitchConditionsManager.AdvantageOf(legend).Length > 0 ? ", helped by this pitch" : "";
        return $"{legend.mCharacterName}: level {level} ({rival}: {rivals})\n{legend.class_}{advantage}"
            + (legend.abilityName.Length > 0 ? $"\nAbility: {legend.abilityName}" : "");
    }

    /// <summary>Who plays: names, trophies and badges of both sides.</summary>
    public void SetUserDetails()
    {
        var session = UserSession.Instance;
        board.Own.Team = (session.Username is { Length: > 0 } name ? name : "YOU").ToUpperInvariant();
        board.Own.Trophies = Text(session.Trophy);
        var rival = session.OpponentUser;
        // Without a rival, or with one who has no name, the other side is called COACH.
        board.Opponent.Team = rival?.Username is { Length: > 0 } ? rival.Username.ToUpperInvariant() : "COACH";
        board.Opponent.Trophies = Text(rival?.CloudData?.Trophy ?? 100);
        var badges = DataContainer.Instance.globalInventoryHolder;
        (board.Own.Badge, board.Opponent.Badge) = (badges.BadgeOf(session.userBadgeId), badges.BadgeOf(rival?.ProfileImage ?? "", isOpponent: true));
        // This also reads the player's best anew, which arms the cheer for a new best again.
        if (IsEvent) ShowMatchNumberForEventMode();
    }

    private void ShowGear(GearInfoPanelHud panel, bool isBat)
    {
        // In an event no gear is shown on the board, so a press does nothing.
        if (!IsEvent) panel.Show(isBat ? sceneManager.Innings.BattingTeam.Bat : sceneManager.Innings.FieldingTeam.Ball, isBat ? "Bat" : "Ball");
    }

    /// <summary>The batting side's panel hangs in its own half, in its own cloth.</summary>
    private void MakePanels()
    {
        readings.FollowSides();
        var (bat, ball) = ("Bat_2D_" + new BatBallInfo(sceneManager).GetCurrentBat, "Ball_2D_" + new BatBallInfo(sceneManager).GetCurrentBall);
        (board.Own.Gear, board.Opponent.Gear) = IsEvent ? ("", "") : WeBat ? (bat, ball) : (ball, bat);
        // Side and owner are given to the panels when they are built, so a change of sides needs
        // new ones. On the first call, from OnCreated, there are none to destroy.
        batters?.Destroy();
        bowler?.Destroy();
        batters = new BattersPanel(Object, fromLeft: WeBat, isOwn: WeBat);
        bowler = new BowlerPanel(Object, fromLeft: !WeBat, isOwn: !WeBat);
        batters.SetActive(false);
        bowler.SetActive(false);
        if (firstBatterID != CharacterId.None) SetBatterText(firstBatterID);
    }

    private static void Show(SidePanel panel)
    {
        // ShowHudDefault may be called again while the panels are up. They then stay where they
        // are instead of sliding in anew.
        if (panel.IsActive) return;
        panel.SetActive(true);
        panel.CancelTweens();
        panel.Slide(true);
    }

    private static void Leave(SidePanel panel)
    {
        if (!panel.IsActive) return;
        panel.CancelTweens();
        // Switched off only at the end of the slide, or nobody would see it go.
        panel.Slide(false).Then(() => panel.SetActive(false));
    }

    /// <summary>
    /// A missing number reads 0, which is how players without stats get their figures.
    /// </summary>
    private static string Text(int? number) => (number ?? 0).ToString(System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>What stands in the circle of a ball.</summary>
    public static string Sign(BallResult result, int runs) => result switch
    {
        BallResult.eWideBall => runs > 1 ? $"WD{runs}" : "WD", BallResult.eNoBall => runs > 1 ? $"NB{runs}" : "NB",
        _ when result.IsOut() => "W", _ => Text(runs),
    };
}
