/*
 * Turns the named pitch of a match into changes for particular classes of batters and bowlers.
 * SetPitchCondition fills one table, keyed by class and parameter, from the backend's tuning. The
 * For… overrides then look up the striker or the current bowler on each call and return adjusted
 * copies, while AdvantageOf puts the same numbers into words. Until SetPitchCondition has found
 * tuning for the pitch, every lookup gives 0 and play stays as it was.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The member names are data: TypeOf matches them, case included, against the backend's name, and
/// GetPitchName shows them to players.
/// </summary>
public enum PitchType { Default, Batting, Fast, Spin }

/// <summary>
/// AdvantageOf walks these in numeric order, so their order here is the order of the rows that
/// players read.
/// </summary>
public enum PitchConditionParam { BallSpeed, BallTurn, Bounce, Power, Precision, Timing, Scope, ConeLength, AverageTiming }

/// <summary>How the pitch of this match helps or hinders each class of players.</summary>
public sealed class PitchConditionsManager : Influence
{
    /// <summary>For a batting or bowling class: what the pitch changes. Absent is no change.</summary>
    private readonly Dictionary<(int Class, PitchConditionParam Param), float> pitchConditionsDataLibary = [];

    /// <summary>
    /// Set even when there is no tuning for the pitch, so a type other than Default does not prove
    /// that anything changes.
    /// </summary>
    public PitchType CurrentPitchType { get; private set; }

    /// <summary>As players read it.</summary>
    public static string GetPitchName(PitchType pitch) => pitch == PitchType.Default ? "NORMAL PITCH" : $"{pitch.ToString().ToUpperInvariant()} PITCH";

    /// <param name="name">As the backend names it; anything unknown is an ordinary pitch.</param>
    public static PitchType TypeOf(string name) => Enum.TryParse<PitchType>(name, out var type) && Enum.IsDefined(type) ? type : PitchType.Default;

    public void SetPitchCondition(string aPitchType)
    {
        CurrentPitchType = TypeOf(aPitchType);
        // Cleared before the early return, so that nothing from an earlier pitch lives on when the
        // new one has no tuning.
        pitchConditionsDataLibary.Clear();
        // Only the first entry of Mode is read; with no tuning or an empty list the table stays
        // empty.
        if (DataContainer.Instance.toursData.TunedBy is not { Mode: [var ground, ..] }) return;
        switch (CurrentPitchType)
        {
            // The guard belongs to the case: without a PowerHitter block no case matches, and the
            // pitch changes nothing. A Default pitch has no case at all.
            case PitchType.Batting when ground.BatPitchStng?.PowerHitter is { } hitter:
                Help(BattingClass.ePowerHitter, (PitchConditionParam.Power, hitter.Power), (PitchConditionParam.Scope, hitter.Scope));
                break;
            case PitchType.Fast when ground.FastPitchStng is { } fast:
                // A missing block for one class gives null here, which Help stores as 0, so the
                // other classes on this pitch still get theirs.
                Help(BattingClass.eTimingMaster, (PitchConditionParam.Timing, fast.TimingSpecialist?.Timing),
                    (PitchConditionParam.AverageTiming, fast.TimingSpecialist?.AverageTiming));
                Help(BowlingClass.eFastPacers, (PitchConditionParam.BallSpeed, fast.FastPacer?.BallSpeed),
                    (PitchConditionParam.Bounce, fast.FastPacer?.Bounce));
                Help(BowlingClass.eSwingSpecialists, (PitchConditionParam.BallSpeed, fast.SwingSpecialist?.BallSpeed),
                    (PitchConditionParam.Bounce, fast.SwingSpecialist?.Bounce));
                break;
            case PitchType.Spin when ground.SpinPitchStng is { } spin:
                Help(BattingClass.ePlacementMaster, (PitchConditionParam.Precision, spin.PrecisionMaster?.Precision),
                    (PitchConditionParam.ConeLength, spin.PrecisionMaster?.ConeLength));
                Help(BowlingClass.eMysteryTurners, (PitchConditionParam.BallTurn, spin.MysteryTurner?.Spin),
                    (PitchConditionParam.Bounce, spin.MysteryTurner?.Bounce));
                Help(BowlingClass.eQuickSpinners, (PitchConditionParam.BallTurn, spin.QuickSpinner?.Spin),
                    (PitchConditionParam.Bounce, spin.QuickSpinner?.Bounce));
                break;
        }
    }

    private float GetPitchConditionsValue(PitchConditionParam param, BattingClass batter) =>
        pitchConditionsDataLibary.GetValueOrDefault((KeyOf(batter), param));
    private float GetPitchConditionsValue(PitchConditionParam param, BowlingClass bowler) =>
        pitchConditionsDataLibary.GetValueOrDefault((KeyOf(bowler), param));

    /// <summary>What the pitch does for this kind of player, in words, a row for each; nothing when it does not matter to him.</summary>
    public string AdvantageOf(CharacterFixedData legend) => string.Join('\n', Enum.GetValues<PitchConditionParam>()
        .Select(param => (param, Value: legend.isbatsman ? GetPitchConditionsValue(param, legend.mBattingClass)
            : GetPitchConditionsValue(param, legend.mBowlingClass)))
        .Where(static change => change.Value != 0).Select(static change => InWords(change.param, change.Value)).Distinct());

    /// <summary>
    /// The units differ: bounce is a fraction, so 0.2 reads "+20% BOUNCE", while speed and power
    /// are already percentages. A negative precision is good news, as it is added to Stray. Both
    /// timing parameters share their words, so that Distinct in AdvantageOf merges them into one
    /// row when their signs agree.
    /// </summary>
    private static string InWords(PitchConditionParam param, float value) => param switch
    {
        PitchConditionParam.BallSpeed => FormattableString.Invariant($"{value:+0;-0}% SPEED"),
        PitchConditionParam.BallTurn => FormattableString.Invariant($"{value:+0;-0}° TURN"),
        PitchConditionParam.Bounce => FormattableString.Invariant($"{value * 100:+0;-0}% BOUNCE"),
        PitchConditionParam.Power => FormattableString.Invariant($"{value:+0;-0}% POWER"),
        PitchConditionParam.Precision => value < 0 ? "SHOTS GO STRAIGHTER" : "SHOTS STRAY MORE",
        PitchConditionParam.Timing or PitchConditionParam.AverageTiming => value > 0 ? "MORE TIME TO HIT" : "LESS TIME TO HIT",
        PitchConditionParam.Scope => FormattableString.Invariant($"{value:+0;-0}% IN THE SCOPE"),
        _ => "SEES THE SHOT LONGER",
    };

    /// <summary>
    /// Power is scaled by percent, the rest is added: a Power of 20 multiplies by 1.2, a Scope of 5
    /// raises Rim by 5 and leaves Middle alone. Timing and AverageTiming both go into Perfect, so 2
    /// and 1 lift it by 3.
    /// </summary>
    public override BatterStrength ForBatter(BatterStrength own)
    {
        var batter = Match.Striker.GetCharacterData.mBattingClass;
        return own with
        {
            Power = own.Power * (1 + GetPitchConditionsValue(PitchConditionParam.Power, batter) / 100),
            Rim = own.Rim + GetPitchConditionsValue(PitchConditionParam.Scope, batter),
            Perfect = own.Perfect + GetPitchConditionsValue(PitchConditionParam.Timing,
                batter) + GetPitchConditionsValue(PitchConditionParam.AverageTiming, batter),
            Stray = own.Stray + GetPitchConditionsValue(PitchConditionParam.Precision, batter),
        };
    }

    public override BowlerStrength ForBowler(BowlerStrength own)
    {
        var bowler = Match.CurrentBowler.GetMyBowllingClass;
        var (speed, turn) = (GetPitchConditionsValue(PitchConditionParam.BallSpeed, bowler), GetPitchConditionsValue(PitchConditionParam.BallTurn, bowler));
        // Speed moves the two figures in opposite directions: at 10, Fastest falls to 0.9 of
        // itself while FastestShown rises to 1.1. Bounce is not divided by 100, being a fraction
        // already.
        return own with
        {
            Fastest = own.Fastest * (1 - speed / 100), FastestShown = own.FastestShown * (1 + speed / 100),
            Turn = own.Turn + turn, OtherTurn = own.OtherTurn + turn, Bounce = own.Bounce * (1 + GetPitchConditionsValue(PitchConditionParam.Bounce, bowler)),
        };
    }

    public override BallView ForView(BallView own) => own with
    {
        AimLength = own.AimLength + GetPitchConditionsValue(PitchConditionParam.ConeLength, Match.Striker.GetCharacterData.mBattingClass),
    };

    private static int KeyOf(BattingClass batter) => (int)batter;
    /// <summary>
    /// The shift by 10 keeps bowlers apart from batters in the shared table: class 2 is key 2 for a
    /// batter and 12 for a bowler. It holds as long as batting classes stay below 10.
    /// </summary>
    private static int KeyOf(BowlingClass bowler) => 10 + (int)bowler;

    private void Help(BattingClass batter, params ReadOnlySpan<(PitchConditionParam, float?)> changes) => Help(KeyOf(batter), changes);
    private void Help(BowlingClass bowler, params ReadOnlySpan<(PitchConditionParam, float?)> changes) => Help(KeyOf(bowler), changes);

    /// <summary>
    /// Expects a key from KeyOf, which the two overloads above supply. A null value is stored as 0,
    /// which reads the same as no entry, and a repeated parameter overwrites the earlier one.
    /// </summary>
    private void Help(int playerClass, ReadOnlySpan<(PitchConditionParam Param, float? Value)> changes)
    {
        foreach (var (param, value) in changes) pitchConditionsDataLibary[(playerClass, param)] = value ?? 0;
    }
}
