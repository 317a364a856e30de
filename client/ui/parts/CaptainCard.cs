/*
 * Paints a captain's card from values stored by the main Show, which derives the rank from the
 * trophies and repaints; the other two entry points only gather its arguments, from the session or
 * from an Api.User.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A captain before the match: badge, name, trophies with their rank, and the academy's level.</summary>
public sealed class CaptainCard(SceneObject? parent, bool isOwn) : PaintedWidget(parent, isOwn ? "my card" : "opponent's card")
{
    private string team = "", badge = "", rank = "";
    private int trophies, academy = 1;

    public void Show(string name, string badgePicture, int trophyCount, int academyLevel)
    {
        (team, badge, trophies, academy) = (name.ToUpperInvariant(), badgePicture, trophyCount, academyLevel);
        rank = DataContainer.Instance.trophyHolder.GetCurrentTrophyBadge(trophyCount);
        Repaint();
    }

    public void ShowMe()
    {
        // The session is read once, so a later change of name, badge or trophies needs another
        // call.
        var me = UserSession.Instance;
        Show(me.Username, DataContainer.Instance.globalInventoryHolder.BadgeOf(me.userBadgeId), me.Trophy, me.AcademyLevel);
    }

    /// <summary>
    /// An academy level below 1 in the cloud data is shown as 1, which is also the card's initial
    /// value.
    /// </summary>
    public void Show(Api.User captain) => Show(captain.Username,
        DataContainer.Instance.globalInventoryHolder.BadgeOf(captain.ProfileImage, !isOwn),
        captain.CloudData.Trophy, Math.Max(1, captain.CloudData.AcademyLevel));

    public override string Caption => team;
    protected override float Margin => 30;
    protected override object? Appearance => (team, badge, rank, trophies, academy, isOwn);
    protected override Vector2 Measure(float width) => new(600, 138);

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Cloth(box, isOwn);
        if (badge.Length > 0) pen.Figure(badge, face.Left + 66, face.MidY + 70, 152);
        else pen.Pin(isOwn ? "crest" : "crest2", face.Left + 66, face.MidY, 140);
        // The name starts at 152 and may be Width - 176 wide, which leaves 24 free at the right.
        pen.Text(team, face.Left + 152, face.Top + 40, Style.Heading, SKColors.White, max: face.Width - 176);
        var quiet = isOwn ? pen.Theme.Quiet.OnOwn : pen.Theme.Quiet.OnOpponent;
        pen.Figure(rank, face.Left + 176, face.Bottom - 10, 58);
        // The returned width pushes the academy part along: for 100 its pin sits at Left + 362 and
        // the level at Left + 398. The doubled braces put a literal {cup} into the text.
        var wide = pen.Text($"{Numbers.Grouped(trophies)} {{cup}}", face.Left + 214, face.Bottom - 38, Style.Label, SKColors.White);
        pen.Pin("academy", face.Left + 262 + wide, face.Bottom - 40, 58);
        pen.Text($"LEVEL {academy}", face.Left + 298 + wide, face.Bottom - 38, Style.Tag, quiet);
    }
}
