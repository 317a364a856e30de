using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets whoever stands between a camera and what it shows fade away, and come back.</summary>
public sealed class FreeSight(PhysicsSceneManager match)
{
    /// <summary>Metres at which a back fills the picture, and the half angle in degrees within which somebody hides what is behind him.</summary>
    private const float TooNear = 8.5f, InTheWay = 13;

    /// <summary>Metres: whoever comes so near to the lens covers half of a face's picture, wherever he stands in it.</summary>
    private const float AtLens = 3.4f;

    /// <summary>Metres: whoever stands so far before somebody, and no farther than this beside him, covers him.</summary>
    private const float Behind = 0.7f, Width = 0.6f;

    /// <summary>Metres from the lens at which somebody beside him still has his head in the picture.</summary>
    private const float Whole = 4.6f;

    /// <summary>Of his opacity, in a frame.</summary>
    private const float Softly = 0.34f;

    private readonly Dictionary<Character, float> faded = [];
    private readonly List<Character> everybody = [];

    /// <summary>Whoever has spoilt a face's picture doesn't come back into it: one would see him jump in and out.</summary>
    private readonly HashSet<Character> sentOut = [];
    private readonly CutWatch cut = new();
    private Vector3 eye;
    private float step;

    /// <summary>Once a frame.</summary>
    /// <param name="subject">Whoever the picture is about; he only goes when the camera flies through him.</param>
    /// <param name="other">He belongs into the picture, too.</param>
    /// <param name="isHisFace">One looks in his face: then nobody of the other side looks over his shoulder.</param>
    public void Keep(Camera camera, Vector3 point, Character? subject, bool isHisFace = false, Character? other = null)
    {
        Look(camera);
        if (step == 1 || !isHisFace) sentOut.Clear();
        var portrait = isHisFace && subject != null ? FacePicture.Of(camera, subject.RootPosition) : default;
        foreach (var who in everybody) Show(who, IsFree(who));

        bool IsBatter(Character who) => ReferenceEquals(who, match.Striker) || ReferenceEquals(who, match.mBatsmanManager.mNonStrikerBatsman?.myCharacter);

        // Of his own side somebody may stand at his shoulder. Whoever comes later belongs to the game, unless he covers him:
        // half faded he would look like a ghost.
        bool Spoils(Character who) => IsBatter(who) != IsBatter(subject!) && (step == 1
            ? portrait.Cuts(who.RootPosition) || portrait.Mixes(who.RootPosition) || portrait.IsBefore(who.RootPosition)
            : portrait.Mixes(who.RootPosition) && portrait.IsBefore(who.RootPosition));

        bool IsFree(Character who)
        {
            var (way, wanted) = ((who.RootPosition - eye) with { Y = 0 }, (point - eye) with { Y = 0 });
            var away = way.Length();
            if (ReferenceEquals(who, subject) || ReferenceEquals(who, other)) return away > 2.5f;
            if (isHisFace && away < AtLens) return false;
            if (isHisFace && subject != null && (sentOut.Contains(who) || Spoils(who) && sentOut.Add(who))) return false;
            if (away <= wanted.Length() - 2)
                return away > TooNear && Vector3.Dot(way, wanted) < away * wanted.Length() * MathF.Cos(float.DegreesToRadians(InTheWay));
            // Whoever stands where one looks, or behind, hides nothing, unless it is his back that one sees there.
            var ahead = Vector3.Dot(way, wanted) / MathF.Max(wanted.Length(), 0.01f);
            var aside = MathF.Sqrt(MathF.Max(away * away - ahead * ahead, 0));
            return isHisFace || ahead > wanted.Length() - Behind || away > Whole && aside > Width;
        }
    }

    /// <summary>Whoever comes too near to the lens goes, and of whom only a helmet is left at the lower edge; all others belong into the picture.</summary>
    public void KeepFromLens(Camera camera)
    {
        const float near = 8, chest = 1;
        Look(camera);
        foreach (var who in everybody)
        {
            var away = ((who.RootPosition - eye) with { Y = 0 }).Length();
            Show(who, away > near || away > AtLens && camera.ToViewport(who.RootPosition + Vector3.UnitY * chest).Y > 0);
        }
    }

    /// <summary>Another camera has the picture: everybody is there at once.</summary>
    public void End()
    {
        sentOut.Clear();
        if (faded.Count == 0) return;
        foreach (var who in faded.Keys)
            if (!who.IsDestroyed) who.SetOpacity(1);
        faded.Clear();
    }

    private void Look(Camera camera)
    {
        // After a cut nobody has seen him yet.
        (step, eye) = (cut.HasCut(camera) ? 1 : Softly, camera.Position);
        everybody.Clear();
        foreach (var fielder in match.mFielderManager.mTotalFielders) everybody.Add(fielder.myCharacter);
        if (match.mBatsmanManager.mStrikerBatsman is { } striker) everybody.Add(striker.myCharacter);
        if (match.mBatsmanManager.mNonStrikerBatsman is { } partner) everybody.Add(partner.myCharacter);
    }

    private void Show(Character who, bool isFree)
    {
        var now = faded.GetValueOrDefault(who, 1);
        if (isFree && now >= 1) return;
        var next = Math.Clamp(now + (isFree ? step : -step), 0, 1);
        who.SetOpacity(next);
        if (next < 1) faded[who] = next;
        else faded.Remove(who);
    }
}
