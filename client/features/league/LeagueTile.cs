/*
 * Puts the badge of the player's league and division where the tile's picture goes; the standing
 * is part of Appearance, so a new one counts as a new look.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way to the league, under the badge that the player has in it.</summary>
public sealed class LeagueTile(SceneObject? parent, string label, Action clicked) : Tile(parent, "podium", label, clicked)
{
    private (Leagues League, Division Division) standing = (Leagues.Beginner, Division.One);

    public (Leagues League, Division Division) Standing { get => standing; set => Show(ref standing, value); }

    protected override object? Appearance => (base.Appearance, standing);

    /// <summary>
    /// Centred on x and y: a size of 100 gives a badge 112 wide.
    /// </summary>
    protected override void PaintPicture(Pen pen, float x, float y, float size, Tone? tone) =>
        LeagueLogoController.Paint(pen, SKRect.Create(x - size * 0.56f, y - size * 0.56f, size * 1.12f, size * 1.12f), standing.League, standing.Division);
}
