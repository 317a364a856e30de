using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The fielding side must stand as the power play wants it. Its circle lights up before the first ball.</summary>
public sealed class ConsumableBatting_PowerPlay : ConsumableEffect
{
    /// <summary>Its first second belongs to the ball that tells who bats.</summary>
    private const float ShownFor = 4;

    private bool mAlreadyTriggered;

    public override FieldChoice ForField(FieldChoice own) =>
        new(Match.IsOutdoor ? FieldChoice.Known.OutdoorPowerPlay : FieldChoice.Known.IndoorPowerPlay, OwnField: false);

    public override void On(GamePlayState state)
    {
        if (mAlreadyTriggered || state != GamePlayState.eBallLoopInitiate) return;
        mAlreadyTriggered = true;
        var ring = new SceneObject("Power play", Object);
        ring.Add<PowerPlayRing>(made => made.Match = Match);
        this.After(ShownFor, ring.Destroy);
    }

    /// <summary>Light that stands on the grass: from the bat a line on the ground would hardly be seen.</summary>
    private sealed class PowerPlayRing : Spell
    {
        private const int Sections = 72;
        private const float Band = 0.6f, Halo = 2.4f, FromWall = 0.3f;

        private Vector3[]? corners;

        protected override void Draw(FlatBatch batch)
        {
            corners ??= [.. Enumerable.Range(0, Sections + 1).Select(At)];
            var (light, gold) = (Theme.Current[Role.Sun].Light, Theme.Current[Role.Sun].Base);
            var beat = 0.4f + 0.1f * MathF.Sin((float)Time.Now * 7);
            var (band, halo) = (Band * Grown * Vector3.UnitY, Halo * Grown * Vector3.UnitY);
            for (var i = 0; i < Sections; i++)
            {
                var (from, to) = (corners[i], corners[i + 1]);
                if (IsBeforeEye(batch, from)) continue;
                batch.Ribbon(from, to, to + band, from + band, gold, light, 1, 1);
                batch.Ribbon(from + band, to + band, to + halo, from + halo, light, light, beat, 0, glow: 0.5f);
            }
        }

        /// <summary>A hall is narrower than the circle: there it runs along the walls.</summary>
        private Vector3 At(int section)
        {
            var (sin, cos) = MathF.SinCos(section * MathF.Tau / Sections);
            var at = Tables.Get<ConsumableTable>("consumables").PowerPlayRadius * new Vector3(sin, 0, cos);
            if (Match.IsOutdoor) return at * (Match.Fixture.GetCurrentStadiumSizeUnit / 60);
            var hall = Tables.Get<ArenaTable>("arena");
            return Vector3.Clamp(at, new(FromWall - hall.HalfWidth, 0, hall.Back + FromWall), new(hall.HalfWidth - FromWall, 0, hall.Front - FromWall));
        }
    }
}
