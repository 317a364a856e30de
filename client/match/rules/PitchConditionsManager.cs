using Api;
using Quorvale.Engine;

namespace Quorvale;

public enum PitchType { Default, Batting, Fast, Spin }

public enum PitchConditionParam { BallSpeed, BallTurn, Bounce, Power, Precision, Timing, Scope, ConeLength, AverageTiming }

/// <summary>How the pitch of this match helps or hinders each class of players.</summary>
public sealed class PitchConditionsManager : Component
{
    private readonly Dictionary<PitchConditionParam, Action<float>> events = [];

    /// <summary>For a batting or bowling class: what the pitch changes. Absent is no change.</summary>
    private readonly Dictionary<(Enum Class, PitchConditionParam Param), float> library = [];

    public PitchType CurrentPitchType { get; private set; }

    /// <summary>As players read it.</summary>
    public static string GetPitchName(PitchType pitch) => pitch == PitchType.Default ? "NORMAL PITCH" : $"{pitch.ToString().ToUpperInvariant()} PITCH";

    /// <param name="name">As the backend names it; anything unknown is an ordinary pitch.</param>
    public static PitchType TypeOf(string name) => Enum.TryParse<PitchType>(name, out var type) && Enum.IsDefined(type) ? type : PitchType.Default;

    public void SetPitchCondition(string aPitchType)
    {
        CurrentPitchType = TypeOf(aPitchType);
        library.Clear();
        if (DataContainer.Instance.toursData.TunedBy is not { Mode: [var ground, ..] }) return;
        switch (CurrentPitchType)
        {
            case PitchType.Batting when ground.BatPitchStng?.PowerHitter is { } hitter:
                Help(BattingClass.ePowerHitter, (PitchConditionParam.Power, hitter.Power), (PitchConditionParam.Scope, hitter.Scope));
                break;
            case PitchType.Fast when ground.FastPitchStng is { } fast:
                Help(BattingClass.eTimingMaster, (PitchConditionParam.Timing, fast.TimingSpecialist?.Timing), (PitchConditionParam.AverageTiming, fast.TimingSpecialist?.AverageTiming));
                Help(BowlingClass.eFastPacers, (PitchConditionParam.BallSpeed, fast.FastPacer?.BallSpeed), (PitchConditionParam.Bounce, fast.FastPacer?.Bounce));
                Help(BowlingClass.eSwingSpecialists, (PitchConditionParam.BallSpeed, fast.SwingSpecialist?.BallSpeed), (PitchConditionParam.Bounce, fast.SwingSpecialist?.Bounce));
                break;
            case PitchType.Spin when ground.SpinPitchStng is { } spin:
                Help(BattingClass.ePlacementMaster, (PitchConditionParam.Precision, spin.PrecisionMaster?.Precision), (PitchConditionParam.ConeLength, spin.PrecisionMaster?.ConeLength));
                Help(BowlingClass.eMysteryTurners, (PitchConditionParam.BallTurn, spin.MysteryTurner?.Spin), (PitchConditionParam.Bounce, spin.MysteryTurner?.Bounce));
                Help(BowlingClass.eQuickSpinners, (PitchConditionParam.BallTurn, spin.QuickSpinner?.Spin), (PitchConditionParam.Bounce, spin.QuickSpinner?.Bounce));
                break;
        }
    }

    public float GetPitchConditionsValue(PitchConditionParam param, Enum playerClass) => library.GetValueOrDefault((playerClass, param));

    /// <summary>What the pitch does for this kind of player, in words; nothing when it does not matter to him.</summary>
    public string AdvantageOf(CharacterFixedData legend) => Enum.GetValues<PitchConditionParam>()
        .Select(param => (param, Value: GetPitchConditionsValue(param, legend.isbatsman ? legend.mBattingClass : legend.mBowlingClass)))
        .Where(static change => change.Value != 0).Select(static change => InWords(change.param, change.Value)).FirstOrDefault("");

    private static string InWords(PitchConditionParam param, float value) => param switch
    {
        PitchConditionParam.BallSpeed => FormattableString.Invariant($"{value:+0;-0}% SPEED"),
        PitchConditionParam.BallTurn => FormattableString.Invariant($"{value:+0;-0}° TURN"),
        PitchConditionParam.Bounce => FormattableString.Invariant($"{value * 100:+0;-0}% BOUNCE"),
        PitchConditionParam.Power => FormattableString.Invariant($"{value:+0;-0}% POWER"),
        PitchConditionParam.Precision => value < 0 ? "SHOTS GO STRAIGHTER" : "SHOTS STRAY MORE",
        PitchConditionParam.Timing => value > 0 ? "MORE TIME TO HIT" : "LESS TIME TO HIT",
        PitchConditionParam.Scope => FormattableString.Invariant($"{value:+0;-0}% IN THE SCOPE"),
        PitchConditionParam.ConeLength => "SEES HIS SHOT LONGER",
        _ => "BETTER TIMING",
    };

    public void AddPitchConditionUpdate(PitchConditionParam param, Action<float> onUpdate) =>
        events[param] = events.GetValueOrDefault(param) + onUpdate;

    public void TriggerPitchConditionUpdate(PitchConditionParam param, Enum playerClass)
    {
        if (GetPitchConditionsValue(param, playerClass) is var value && value != 0) events.GetValueOrDefault(param)?.Invoke(value);
    }

    private void Help(Enum playerClass, params ReadOnlySpan<(PitchConditionParam Param, float? Value)> changes)
    {
        foreach (var (param, value) in changes) library[(playerClass, param)] = value ?? 0;
    }
}
