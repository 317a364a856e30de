namespace Quorvale;

/// <summary>What a bowler's variation ball gains, by how many safe balls he has bowled before it.</summary>
public sealed record VariationBall(float ExtraBouncePercentage, float SkidPercentage, float RedDotPercentage, float RedDotStartMoveDifference,
    float AirSwingPercentage, float ExtraSpeedPercentage)
{
    /// <summary>Of a ball that is none.</summary>
    public static readonly VariationBall None = new(0, 0, 0, 0, 0, 0);

    private static readonly VariationBall Plain = new(10, 0.05f, 1, 1, 10, 5);

    /// <summary>Each bowler has a name for his own.</summary>
    /// <param name="usual">What others of his kind call it.</param>
    public static string NameOf(CharacterFixedData bowler, string usual) =>
        bowler.SignatureShotOrVariationBallName is { Length: > 0 } own ? own.ToUpperInvariant() : usual;

    /// <summary>
    /// The next ball is this bowler's special one: it bounces higher, and the batter sees later where it comes. Swing,
    /// skid and speed are for the controls to add.
    /// </summary>
    public static VariationBall Prepare(PhysicsSceneManager match)
    {
        var kind = BowlingMeter.ClassOf(match.CurrentBowler.GetCharacterData);
        var gain = Of(kind, match.CurrentBowler.GetCharacterData.characterRarity, match.Innings.variationBallCounter);
        match.Trajectory.ExtraBounceValue = 1 + gain.ExtraBouncePercentage / 100;
        match.Delivery.BallMovement.WhiteDotVisibility -= gain.RedDotPercentage;
        match.Delivery.BallMovement.WhiteDotStartMove -= gain.RedDotStartMoveDifference;
        match.Delivery.VariationBallType = BowlingMeter.NumberOf(kind);
        return gain;
    }

    public static VariationBall Of(MeterClass kind, CharacterRarity rarity, int safeBalls)
    {
        var classes = DataContainer.Instance.bowlingMeterDataHolder?.ClassVariationData?.Outer;
        if (classes == null || !classes.TryGetValue(kind.Key, out var known)) return Plain;
        var suffix = rarity switch { CharacterRarity.epic => "Epic", CharacterRarity.rare => "Rare", _ => "Common" };
        float Read(string name) => known.Middle.TryGetValue(name + suffix, out var steps) && steps.Inner.Count > 0
            ? steps.Inner.OrderBy(static step => step.Key).ElementAt(Math.Clamp(safeBalls, 0, steps.Inner.Count - 1)).Value : 0;
        return new VariationBall(Read("ExtraBounce"), Read("SkidPercentage"), Read("RedDotPercentage"),
            Read("RedDotStartDifference"), Read("AirSwing"), Read("ExtraSpeed"));
    }
}
