using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// What a legend can do once in a match. It lives for one ball, from the moment in which he calls it. What it changes it answers when the match
/// asks; what one sees of it stands in its row of assets/data/abilities.json. Whatever it has put into the field goes with it.
/// </summary>
public abstract class Ability : Influence
{
    /// <summary>Smaller machines draw fewer particles. What an ability does must be seen there, too.</summary>
    private const float Plenty = 2;

    private readonly Dictionary<AbilityEffect, List<SceneObject>> shown = [];

    public AbilityEntry Entry { get; set; } = null!;

    /// <summary>Things elsewhere in the match that go with the ability.</summary>
    protected List<SceneObject> Owned { get; } = [];

    public override void On(GamePlayState state)
    {
        foreach (var effect in Entry.Effects)
        {
            if (effect.To != GamePlayState.eNone && state >= effect.To) Remove(effect);
            else if (state == effect.From && !shown.ContainsKey(effect))
                shown.Add(effect, [.. PlacesOf(effect.On).Select(on => Glow(effect.Style, on, effect.Height))]);
        }
    }

    /// <summary>Draws the same on both devices: from what both know of this match, and of this ball.</summary>
    protected Chance ChanceOfBall => field ??= Match.Exchange == null ? Match.Chance.Beside(WhatBothKnow) : new Chance(WhatBothKnow);

    private int WhatBothKnow => new[]
    {
        Match.Innings.ballCounter, Match.scoreboard.Judge.Batting.currentNoBallCounterToLoose, Match.mScoreManager.totalScore,
        (int)Match.CurrentBowler.GetMyCharacterId, (int)Match.Striker.GetMyCharacterId,
    }.Concat(UserSession.Instance.Seat.CurrentMatchId.Select(static letter => (int)letter)).Aggregate(17, static (seed, known) => seed * 31 + known);

    /// <summary>What one sees of it is over before the ball is.</summary>
    protected void EndEffects()
    {
        foreach (var things in shown.Values)
        {
            foreach (var thing in things) thing.OrNull()?.Destroy();
            things.Clear();
        }
    }

    /// <summary>Lets something be seen on the pitch until the ability, or what it owns, is gone.</summary>
    private protected void Cast<T>() where T : Spell, new()
    {
        // Bowler and batter can begin anew.
        if (!Owned.Exists(static thing => thing.Name == typeof(T).Name))
            Owned.Add(new SceneObject(typeof(T).Name, Match.Object).Add<T>(spell => spell.Match = Match).Object);
    }

    /// <summary>Two signs far out in front of the striker tell what this ball is worth.</summary>
    private protected void PutUp(string left, string right)
    {
        if (Owned.Exists(static thing => thing.Name == "Worth")) return;
        // Beside the sight screen, where neither plates nor the map of the field lie before them.
        var (aside, far) = Match.IsOutdoor ? (9.2f, Match.Fixture.GetCurrentStadiumSizeUnit * 0.7f) : (6.2f, Tables.Get<ArenaTable>("arena").Front - 1.5f);
        foreach (var (x, words) in new[] { (-aside, left), (aside, right) })
        {
            var sign = new SceneObject("Worth", Match.Object) { Position = new Vector3(x, 1.7f, far) };
            sign.Add<Board>(board => (board.Size, board.UnitsPerMetre, board.FacesCamera, board.Nearest, board.Paint) =
                (new Vector2(5.6f, 2.94f), 57, true, far * 0.45f, (pen, box) =>
            {
                pen.Plate(box, 26, pen.Theme[Role.Ink].Base);
                pen.Plate(SKRect.Inflate(box, -9, -9), 20, pen.Theme[Role.Sun].Light);
                pen.Text(words, box.MidX, box.MidY, Style.Title, pen.Theme[Role.Ink].Base, Align.Centre, size: 104);
            }));
            Owned.Add(sign);
        }
    }

    protected void RemoveOwned()
    {
        foreach (var thing in Owned) thing.OrNull()?.Destroy();
        Owned.Clear();
    }

    protected override void OnDestroyed()
    {
        EndEffects();
        RemoveOwned();
    }

    private void Remove(AbilityEffect effect)
    {
        if (!shown.Remove(effect, out var things)) return;
        foreach (var thing in things) thing.OrNull()?.Destroy();
    }

    /// <summary>Something that burns, freezes or sparkles and goes along with somebody.</summary>
    protected static SceneObject Glow(string style, SceneObject on, float height)
    {
        var glow = new SceneObject(style, on) { LocalPosition = new Vector3(0, height, 0) };
        glow.Add<Particles>(particles => (particles.Style, particles.Amount) = (style, Plenty));
        return glow;
    }

    private IEnumerable<SceneObject> PlacesOf(AbilityPlace place) => place switch
    {
        AbilityPlace.Ball => [Match.actualBall],
        AbilityPlace.Striker => [Match.Striker.Object],
        AbilityPlace.Hand => [Match.Striker.Hand(right: true)],
        AbilityPlace.Bat => [Match.Striker.Hand(right: !Match.StrikerIsLefty)],
        AbilityPlace.Bowler => [Match.CurrentBowler.Object],
        AbilityPlace.Field => Match.mFielderManager.Others.Select(static fielder => fielder.Object),
        _ => Match.mFielderManager.mTotalFielders.Select(static fielder => fielder.Object),
    };
}

/// <summary>assets/data/abilities.json: a row for each ability.</summary>
/// <param name="Side">Who can call it.</param>
/// <param name="Suits">When a good player calls it.</param>
/// <param name="Answer">What the other side can do about it.</param>
public sealed record AbilityEntry(AbilitySide Side, AbilityMoment Suits = AbilityMoment.Any, string Answer = "", AbilityEffect[]? Effects = null)
{
    public AbilityEffect[] Effects { get; } = Effects ?? [];

    public static IReadOnlyDictionary<AbilityType, AbilityEntry> All => Tables.Get<Dictionary<AbilityType, AbilityEntry>>("abilities");
}

public enum AbilitySide { Batting, Bowling }

/// <summary>Where an effect is seen: on the ball, on somebody, on all fielders but bowler and keeper, or on the whole side.</summary>
public enum AbilityPlace { Ball, Striker, Hand, Bat, Bowler, Field, Side }

/// <summary>Something that one sees of an ability.</summary>
/// <param name="Style">Of its particles.</param>
/// <param name="From">The state of the ball with which it begins.</param>
/// <param name="To">The one with which it ends; nothing keeps it until the ball is over.</param>
/// <param name="Height">Metres above the place.</param>
public sealed record AbilityEffect(string Style, AbilityPlace On, GamePlayState From = GamePlayState.eBowlingControlSelection,
    GamePlayState To = GamePlayState.eNone, float Height = 0);
