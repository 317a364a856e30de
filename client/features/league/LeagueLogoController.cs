using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The badge of a league, with a star for each division up to the player's.</summary>
public sealed class LeagueLogoController : PaintedWidget
{
    private Leagues league = Leagues.Beginner;
    private Division division;

    public LeagueLogoController(SceneObject? parent, float size) : base(parent, "league") => OwnSize = new Vector2(size);

    protected override float Margin => 30;
    protected override object? Appearance => (league, division);

    /// <param name="leagueDivision">None: a badge without stars.</param>
    public void SetLeagueLogo(Leagues leagueLogo, Division leagueDivision = Division.None)
    {
        Show(ref division, leagueDivision);
        Show(ref league, leagueLogo);
    }

    protected override void Paint(Pen pen, SKRect box) => Paint(pen, box, league, division);

    public static void Paint(Pen pen, SKRect box, Leagues league, Division division)
    {
        if (league == Leagues.None) return;
        var size = box.Width;
        Drawings.Shield(pen, box.MidX, box.MidY, size * 0.94f, pen.Theme[LeagueNames.GetLeaguePanelColor(league)], pen.Theme[Role.Sun]);
        pen.Pin(LeagueNames.Pin(league), box.MidX, box.MidY - size * 0.08f, size * 0.46f);
        // The first league's badge has room for three.
        var stars = division > (league == Leagues.Beginner ? Division.Three : Division.Five) ? 0 : (int)division;
        for (var i = 0; i < stars; i++)
        {
            // They follow the lower edge of the shield.
            var off = i - (stars - 1) / 2f;
            pen.Pin("star", box.MidX + off * size * 0.17f, box.Bottom - size * (0.15f + 0.035f * off * off), size * 0.2f);
        }
    }
}
