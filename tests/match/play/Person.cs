using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Somebody at the mouse and the keys, who plays whatever way is chosen. He sees, needs a moment to grasp it, and his hand is as steady in one way as
/// in another: so one way can be held against another.
/// </summary>
public sealed partial class Person : GameSystem
{
    /// <summary>Seconds from what he sees to what his hand does.</summary>
    private const double Reaction = 0.25;

    private const int Finger = 5;

    private Chance chance = new(17);
    private PhysicsSceneManager? match;
    private Vector2 at;
    private bool isDown;
    private readonly Dictionary<Key, double> taps = [];

    public int Seed { set => chance = new Chance(value + 17); }
    public Skill Skill { get; set; } = Skill.Of("fair");

    public PhysicsSceneManager Match
    {
        get => match!;
        set
        {
            match = value;
            match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) BeginBall(); };
        }
    }

    /// <summary>Somebody else plays on.</summary>
    public void Rest()
    {
        if (match != null) BeginBall();
        match = null;
    }

    public override void Poll()
    {
        if (match?.mBatsmanManager.mStrikerBatsman == null) return;
        foreach (var (key, until) in taps)
            if (Time.Now >= until && taps.Remove(key)) Keys.Remove(key);
        if (match.IsBatting) Bat();
        else Bowl();
    }

    private void BeginBall()
    {
        if (isDown) Touch(at, TouchPhase.Ended);
        Keys.Clear();
        taps.Clear();
        BeginBatting();
        BeginBowling();
    }

    private static HashSet<Key> Keys => Game.Current.Host.KeysHeld;

    private void Tap(Key key)
    {
        if (Keys.Add(key)) Game.Current.Host.KeysPressed.Add(key);
        taps[key] = Time.Now + 0.08;
    }

    /// <summary>Holds one of two keys, or none.</summary>
    private static void Lean(Key less, Key more, float way)
    {
        foreach (var (key, isHeld) in new[] { (less, way < 0), (more, way > 0) })
            if (!isHeld) Keys.Remove(key);
            else if (Keys.Add(key)) Game.Current.Host.KeysPressed.Add(key);
    }

    private void Touch(Vector2 to, TouchPhase phase)
    {
        (at, isDown) = (to, phase != TouchPhase.Ended);
        var window = Game.Service<Canvases>().ToWindow(to);
        if (Game.Current.Host is HeadlessHost unseen) unseen.Point(window, phase);
        else
        {
            // The mouse of a real window is not his.
            Game.Current.Host.Touches.RemoveAll(static touch => touch.Id == Finger);
            Game.Current.Host.Touches.Add(new Touch(Finger, window, phase));
        }
    }

    private static T? Shown<T>(string name) where T : Widget =>
        Game.All<T>().LastOrDefault(each => each.Name == name && each is { IsActive: true });

    /// <summary>One in three is more than 1 away from 0.</summary>
    private float Normal() => chance.Float(-1, 1) + chance.Float(-1, 1) + chance.Float(-1, 1);
}
