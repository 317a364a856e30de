using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The fielding side must stand as the power play wants it. Its circle lights up before the first ball.</summary>
public sealed class ConsumableBatting_PowerPlay : ConsumableEffect
{
    private const float ShownFor = 3;

    private bool mAlreadyTriggered;

    public override FieldChoice ForField(FieldChoice own) =>
        new(Match.IsOutdoor ? FieldChoice.Known.OutdoorPowerPlay : FieldChoice.Known.IndoorPowerPlay, OwnField: false);

    public override void On(GamePlayState state)
    {
        if (mAlreadyTriggered || state != GamePlayState.eBallLoopInitiate) return;
        mAlreadyTriggered = true;
        var ring = new SceneObject("Power play", Object);
        ring.Add<PowerPlayRing>();
        this.After(ShownFor, ring.Destroy);
    }

    private sealed class PowerPlayRing : FlatView
    {
        protected override void Draw(FlatBatch batch)
        {
            var radius = Tables.Get<ConsumableTable>("consumables").PowerPlayRadius;
            var beat = 0.65f + 0.35f * MathF.Sin((float)Time.Now * 7);
            batch.Ring(new Vector3(0, 0.05f, 0), radius - 0.5f, radius, Theme.Current[Role.Sun].Light, beat, glow: 0.6f);
            batch.Ring(new Vector3(0, 0.04f, 0), radius - 3, radius - 0.5f, Theme.Current[Role.Sun].Light, 0.25f * beat);
        }
    }
}
