/*
 * Counts up two innings one after the other from the time given to Show, then brings in the cup
 * beside the side with more runs.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How a match is won: each side bats once, and more runs win.</summary>
public sealed class WinFilm : LittleFilm
{
    private readonly Label ours, theirs;
    private readonly Widget them;
    private readonly Icon cup;

    public WinFilm(SceneObject? parent) : base(parent, "film of the match", 5, isOnGround: true)
    {
        ours = Side(-116, "face_Revav", Role.Own, out _);
        theirs = Side(116, "rival_Trishot", Role.Opponent, out them);
        cup = Thing("trophy", 92);
    }

    protected override void Show(float at)
    {
        // Ours counts to 24 and theirs to 19, so the closing words hold; with first at 0.5, ours
        // reads 12.
        var (first, second) = (Part(at, 0.2f, 1.7f), Part(at, 2, 3.5f));
        (ours.Text, theirs.Text) = ($"{24 * first:0}", $"{19 * second:0}");
        // They light up at 1.9, just before their count starts at 2; the cup waits until 3.7,
        // after it ends at 3.5.
        them.Opacity = at < 1.9f ? 0.45f : 1;
        cup.SetActive(at > 3.7f);
        (cup.At, cup.Scale) = (new Vector2(-206, 70), 0.6f + 0.4f * Part(at, 3.7f, 4));
        Say(at < 1.9f ? "YOU BAT, THEY BOWL" : at < 3.7f ? "THEN THEY BAT" : "MORE RUNS WIN!");
    }

    /// <summary>
    /// Hands out the whole side besides its label, since dimming needs the widget that holds panel,
    /// face and number.
    /// </summary>
    private Label Side(float x, string face, Role role, out Widget side)
    {
        side = new Widget(this, face) { Place = Place.Centre(x, 26, 200, 240) };
        _ = new Panel(side, PanelKind.Float) { Place = Place.AlongBottom(84), Role = role };
        _ = new Image(side, face) { Place = Place.Bottom(80, 156, 156), Whole = true };
        return new Label(side, "", Style.Hero, Colour.White) { Place = Place.Bottom(-8), Outline = 6, TextSize = 70 };
    }
}
