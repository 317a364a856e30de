using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever sits before the screen: what he sees now, and how long he needs to understand it.</summary>
internal sealed class Onlooker(UniCamController director) : Crew(director)
{
    /// <summary>Seconds: so long a picture may show only dots and backs, and so long it stays at least.</summary>
    public const float Patience = 0.28f, ShortestCut = 0.7f;

    /// <summary>Seconds: what is seen for less nobody understands.</summary>
    public const float ShortestView = 0.5f;

    /// <summary>Of the picture's height for each of his metres: whoever is smaller is a dot.</summary>
    public const float Dot = 0.17f;

    /// <summary>Seconds: a ball before the sky is a fine thing to look at, but not for longer.</summary>
    private const float LongestFlight = 0.55f;

    private readonly CutWatch cut = new();

    /// <summary>The camera that has the picture.</summary>
    public Camera Lens => UniCam.cam.IsEnabled ? UniCam.cam : Match.mCameraController.GetCamera;

    public float SinceCut { get; private set; }

    public bool MayCut => SinceCut >= ShortestCut;

    /// <summary>Where there are no people with faces in the stands, one doesn't go so near that one sees it.</summary>
    public static bool IsCrowdPainted => Renderer.Instance.Quality == Quality.Low;

    /// <summary>Once a frame.</summary>
    public void NoticeCuts() => SinceCut = cut.HasCut(Lens) ? 0 : SinceCut + Time.RealDelta;

    /// <summary>A new picture has come, and is judged before anybody has seen it.</summary>
    public void BeginAnew() => SinceCut = 0;

    /// <summary>Neither dots nor backs: something happens, and one sees who does it.</summary>
    public bool IsTold
    {
        get
        {
            if (Catch.IsToSee || IsBallClose && (Rope.IsNextOnGrass || Rope.IsNext && SinceCut < LongestFlight)) return true;
            foreach (var fielder in Match.mFielderManager.mTotalFielders)
                if (Tells(fielder.myCharacter)) return true;
            return Tells(Striker) || Partner is { } partner && Tells(partner);
        }
    }

    /// <summary>More than a speck.</summary>
    public bool IsBallClose
    {
        get
        {
            const float half = 3;
            return Sees(BallAt) && Vector3.Distance(BallAt, Lens.Position) * Lens.Rise < half;
        }
    }

    /// <summary>One sees what he does, and his face.</summary>
    public bool Tells(Character who) => who.IsShown && SizeOf(who) > Dot && !SeesBackOf(who);

    public bool SeesBackOf(Character who)
    {
        const float back = 100;
        return MathF.Abs(Angles.Between(who.Facing, Angles.YawOf(Lens.Position - who.RootPosition))) > back;
    }

    public float SizeOf(Character who) => Sees(who.RootPosition + Vector3.UnitY)
        ? 1 / (Vector3.Distance(who.RootPosition, Lens.Position) * MathF.Tan(float.DegreesToRadians(Lens.FieldOfView / 2))) : 0;

    public bool Sees(Vector3 point)
    {
        var at = Lens.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(Lens.FieldOfView / 2));
        return at.Z > 1 && MathF.Abs(at.Y) < half && MathF.Abs(at.X) < half * 1.6f;
    }
}
