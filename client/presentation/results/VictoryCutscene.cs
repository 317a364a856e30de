using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The whole winning side, with its trophy, before the stands: it runs a lap, takes a picture of itself, lets corks pop, or cheers the drone
/// that brings the trophy. Which of these it is nobody knows beforehand.
/// </summary>
public sealed class VictoryCutscene : Component
{
    private const float Pace = 4.4f, SecondsToFlash = 1.9f;

    private static readonly Mood Glad = new(Joy: 1, Brows: 0.6f);

    private TeamIntroCutscene side = null!;
    private SceneObject eye = null!, trophy = null!;
    private Canvas words = null!;
    private GoOnPad? pad;
    private DroneState? drone;
    private Action? then;
    private float time;

    /// <summary>Each has a film's name, and the stands a sound of their own for it.</summary>
    public enum Kind { Champagne, Run, Selfie, Vehicle }

    public PhysicsSceneManager Match { get; set; } = null!;
    public Kind What { get; set; }

    /// <summary>Any of them, but for the one that ended the last match.</summary>
    public static Kind Next(Chance chance)
    {
        const string last = "LastVictory";
        const int kinds = 4;
        var next = chance.Int(kinds);
        if (next == Preferences.GetInt(last, -1)) next = (next + 1) % kinds;
        Preferences.Set(last, next);
        return (Kind)next;
    }

    /// <param name="then">Called once, when it is over or somebody has seen enough.</param>
    public static VictoryCutscene ShowCutscene(PhysicsSceneManager match, Kind what, Action then) =>
        new SceneObject("Victory", match.Object).Add<VictoryCutscene>(made => (made.Match, made.What, made.then) = (match, what, then));

    private TeamDataHolder Winners => Match.Fixture.myteamWin ? Match.Fixture.mMyTeamData : Match.Fixture.mOpponentTeamData;

    /// <summary>Nobody looks at the joy of others for long.</summary>
    private float Seconds => Match.Fixture.myteamWin ? 3.8f : 2.6f;

    private float Reach => Match.IsOutdoor ? 1 : 0.5f;

    protected override void OnCreated()
    {
        // Whoever had come from the bench for the last film goes with it.
        Match.mTimelineManager.RemoveCutscene();
        Match.Sight.ShowOrHideCharacters(false);
        Match.uniCamGroundEvents.UniCamOnOff(false);
        Match.mCameraController.IsShown = false;
        Match.mGamePlayUIController.SetActiveUICanvas(false);
        // They look into the sun, as before the match.
        (Object.Position, Object.LocalEuler) = (new Vector3(12, 0, 0) * Reach, new Vector3(0, -90, 0));
        side = Object.Add<TeamIntroCutscene>(made => made.Team = Winners);
        eye = new SceneObject("Victory camera", Object) { Tag = "MainCamera" };
        eye.Add<Camera>(static camera => camera.FieldOfView = 40);
        trophy = new SceneObject("Trophy", Object) { LocalScale = new Vector3(0.9f) };
        trophy.Add<ModelView>(static view => view.Model = Assets.Get<Model>("trophy"));
        for (var i = 0; i < side.Legends.Count; i++) Stand(side.Legends[i], i);
        if (What == Kind.Run) side.Legends[side.Legends.Count / 2].Lift(trophy);
        if (What == Kind.Vehicle) drone = new SceneObject("Drone", Object) { LocalScale = new Vector3(2) }.Add<DroneState>();
        if (What == Kind.Champagne)
            foreach (var x in new[] { -1.15f, 1.15f })
                new SceneObject("Cork", Object) { LocalPosition = new Vector3(x, 1.5f, 0.7f), LocalEuler = new Vector3(20, 0, x * 18) }
                    .Add<Particles>(static spray => spray.Style = "Champagne");
        foreach (var x in new[] { -2.5f, 0, 2.5f }) Particles.Burst("PaperRain", Object.ToWorld(new Vector3(x, 6, 0)));
        words = new Canvas("Victory", order: 5, parent: Object);
        // In his own picture he has the trophy at his feet.
        var plate = new SideScore(words, Match.Fixture.myteamWin) { Place = What == Kind.Selfie ? Place.Top(90) : Place.Bottom(90), Scale = 1.4f };
        if (Match.Fixture.myteamWin) plate.ShowMe();
        else plate.ShowOpponent();
        plate.ComeFrom(0, What == Kind.Selfie ? 260 : -260);
        EnvironmentManager.Ground?.HallBoards?.AreNumbersQuiet = What == Kind.Selfie;
        if (What != Kind.Champagne) Match.Sounds?.PlaySFXSound(Enum.Parse<CrowdChearupSounds>($"CrowdVictoryCutscene_{What}"));
        pad = GoOnPad.OverFilm(Object, End);
        Show();
    }

