using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A way to look at the game. What it has to remember lives as long as one looks so.</summary>
internal abstract class View(UniCamController director) : Crew(director)
{
    /// <summary>In a word, for those who judge it.</summary>
    public string Name => GetType().Name[..^nameof(View).Length];

    /// <summary>Takes the picture.</summary>
    public virtual void Begin() { }

    /// <summary>Goes along with the game, once a frame.</summary>
    public virtual void GoOn() { }

    /// <summary>Whoever the picture is about. Nobody belongs before him.</summary>
    public virtual Character? Hero => Chaser?.myCharacter;

    /// <summary>Whoever may run into the lens.</summary>
    protected virtual Character? Comes => null;

    /// <summary>Between the wickets some are as fast as lightning, and one looks closely at who is home.</summary>
    protected virtual bool IsRunner(Character who) => who.CurrentState == nameof(AnimIdForBatsman.RunningBwWickets);

    public virtual void KeepFree(FreeSight sight) => sight.Keep(UniCam.cam, UniCam.target?.Position ?? BallAt, Hero);

    /// <summary>Whoever runs past so close that his head is out of the picture fills it with his shirt: one steps back before him.</summary>
    public void StepBack()
    {
        const float nearest = 3.6f, ofRunner = 5.4f, share = 0.5f;
        if (!UniCam.cam.IsEnabled || Comes is not { } who) return;
        var way = (UniCam.Position - who.RootPosition) with { Y = 0 };
        var (away, room) = (way.Length(), IsRunner(who) ? ofRunner : nearest);
        if (away < 0.1f || away >= room) return;
        UniCam.Object.Position = Vector3.Lerp(UniCam.Position, Standpoints.OnField(UniCam.Position + way / away * (room - away)), share);
    }

    /// <summary>The camera stands, and looks at the pivot.</summary>
    protected void StandAt(Vector3 eye, Vector3 at, float height)
    {
        Director.UniCamOnOff(true);
        Pivot.SetParent(Director.Object);
        Pivot.Position = at;
        UniCam.PlaceAt(eye, Vector3.Zero);
        UniCam.Frame(UniCamPropertyType.OnlyLookAt, Pivot, Vector3.Zero, 0, 0, height);
    }

    protected void Widen(float wanted, float share) => UniCam.cam.FieldOfView += share * (wanted - UniCam.cam.FieldOfView);
}

/// <summary>The camera goes on as it has been told, or a preset one has the picture.</summary>
internal sealed class PlainView(UniCamController director) : View(director);
