using Api;

namespace Quorvale;

/// <summary>Values with which the backend tunes the match, above all for the first matches of a player.</summary>
public sealed class BalancingValueHolder
{
    private readonly float[][] fast = new float[6][], spin = new float[6][];

    /// <summary>From these levels on, a bowler's variation balls and a batter's signature shots get their next step.</summary>
    public int Character_VariationBall_Level_Variation_3 { get; private set; } = 2;
    public int Character_VariationBall_Level_Variation_6 { get; private set; } = 5;
    public int Character_SignatureShot_Level_Variation_3 { get; private set; } = 2;
    public int Character_SignatureShot_Level_Variation_6 { get; private set; } = 5;
    public float Red_Dot_Movement_Speed_Min { get; private set; } = 0.04f;
    public float Red_Dot_Movement_Speed_Max { get; private set; } = 0.06f;
    public int Character_Max_Level_Variation_15 => 15;

    /// <summary>How far a legend's shot or ball has come at a level: 0 to 2, and 3 at the very top.</summary>
    public int StepOf(bool isBatsman, int level)
    {
        var (first, second) = isBatsman ? (Character_SignatureShot_Level_Variation_3, Character_SignatureShot_Level_Variation_6)
            : (Character_VariationBall_Level_Variation_3, Character_VariationBall_Level_Variation_6);
        return level >= Character_Max_Level_Variation_15 ? 3 : level >= second ? 2 : level >= first ? 1 : 0;
    }

    /// <summary>The level at which a legend's shot or ball gets better for the first time.</summary>
    public int FirstStepAt(bool isBatsman) => isBatsman ? Character_SignatureShot_Level_Variation_3 : Character_VariationBall_Level_Variation_3;

    /// <summary>The level at which a legend's shot or ball has all that one sees of it.</summary>
    public int LastStepAt(bool isBatsman) => isBatsman ? Character_SignatureShot_Level_Variation_6 : Character_VariationBall_Level_Variation_6;

    /// <summary>The four timing values of the tutorial (0) or of one of the first five matches; nothing where the backend gives none.</summary>
    public float[]? TimingValue(int match, bool isSpin) => match is < 0 or > 5 ? null : (isSpin ? spin : fast)[match] is { Length: 4 } values ? values : null;

    public void UpdateBalancingValueHolderConfigFromApi(GetGlobalMetaReply reply)
    {
        if (reply.GlobalMeta is not { } meta) return;
        Character_VariationBall_Level_Variation_3 = Whole("Character_Unlock_Level_Variation_3", Character_VariationBall_Level_Variation_3);
        Character_VariationBall_Level_Variation_6 = Whole("Character_Unlock_Level_Variation_5", Character_VariationBall_Level_Variation_6);
        Character_SignatureShot_Level_Variation_3 = Whole("Character_Unlock_Level_Signature_3", Character_SignatureShot_Level_Variation_3);
        Character_SignatureShot_Level_Variation_6 = Whole("Character_Unlock_Level_Signature_5", Character_SignatureShot_Level_Variation_6);
        Red_Dot_Movement_Speed_Min = (float)Number("Red_Dot_Movement_Speed_Min", Red_Dot_Movement_Speed_Min);
        Red_Dot_Movement_Speed_Max = (float)Number("Red_Dot_Movement_Speed_Max", Red_Dot_Movement_Speed_Max);
        (fast[0], spin[0]) = ([.. meta.FastTutorialTiming.Take(4)], [.. meta.SpinTutorialTiming.Take(4)]);
        (fast[1], spin[1]) = ([.. meta.FastMatch1Timing.Take(4)], [.. meta.SpinMatch1Timing.Take(4)]);
        (fast[2], spin[2]) = ([.. meta.FastMatch2Timing.Take(4)], [.. meta.SpinMatch2Timing.Take(4)]);
        (fast[3], spin[3]) = ([.. meta.FastMatch3Timing.Take(4)], [.. meta.SpinMatch3Timing.Take(4)]);
        (fast[4], spin[4]) = ([.. meta.FastMatch4Timing.Take(4)], [.. meta.SpinMatch4Timing.Take(4)]);
        (fast[5], spin[5]) = ([.. meta.FastMatch5Timing.Take(4)], [.. meta.SpinMatch5Timing.Take(4)]);

        double Number(string key, double otherwise) => meta.CustomData.TryGetValue(key, out var value) ? value : otherwise;
        int Whole(string key, int otherwise) => (int)Number(key, otherwise);
    }
}
