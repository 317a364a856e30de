using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Keeps the picture of a film free for the one whom it is about: whoever stands in the way is gone until he doesn't any more. It looks when the
/// film has moved the camera: one frame later, whoever a cut goes to would still be missing.
/// </summary>
internal sealed class FreePicture : Component
{
    /// <summary>Whoever stands nearer to the camera than this, in metres, would fill the picture with his back.</summary>
    private const float TooNear = 2.2f;

    /// <summary>Degrees beside the one who is looked at within which nobody may stand before him.</summary>
    private const float InTheWay = 13;

    private readonly List<Character> objectsToHide = [];
    private readonly HashSet<Character> cutByEdge = [];
    private readonly CutWatch cut = new();

    public TimelineManager Films { get; set; } = null!;
    public PhysicsSceneManager Match { get; set; } = null!;

    private SceneObject? Subject => Films.Subject;

    public void ShowAll()
    {
        foreach (var who in objectsToHide) who.OrNull()?.SetActiveCharGeo(true);
        objectsToHide.Clear();
    }

    protected override void OnLateUpdate()
    {
        if (!Films.HasPicture) return;
        if (cut.HasCut(Match.mCameraController.GetCamera)) cutByEdge.Clear();
        foreach (var fielder in Match.mFielderManager.mTotalFielders) KeepOutOfPicture(fielder.myCharacter);
        if (Match.mBatsmanManager.mStrikerBatsman is { } striker) KeepOutOfPicture(striker.myCharacter);
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } partner) KeepOutOfPicture(partner.myCharacter);
    }

    /// <summary>Whoever fills the picture with his back is left out, and so is everybody who stands before the one whom it is about.</summary>
    private void KeepOutOfPicture(Character who)
    {
        var eye = Match.mCameraController.CameraObject.Position with { Y = 0 };
        var way = who.RootPosition with { Y = 0 } - eye;
        var isInTheWay = way.Length() < TooNear || StandsBesideRival(who, way.Length(), eye)
            || !Films.Directs(who) && !ReferenceEquals(Subject, who.Object) && (StandsBefore(way, eye) || IsCutByEdge(who));
        if (isInTheWay == objectsToHide.Contains(who)) return;
        who.SetActiveCharGeo(!isInTheWay);
        if (isInTheWay) objectsToHide.Add(who);
        else objectsToHide.Remove(who);
    }

    /// <summary>A hero has his picture for himself: whoever has just lost or won against him belongs somewhere else, not to his shoulder.</summary>
    private bool StandsBesideRival(Character who, float away, Vector3 eye)
    {
        const float beside = 3, behind = 11, degrees = 16;
        if (Subject is not { } subject || !Films.IsSomebody(subject) || ReferenceEquals(subject, who.Object) || IsBatter(who.Object) == IsBatter(subject)) return false;
        var (wanted, way) = (subject.Position with { Y = 0 } - eye, who.RootPosition with { Y = 0 } - eye);
        var apart = Vector3.Distance(subject.Position, who.RootPosition);
        return apart < beside || away < 1.5f * wanted.Length() || apart < behind && IsWithin(way, wanted, degrees);
    }

    /// <summary>Whoever has no part in it and stands half in the picture, until the next cut.</summary>
    private bool IsCutByEdge(Character who)
    {
        if (Subject is not { } subject) return false;
        if (!cutByEdge.Contains(who) && !FacePicture.Of(Match.mCameraController.GetCamera, subject.Position).Cuts(who.RootPosition)) return false;
        cutByEdge.Add(who);
        return true;
    }

    private bool IsBatter(SceneObject who) => ReferenceEquals(who, Match.Striker.Object)
        || ReferenceEquals(who, Match.mBatsmanManager.mNonStrikerBatsman?.myCharacter.Object);

    private bool StandsBefore(Vector3 way, Vector3 eye)
    {
        if (Subject is not { } subject) return false;
        var wanted = subject.Position with { Y = 0 } - eye;
        return way.Length() < wanted.Length() && IsWithin(way, wanted, InTheWay);
    }

    private static bool IsWithin(Vector3 way, Vector3 wanted, float degrees) =>
        Vector3.Dot(Vector3.Normalize(way), Vector3.Normalize(wanted)) > MathF.Cos(float.DegreesToRadians(degrees));
}
