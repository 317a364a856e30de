using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball from afar. It may roll for a moment; then one is on the grass with it, and sees who comes.</summary>
internal abstract class LooseBallView(UniCamController director) : View(director)
{
    private const float SecondsFromAfar = 0.6f;

    private float rolled;

    protected void ComeNearRollingBall()
    {
        rolled = BallAt.Y < 1.2f ? rolled + Time.Delta : 0;
        if (rolled >= SecondsFromAfar && Onlooker.MayCut) Director.Show(ChaseView.Of(Director));
    }
}
