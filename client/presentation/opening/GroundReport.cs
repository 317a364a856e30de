using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What a captain wants to know of a ground before the toss: its pitch, the wind, and how far it is to the rope. Under a roof he reads what
/// brings runs there and what costs a wicket; how the day is outside stands in small letters.
/// </summary>
public sealed class GroundReport : Panel
{
    private const float Wide = 330;

    /// <summary>For each ground of the first tours: the day, and between which speeds the wind blows, in km/h.</summary>
    private static readonly (string Day, int Least, int Most)[,] Days =
    {
        { ("OVERCAST", 2, 13), ("OVERCAST", 3, 21) }, { ("PLEASANT", 2, 13), ("PLEASANT", 5, 16) },
        { ("PLEASANT", 2, 13), ("SUNNY", 5, 16) }, { ("SUNNY", 2, 13), ("SUNNY", 5, 16) },
    };

    /// <param name="metres">To the rope; none where there are walls.</param>
    public GroundReport(SceneObject? parent, PitchType pitch, int tour, int ground, float? metres) : base(parent)
    {
        OwnSize = new Vector2(1086, metres is null ? 212 : 168);
        var row = new Row(this) { Place = Place.Top(25), Gap = 20 };
        var (day, least, most) = tour >= 0 && tour < Days.GetLength(0) && ground is 0 or 1 ? Days[tour, ground] : ("PLEASANT", 5, 16);
        Tell("stumps", PitchConditionsManager.GetPitchName(pitch).Replace(' ', '\n'));
        // Two who meet feel the same wind.
        var match = UserSession.Instance.Seat.CurrentMatchId;
        var wind = match == "" ? Game.Current.Chance.Int(least, most + 1) : least + match.Sum(static letter => letter) % (most - least + 1);
        if (metres is { } far)
        {
            Tell("wind", $"{wind} KM/H\nWIND");
            Tell("distance", FormattableString.Invariant($"{far:0} M\nTO THE ROPE"));
        }
        else
        {
            Tell("target", "HIT THE WALLS\nFOR RUNS");
            Tell("gloves", "CAUGHT OFF\nA WALL: OUT");
            var pin = day switch { "SUNNY" => "sunny", "OVERCAST" => "overcast", _ => "leaf" };
            _ = new Label(this, $"{{{pin}}} {day} OUTSIDE, {wind} KM/H WIND", Style.Tag, Colour.Quiet) { Place = Place.Bottom(22) };
        }

        void Tell(string pin, string words) => _ = new GainTile(row, pin, words) { Size = new(Wide, 118) };
    }
}