    protected override void OnDestroyed() => EnvironmentManager.Ground?.HallBoards?.AreNumbersQuiet = false;

    protected override void OnUpdate()
    {
        var before = time;
        time += Time.Delta;
        Show();
        // All laugh into the lens.
        foreach (var legend in side.Legends) legend.Face.Show(Glad, eye.Position, Time.Delta);
        if (What == Kind.Selfie && before < SecondsToFlash && time >= SecondsToFlash) Flash();
        if (time >= Seconds) End();
    }

    /// <summary>The last picture stays until the ground is left.</summary>
    private void End()
    {
        var told = then;
        then = null;
        pad.OrNull()?.Object.Destroy();
        told?.Invoke();
    }

    private void Stand(Character legend, int number)
    {
        var (spot, figure) = (legend.Object, legend.Object.Get<Animator>()!);
        var aside = spot.LocalPosition.X / 1.5f;
        // So close together a bat would hide the next one's face.
        legend.LayBatAside();
        switch (What)
        {
            case Kind.Run:
                spot.LocalPosition = new Vector3(aside * 1.15f, 0, -MathF.Abs(aside) * 0.9f);
                spot.LocalEuler = Vector3.Zero;
                legend.RunOnSpot(Pace);
                figure.Seek(number * 0.37f);
                return;
            case Kind.Selfie:
                // Close together in two rows, and all look up into the lens.
                spot.LocalPosition = number % 2 == 0 ? new Vector3(aside * 0.62f, 0, 0) : new Vector3(aside * 0.72f, 0, -0.75f);
                spot.LocalEuler = new Vector3(0, -aside * 9, 0);
                break;
            default:
                spot.LocalPosition = new Vector3(aside * 1.05f, 0, -MathF.Abs(aside) * 0.35f);
                spot.LocalEuler = new Vector3(0, -aside * 10, 0);
                break;
        }
        figure.Play($"VictoryCutscene0{1 + number % 6}", 0.11f * number);
    }

    /// <summary>He holds it up by its foot.</summary>
    private void Show()
    {
        var (share, lens) = (Eases.Smooth(MathF.Min(time / Seconds, 1)), eye.Get<Camera>()!);
        switch (What)
        {
            case Kind.Run:
                // Along the stands; the camera runs before them.
                Object.Position = new Vector3(12 * Reach, 0, 0) + Object.Forward * (Pace * (MathF.Min(time, Seconds) - Seconds * 0.6f) * Reach);
                Look(new Vector3(float.Lerp(1.6f, -1.2f, share), 1.1f, float.Lerp(5.4f, 6.4f, share)), new Vector3(0, 1.25f, 0), 42);
                break;
            case Kind.Selfie:
                // In an outstretched hand.
                var tremble = new Vector3(0.06f * MathF.Sin(time * 2.1f), 0.05f * MathF.Sin(time * 2.9f), 0);
                Look(new Vector3(0.45f, 2.55f, float.Lerp(3.6f, 3.2f, share)) + tremble, new Vector3(0, 1.45f, -0.2f), 52);
                trophy.LocalPosition = new Vector3(0, 0, 0.55f);
                break;
            case Kind.Vehicle:
                // It comes down to the captain with what they have won.
                var at = Vector3.Lerp(new Vector3(-5.5f, 4.6f, 1.2f), new Vector3(0, 3.1f, 0.9f), Eases.Smooth(MathF.Min(time / 1.5f, 1)));
                drone!.Object.LocalPosition = at + new Vector3(0, 0.08f * MathF.Sin(time * 3), 0);
                trophy.LocalPosition = at - new Vector3(0, 0.95f, 0);
                Look(new Vector3(float.Lerp(-1.8f, 0.8f, share), 0.9f, float.Lerp(7.2f, 6.2f, share)), new Vector3(0, 1.75f, 0), 44);
                break;
            default:
                Look(new Vector3(float.Lerp(2.2f, -1.6f, share), float.Lerp(0.8f, 1.5f, share), 5.6f), new Vector3(0, 1.3f, 0), 44);
                trophy.LocalPosition = new Vector3(0, 0, 1.2f);
                break;
        }

        void Look(Vector3 from, Vector3 to, float view)
        {
            eye.LocalPosition = from;
            eye.LookAt(Object.ToWorld(to));
            lens.FieldOfView = view;
        }
    }

    private void Flash()
    {
        var light = new Veil(words) { Role = Role.Paper, Strength = 1, CatchesPointer = false };
        light.FadeTo(0, 0.5f).Then(light.Destroy);
    }
}
