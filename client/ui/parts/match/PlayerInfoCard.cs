using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Who stands in the middle for a side: his face, his level, whether he is the stronger of the two, and how far his ability is charged.</summary>
public sealed class PlayerInfoCard : PaintedWidget
{
    private const float Wide = 108, Rim = 9;

    private readonly bool isOwn;
    private readonly Signs signs;
    private string face = "";
    private bool isAtWork;

    /// <param name="isOwn">In the colours of the player's side.</param>
    /// <param name="fromLeft">Its panel comes from the left: what belongs to the face stands on the other side.</param>
    public PlayerInfoCard(SceneObject? parent, bool isOwn, bool fromLeft) : base(parent, "player badge")
    {
        this.isOwn = isOwn;
        signs = new Signs(this, fromLeft) { Place = Place.Fill() };
        Add<Explains>(about => about.Words = () => Words);
    }

    /// <summary>What his signs mean, for whoever rests the mouse on them.</summary>
    public string Words { get; set; } = "";

    /// <summary>How far it is charged, from 0 to 1.</summary>
    public float Charge { get; set; }

    /// <param name="isAhead">Levels more than the player whom he meets.</param>
    public void UpdateStat(CharacterId who, int levelNow, int isAhead)
    {
        Show(ref face, Portrait.Of(who, isOwn));
        (signs.Level, signs.Lead) = (levelNow, Math.Sign(isAhead));
    }

    /// <summary>The pin of what he does best.</summary>
    public string Kind { set => signs.Kind = value; }

    /// <summary>The pitch of this match suits him.</summary>
    public bool IsHelpedByPitch { set => signs.IsHelped = value; }

    /// <summary>The pin of his ability; empty when he has none to use.</summary>
    public string Ability { get => signs.Ability; set => signs.Ability = value; }

    /// <summary>He uses it in this ball.</summary>
    public bool IsAtWork { get => isAtWork; set => Show(ref isAtWork, value); }

    public override string Caption => signs.Caption;
    protected override object? Appearance => (face, isAtWork, isOwn);
    protected override Vector2 Measure(float width) => new(Wide, Wide);

    protected override void Paint(Pen pen, SKRect box)
    {
        using (var paint = Pen.Fill(pen.Ink)) pen.Canvas.DrawCircle(box.MidX, box.MidY, Wide / 2, paint);
        using (var paint = Pen.Line(isAtWork ? pen.Theme[Role.Sun].Light : pen.Theme[Role.Ink].Light, Rim))
            pen.Canvas.DrawCircle(box.MidX, box.MidY, Wide / 2 - Rim / 2 - 1, paint);
        if (face.Length == 0) return;
        var inner = Pen.Grow(box, -Rim - 2);
        pen.Canvas.Save();
        using (var round = Pen.Shape(shape => shape.AddOval(inner))) pen.Canvas.ClipPath(round, SKClipOperation.Intersect, true);
        using (var cloth = Pen.Fill(pen.Theme[isOwn ? Role.Own : Role.Opponent].Base)) pen.Canvas.DrawRect(inner, cloth);
        pen.Cover(face, inner, 0.5f, 0.3f);
        pen.Canvas.Restore();
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (Charge <= 0 || Ability.Length == 0) return;
        var beat = Charge >= 1 ? 2 + 2 * MathF.Sin((float)Time.RealNow * 6) : 0;
        brush.Arc(Width / 2, Height / 2, Width / 2 - 1, Rim + beat, -90, 360 * MathF.Min(Charge, 1), Theme.Current[Role.Sun].Base);
    }

    /// <summary>What is to be read of him lies over the ring of his charge.</summary>
    private sealed class Signs(SceneObject parent, bool fromLeft) : PaintedWidget(parent, "signs")
    {
        private string ability = "", kind = "";
        private int level, lead;
        private bool isHelped;

        public string Ability { get => ability; set => Show(ref ability, value); }
        public string Kind { set => Show(ref kind, value); }
        public int Level { set => Show(ref level, value); }
        public int Lead { set => Show(ref lead, value); }
        public bool IsHelped { set => Show(ref isHelped, value); }

        public override string Caption => level.ToString();
        protected override object? Appearance => (ability, kind, level, lead, isHelped, fromLeft);

        protected override void Paint(Pen pen, SKRect box)
        {
            var (near, far) = fromLeft ? (box.Right - 14, box.Left + 14) : (box.Left + 14, box.Right - 14);
            if (ability.Length > 0) PaintSign(pen, ability, near, box.Top + 18, 23, pen.Ink);
            if (kind.Length > 0) PaintSign(pen, kind, far, box.Top + 18, 19, isHelped ? pen.Theme[Role.Leaf].Base : pen.Ink);
            var plate = Pen.Box(box.MidX - 31, box.Bottom - 26, 62, 30);
            pen.Plate(plate, 12, pen.Ink);
            pen.Text(level.ToString(), plate.MidX - (lead == 0 ? 0 : 11), plate.MidY, Style.Tag, SKColors.White, Align.Centre, size: 24);
            if (lead != 0) PaintLead(pen, plate.MidX + 14, plate.MidY);
        }

        private static void PaintSign(Pen pen, string pin, float x, float y, float radius, SKColor ground)
        {
            using (var paint = Pen.Fill(pen.Ink)) pen.Canvas.DrawCircle(x, y, radius, paint);
            using (var paint = Pen.Fill(ground)) pen.Canvas.DrawCircle(x, y, radius - 3, paint);
            pen.Pin(pin, x, y, radius * 1.7f);
        }

        private void PaintLead(Pen pen, float x, float y)
        {
            using var arrow = Pen.Shape(shape => shape.AddPoly([new(x - 9, y + 7 * lead), new(x, y - 8 * lead), new(x + 9, y + 7 * lead)]));
            using var paint = Pen.Fill(pen.Theme[lead > 0 ? Role.Leaf : Role.Cherry].Light);
            pen.Canvas.DrawPath(arrow, paint);
        }
    }
}
