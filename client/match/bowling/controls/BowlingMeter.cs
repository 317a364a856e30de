using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a field of the bowler's meter makes of the ball.</summary>
public enum TopBarSegmentTypes { eNoBall, eSafeZone, eSpecialZone, eUninitialised }

/// <summary>What gear, pitch and consumables do to a meter.</summary>
public enum BowlingMeterRunTimeUpdate { None, NoNoball, IncreaseMeter, NoVarationBall }

/// <summary>assets/data/bowling-meter.json: the fields of the bowler's meter, level by level, and what they are called.</summary>
/// <param name="Degrees">Width of a field.</param>
/// <param name="SecondsPerSegment">The needle over one field: with a full pull, and with none.</param>
/// <param name="LevelSpeedLoss">Percent by which a batter one level above the bowler speeds the needle up, and one fourteen levels above.</param>
/// <param name="LeastPull">So far the ball must be pulled to be bowled.</param>
/// <param name="WidestLean">Degrees to the side for all of the swing.</param>
/// <param name="VariableWidthCurve">How wide the band is from its left end, 0, to its right one, 1.</param>
public sealed record BowlingControlMeterDataHolder(int Segments, float Degrees, MeterLevel[] Levels, MeterClass[] Classes, Vector2 SecondsPerSegment,
    Vector2 LevelSpeedLoss, float LeastPull, float WidestLean, Vector2[] VariableWidthCurve)
{
    /// <summary>How the band looks with these widths.</summary>
    public SegmentedBowlingMeter Band => field ??= new(VariableWidthCurve);
}

public sealed record MeterLevel(int First, int Last, int Variation);

/// <param name="Gain">What the variation ball has beyond others, in a few words.</param>
public sealed record MeterClass(BowlingClass BowlingClass, BowllingStyle Style, string Pin, string Variation, string Gain, string Stock, string Other,
    string StockLefty, string OtherLefty, bool ShowsSpeed)
{
    /// <summary>The name under which the backend keeps its variation balls.</summary>
    public string Key => $"{BowlingClass.ToString()[1..]}_{Style.ToString()[1..]}";
}

/// <summary>The meter of one bowler for one ball.</summary>
public sealed class BowlingMeter
{
    private readonly bool isLefty, isLesson;

    /// <summary>The field of the variation ball, even when it has been taken away.</summary>
    public int GetVaitionballIndex { get; }

    public bool HasVariation { get; }
    public MeterClass Class { get; }
    public TopBarSegmentTypes[] allSegmentsType { get; }

    /// <summary>The playable fields.</summary>
    public int IstSegmentIndex { get; }

    public int LastSegmentIndex { get; }

    /// <param name="isLesson">The turn is then full at the outer ends, where there is no field to fear.</param>
    /// <param name="turnsBothWays">For one ball there is a variation on either side, and nothing to fear.</param>
    public BowlingMeter(CharacterFixedData bowler, int level, IReadOnlyCollection<BowlingMeterRunTimeUpdate> changes,
        bool turnsBothWays = false, bool isLesson = false)
    {
        this.isLesson = isLesson;
        var table = Tables.Get<BowlingControlMeterDataHolder>("bowling-meter");
        Class = ClassOf(bowler);
        isLefty = bowler.isLefty;
        var row = table.Levels[Math.Clamp(level, 1, table.Levels.Length) - 1];
        var wider = changes.Contains(BowlingMeterRunTimeUpdate.IncreaseMeter) ? 1 : 0;
        (IstSegmentIndex, LastSegmentIndex) = (Math.Max(0, row.First - wider), Math.Min(table.Segments - 1, row.Last + wider));
        allSegmentsType = new TopBarSegmentTypes[table.Segments];
        Array.Fill(allSegmentsType, TopBarSegmentTypes.eUninitialised);
        for (var i = IstSegmentIndex; i <= LastSegmentIndex; i++) allSegmentsType[i] = TopBarSegmentTypes.eSafeZone;
        GetVaitionballIndex = row.Variation;
        HasVariation = !changes.Contains(BowlingMeterRunTimeUpdate.NoVarationBall);
        if (!turnsBothWays && !changes.Contains(BowlingMeterRunTimeUpdate.NoNoball))
            allSegmentsType[IstSegmentIndex] = allSegmentsType[LastSegmentIndex] = TopBarSegmentTypes.eNoBall;
        if (HasVariation) allSegmentsType[GetVaitionballIndex] = TopBarSegmentTypes.eSpecialZone;
        if (HasVariation && turnsBothWays) allSegmentsType[table.Segments - 1 - GetVaitionballIndex] = TopBarSegmentTypes.eSpecialZone;
    }

    public static MeterClass ClassOf(CharacterFixedData bowler)
    {
        var classes = Tables.Get<BowlingControlMeterDataHolder>("bowling-meter").Classes;
        return Array.Find(classes, each => each.BowlingClass == bowler.mBowlingClass && each.Style == bowler.mBowlingStyle) ?? classes[0];
    }

    /// <summary>What this kind of player does best, as the meter and the readings of a shot show it.</summary>
    public static string PinOfClass(CharacterFixedData legend) => !legend.isbatsman ? ClassOf(legend).Pin : legend.mBattingClass switch
    {
        BattingClass.ePowerHitter => "muscle", BattingClass.eTimingMaster => "clock", BattingClass.ePlacementMaster => "target", _ => "",
    };

    /// <summary>Counts from 1.</summary>
    public static int NumberOf(MeterClass kind) => Array.IndexOf(Tables.Get<BowlingControlMeterDataHolder>("bowling-meter").Classes, kind) + 1;

    /// <summary>What a ball is called that turns so. Whoever turns it to leg has his own turn on the left.</summary>
    public string NameOf(float turn)
    {
        var isStock = Class.Style is BowllingStyle.eLegCutter or BowllingStyle.eLegSpiner ? turn >= 0 : turn <= 0;
        return (isStock, isLefty) switch
        {
            (true, false) => Class.Stock, (false, false) => Class.Other, (true, true) => Class.StockLefty, (false, true) => Class.OtherLefty,
        };
    }

    /// <summary>Places of the needle run from −1 at the left end of all fields to 1 at the right.</summary>
    public float Start => PlaceOf(IstSegmentIndex);

    public float End => PlaceOf(LastSegmentIndex + 1);

    public int GetcurrentRotationIndexFromNeedleMeter(float place) =>
        Math.Clamp((int)((place + 1) / 2 * allSegmentsType.Length), IstSegmentIndex, LastSegmentIndex);

    /// <summary>Turn as a share of the bowler's most: full at the inner ends of the meter, and positive on the left.</summary>
    public float TurnAt(float place)
    {
        var side = (place <= 0, isLesson) switch
        {
            (true, false) => PlaceOf(IstSegmentIndex + 1),
            (true, true) => Start,
            (false, false) => PlaceOf(LastSegmentIndex),
            _ => End,
        };
        return side == 0 ? 0 : -MathF.Sign(place) * MathF.Abs(place / side);
    }

    private float PlaceOf(int segment) => segment * 2f / allSegmentsType.Length - 1;
}
