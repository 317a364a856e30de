using Api;

namespace Quorvale;

/// <summary>The four things in which a batter or a bowler gets better, in the order of every list.</summary>
public static class LegendSkills
{
    private static readonly string[] Batting = ["POWER", "PRECISION", "SCOPE", "TIMING"], Bowling = ["SPEED", "TURN", "PITCH MARKER", "SIGHT"];
    private static readonly string[] BattingPins = ["muscle", "target", "sight", "clock"], BowlingPins = ["speed", "spin", "map", "eye"];

    public static string[] NamesFor(bool isBatsman) => isBatsman ? Batting : Bowling;
    public static string[] PinsFor(bool isBatsman) => isBatsman ? BattingPins : BowlingPins;

    /// <summary>What he is worth at a level, from 0 to 100.</summary>
    public static int[] SkillsAt(this CharacterFixedData legend, Level? level) => level == null ? [0, 0, 0, 0]
        : legend.isbatsman ? [level.Power, level.Technique, level.BattingScope, level.Agility]
        : [level.Speed, level.Turn, level.PitchMarkerSize, level.WhiteBallVisibility];

    /// <summary>All four in one figure: who has the higher one is the better player, whatever his rarity.</summary>
    public static int SkillAt(this CharacterFixedData legend, int level) => (int)MathF.Round((float)legend.SkillsAt(legend.LevelDataAt(level)).Average());
}
