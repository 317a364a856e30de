using System.Numerics;

namespace Quorvale;

/// <summary>Lets whoever stands between a camera and what it shows fade away, and come back.</summary>
public sealed class FreeSight(PhysicsSceneManager match)
{
    /// <summary>Metres at which a back fills the picture, and the half angle in degrees within which somebody hides what is behind him.</summary>
    private const float TooNear = 8.5f, InTheWay = 13;

    /// <summary>Metres: two who stand so close look like one.</summary>
    private const float Beside = 2;

    /// <summary>Metres: whoever comes so near to the lens covers half of a face's picture, wherever he stands in it.</summary>
    private const float AtLens = 3.4f;

    /// <summary>Of his opacity, in a frame.</summary>
    private const float Softly = 0.2f;

    /// <summary>Metres in a frame: no camera moves so fast.</summary>
    private const float Cut = 2;

    private readonly Dictionary<Character, float> faded = [];
    private Vector3 eye;
    private float step;

    /// <summary>Once a frame.</summary>
    /// <param name="subject">Whoever the picture is about; he only goes when the camera flies through him.</param>
    /// <param name="isHisFace">One looks in his face: then nobody of the other side looks over his shoulder.</param>
    public void Keep(Vector3 from, Vector3 point, Character? subject, bool isHisFace = false)
    {
        // After a cut nobody has seen him yet.
        (step, eye) = (Vector3.Distance(from, eye) > Cut ? 1 : Softly, from);
        foreach (var fielder in match.mFielderManager.mTotalFielders) Show(fielder.myCharacter, IsFree(fielder.myCharacter));
        if (match.mBatsmanManager.mStrikerBatsman is { } striker) Show(striker.myCharacter, IsFree(striker.myCharacter));
        if (match.mBatsmanManager.mNonStrikerBatsman is { } partner) Show(partner.myCharacter, IsFree(partner.myCharacter));

        bool IsBatter(Character who) => ReferenceEquals(who, match.Striker) || ReferenceEquals(who, match.mBatsmanManager.mNonStrikerBatsman?.myCharacter);

        // A batter's face needs less room: only whoever stands before him goes.
        bool LooksOverShoulder(Character who, Character subject, float away) => Vector3.Distance(who.RootPosition, subject.RootPosition) is var apart
            && (IsBatter(who) ? apart < Beside : apart < 2 * Beside && away < ((subject.RootPosition - eye) with { Y = 0 }).Length());

        bool IsFree(Character who)
        {
            var (way, wanted) = ((who.RootPosition - eye) with { Y = 0 }, (point - eye) with { Y = 0 });
            var away = way.Length();
            if (ReferenceEquals(who, subject)) return away > 2.5f;
            if (isHisFace && away < AtLens) return false;
            if (isHisFace && subject != null && IsBatter(who) != IsBatter(subject) && LooksOverShoulder(who, subject, away)) return false;
            // Whoever stands where one looks, or behind, hides nothing.
            return away > wanted.Length() - 2
                || away > TooNear && Vector3.Dot(way, wanted) < away * wanted.Length() * MathF.Cos(float.DegreesToRadians(InTheWay));
        }
    }

    /// <summary>Another camera has the picture: everybody is there at once.</summary>
    public void End()
    {
        if (faded.Count == 0) return;
        foreach (var who in faded.Keys)
            if (!who.IsDestroyed) who.SetOpacity(1);
        faded.Clear();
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
