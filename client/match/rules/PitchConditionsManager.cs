using Quorvale.Engine;

namespace Quorvale;

public enum PitchType { Default, Batting, Fast, Spin }

public enum PitchConditionParam { BallSpeed, BallTurn, Bounce, Power, Precision, Timing, Scope, ConeLength, AverageTiming }

/// <summary>How the pitch of this match helps or hinders each class of players.</summary>
public class PitchConditionsManager : Component
{
    private readonly Dictionary<PitchConditionParam, Action<float>> events = [];

    /// <summary>For a batting or bowling class: what the pitch changes. Absent is no change.</summary>
    private readonly Dictionary<(Enum Class, PitchConditionParam Param), float> library = [];

    public PitchType CurrentPitchType { get; private set; }

    public void SetPitchCondition(PitchType type, IEnumerable<(Enum Class, PitchConditionParam Param, float Value)> changes)
    {
        CurrentPitchType = type;
        library.Clear();
        foreach (var (kind, param, value) in changes) library[(kind, param)] = value;
    }

    public float GetPitchConditionsValue(PitchConditionParam param, Enum playerClass) => library.GetValueOrDefault((playerClass, param));

    public void AddPitchConditionUpdate(PitchConditionParam param, Action<float> onUpdate) =>
        events[param] = events.GetValueOrDefault(param) + onUpdate;

    public void TriggerPitchConditionUpdate(PitchConditionParam param, Enum playerClass)
    {
        if (GetPitchConditionsValue(param, playerClass) is var value && value != 0) events.GetValueOrDefault(param)?.Invoke(value);
    }
}
