/*
 * Shows one sent emoji and takes it away again; the constructor builds the balloon and the face,
 * plays the sound and plans the whole life with tweens and delays. Below the names the balloon
 * pops up, and an emoji that is no legend bursts early into small copies. In other places it
 * slides in from its side with the sender's badge. At the end it fades and destroys itself, so the
 * creator need not keep it.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;
using static Quorvale.SoundLibary;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>An emoji in the balloon of the side that sent it. It pops and scatters small ones, and is gone by itself.</summary>
public sealed class EmojiController : Widget
{
    private const float Across = 180, Still = 0.8f, LifeOfFace = 1.4f, Longest = 2.6f, Fading = 0.2f, SlideTime = 0.5f, Aside = 400;
    private const int Copies = 5;

    private readonly string picture;

    /// <summary>How long it can be seen.</summary>
    public float Life { get; }

    /// <param name="asset">Its name in the catalogue.</param>
    public EmojiController(SceneObject parent, string asset, bool isOwn, EmojiPlacementType where)
        : base(parent, "emoji of " + (isOwn ? "own side" : "opponent"))
    {
        (picture, TakesInput) = (PictureOf(asset), false);
        var hangs = where == EmojiPlacementType.BelowHUD;
        Place = where switch
        {
            EmojiPlacementType.BelowHUD => Place.Top(132, Across, Across, isOwn ? -Aside : Aside).About(0.5f, 1),
            EmojiPlacementType.GameEnd => isOwn ? Place.Left(64, 150, Across, Across) : Place.Right(64, 150, Across, Across),
            _ => isOwn ? Place.TopLeft(280, 30, Across, Across) : Place.TopRight(64, 30, Across, Across),
        };
        _ = new Balloon(this, isOwn ? Role.Own : Role.Opponent, hangs) { Place = Place.Fill() };
        var face = new Image(this, picture) { Place = Place.Centre(0, -8, 124, 124), Whole = true };
        PlayEmojiSfx(asset);
        // Two full swings that die away: at t = 0.125 the sine is 1 and the face is turned by 12 *
        // 0.875 = 10.5 degrees, at t = 1 it stands straight.
        face.Tween(Still, t => face.Turn = 12 * MathF.Sin(t * MathF.PI * 4) * (1 - t));
        var life = Longest;
        if (hangs)
        {
            this.Tween(0.05f, 1, 0.3f, size => Scale = size).With(Eases.BackOut);
            if (!IsLegend(asset))
            {
                life = LifeOfFace;
                this.After(Still, () => face.Punch(1.5f, 0.3f));
                // A tenth of a second before the fading begins, so that the copies come out of a
                // balloon that is still full.
                this.After(LifeOfFace - 0.1f, () => SpawnEmojisWithDelay(isOwn));
            }
        }
        else
        {
            // Away from the board one has to see who speaks.
            if (BadgeOf(isOwn) is { Length: > 0 } badge)
                _ = new Image(this, badge) { Place = isOwn ? Place.BottomLeft(-22, -18, 76, 76) : Place.BottomRight(-22, -18, 76, 76), Whole = true };
            // Place has already put it where it shall rest; that point is kept before the balloon
            // is moved out to its side.
            var rest = At;
            At = rest + new Vector2(isOwn ? -560 : 360, 0);
            SlideTo(rest, SlideTime).With(Eases.BackOut);
        }
        // Counts the fading too: 1.4 + 0.2 = 1.6 seconds for one that bursts, 2.6 + 0.2 = 2.8 for
        // the others. EmojiLoop plans its next emoji by this.
        Life = life + Fading;
        // Whoever stays long sinks away; in a menu there is no room for that.
        if (life == Longest && parent is not EmojiLoop)
            this.After(Still, () => SlideTo(At - new Vector2(0, (Longest - Still) * Game.Current.Chance.Int(100, 150)), Longest - Still).With(Eases.SineIn));
        this.After(life, () => FadeTo(0, Fading).Then(Destroy));
    }

    private static string BadgeOf(bool isOwn)
    {
        var session = UserSession.Instance;
        return DataContainer.Instance.globalInventoryHolder.BadgeOf(isOwn ? session.userBadgeId : session.OpponentUser?.ProfileImage ?? "", !isOwn);
    }

    /// <summary>Legends look out of their own picture.</summary>
    public static string PictureOf(string asset) => IsLegend(asset) ? "face_" + asset[(asset.LastIndexOf('_') + 1)..] : asset;

    /// <summary>
    /// Needs an underscore on both sides and exact case; PictureOf then keeps what follows the last
    /// underscore, so x_Legend_y becomes face_y.
    /// </summary>
    private static bool IsLegend(string asset) => asset.Contains("_Legend_", StringComparison.Ordinal);

    /// <summary>Words have no sound.</summary>
    private static void PlayEmojiSfx(string asset)
    {
        // Emoji_Smiley_Smile becomes EmojiSmileySmile. Each sound whose name starts so is played,
        // so one emoji may have several, and without a match it stays silent.
        var name = asset.Replace("_Legend", "").Replace("_", "");
        foreach (var sound in Enum.GetValues<AbilitySounds>())
            if (sound.ToString().StartsWith(name, StringComparison.Ordinal)) SoundManager.Instance.PlaySFXSound(sound);
    }

    /// <summary>They outlive the balloon that they come out of: each flies out, sinks slowly, and fades.</summary>
    private void SpawnEmojisWithDelay(bool isOwn)
    {
        // Flying out takes 0.3 seconds and sinking 1.5 + 0.6 - 0.3 = 1.8, so the movement ends
        // together with the fading, after 2.1.
        const float flight = 0.3f, waits = 1.5f, fades = 0.6f;
        var (chance, outwards) = (Game.Current.Chance, isOwn ? -1 : 1);
        for (var i = 0; i < Copies; i++)
        {
            // Hung on the parent, because children of the balloon would go with it. They start in
            // the balloon's own column, 400 from the middle.
            var copy = new Image(Parent!, picture) { Place = Place.Top(190, 64, 64, outwards * Aside), Whole = true, TakesInput = false, Name = "small emoji" };
            // The steps of 44 spread the five over 40 to 216 outwards, before chance shifts each
            // of them.
            var goal = copy.At + new Vector2(outwards * (40 + 44 * i + chance.Int(-20, 20)), chance.Int(-130, 60));
            copy.SlideTo(goal, flight).With(Eases.CubicOut).Then(() => copy.SlideTo(goal - new Vector2(0, chance.Int(40, 110)), waits + fades - flight));
            copy.FadeTo(0, fades).After(waits).Then(copy.Destroy);
        }
    }

    private sealed class Balloon(SceneObject parent, Role side, bool hangs) : PaintedWidget(parent, "balloon")
    {
        protected override float Margin => 24;
        protected override object? Appearance => (side, hangs);

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = box.Width / 2 - 10;
            using var shape = Pen.Shape(b =>
            {
                b.AddCircle(box.MidX, box.MidY + 6, radius);
                if (hangs) b.AddPoly([new SKPoint(box.MidX - 30, box.Top + 26), new SKPoint(box.MidX, box.Top - 14), new SKPoint(box.MidX + 30, box.Top + 26)]);
            });
            // The line comes first: the fill then hides its inner half, and also the strokes where
            // tail and circle cross.
            using (var edge = Pen.Line(pen.Ink, 14)) pen.Canvas.DrawPath(shape, edge);
            using (var fill = Pen.Fill(pen.Theme[side].Base)) pen.Canvas.DrawPath(shape, fill);
            using var inside = Pen.Fill(SKColors.White.WithAlpha(235));
            // In a box of 180 the radius is 80, so this disc of 68 leaves a ring of 12 in the
            // side's colour.
            pen.Canvas.DrawCircle(box.MidX, box.MidY + 6, radius - 12, inside);
        }
    }
}
