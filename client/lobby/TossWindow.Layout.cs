/*
 * Draws the toss: the coin in the air, the choice between batting and bowling, and the decision
 * beside each captain. ShowCoin clears the screen and lets the coin fly, ShowChoice offers both
 * tiles, and ShowDecision moves them to their sides and ends the input; each of the three sets the
 * coin's visibility for its own stage. Say changes the words apart from that. The nested tile and
 * coin paint and move themselves.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class TossWindow
{
    /// <summary>
    /// Keyed by what a side would do, not by who does it; Settle adds the who.
    /// </summary>
    private readonly Dictionary<PlayerState, ChoiceTile> choices = [];
    private TossCoin coin = null!;
    private Label decisionText = null!;
    private Countdown countdown = null!;

    protected override void Build()
    {
        coin = new TossCoin(Root) { Place = Place.Centre(0, -20) };
        var words = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(150, 1160, 110), Name = "toss" };
        decisionText = new Label(words, "", Style.Title, Colour.White) { Place = Place.Fill(40, 0, 40) };
        choices[PlayerState.eBattingTeam] = new ChoiceTile(Root, "bat", "BAT", "score first", OnClickBattingBtn);
        choices[PlayerState.eBowlingTeam] = new ChoiceTile(Root, "ball", "BOWL", "chase afterwards", OnClickBowligBtn);
        // Below the words lies the coin.
        countdown = new Countdown(Root, 360) { Place = Place.Bottom(276) };
    }

    private void Say(string words)
    {
        decisionText.Text = words;
        // From below it would rise through the clock.
        var plate = (Widget)decisionText.Parent!;
        plate.SetActive(true);
        plate.Scale = 0.4f;
        plate.ScaleTo(1, 0.25f).With(Eases.BackOut);
    }

    private void ShowCoin(float seconds, bool weWin)
    {
        // Say brings the words back; ShowCoin leaves no choice or clock standing from before.
        decisionText.Parent!.SetActive(false);
        countdown.SetActive(false);
        foreach (var choice in choices.Values) choice.SetActive(false);
        // Where the captains meet, the coin itself is seen.
        coin.SetActive(Game.First<TossCutsceneSystem>() == null);
        // In the cutscene the widget stays hidden and no flight is started.
        if (coin.IsActive) coin.Fly(seconds, weWin);
    }

    private void ShowChoice()
    {
        coin.SetActive(false);
        // Offer turns both tiles back into open choices, whatever Settle made of them.
        foreach (var (side, choice) in choices) choice.Offer(Beside(side));
    }

    /// <summary>Left and right of the captains.</summary>
    private static float Beside(PlayerState side) => side == PlayerState.eBattingTeam ? -660 : 660;

    /// <summary>What each side does now stands beside its captain: ours is the left one, as everywhere.</summary>
    private void ShowDecision(PlayerState ours)
    {
        coin.SetActive(false);
        // The tile of our side goes left and the other right. If we bowl, the two cross, since
        // batting was offered on the left.
        foreach (var (side, choice) in choices) choice.Settle(side == ours);
    }

    /// <summary>A side of the match, to be chosen.</summary>
    private sealed class ChoiceTile : Pressable
    {
        private readonly string pin, word, note;

        public ChoiceTile(SceneObject parent, string pin, string word, string note, Action clicked) : base(parent, word, Role.Plain)
        {
            (this.pin, this.word, this.note) = (pin, word, note);
            Place = Place.Centre(0, -10, 400, 430);
            Clicked += clicked;
        }

        public override string Caption => word;
        /// <summary>
        /// The changing values the face is painted from; pin and note are fixed at construction and
        /// need no place here.
        /// </summary>
        protected override object? Appearance => (word, who, State, IsChosen);
        private bool IsChosen { get; set; }

        /// <summary>Who does it, once that is settled.</summary>
        private string who = "";

        /// <summary>
        /// Undoes Settle: no owner, no mark, full size, open to input. The start at four times x,
        /// 2640 for 660, brings the tile in from its own side.
        /// </summary>
        public void Offer(float x)
        {
            (who, IsChosen, TakesInput, Scale) = ("", false, true, 1);
            At = new Vector2(x, -10);
            this.ComeFrom(x * 4, 0);
            Repaint();
        }

        public void Settle(bool isOurs)
        {
            const float ours = 690;
            var place = new Vector2(isOurs ? -ours : ours, -10);
            (who, IsChosen, TakesInput) = (isOurs ? "You" : "They", isOurs, false);
            // A tile still on its way in would otherwise be pulled by two movements at once.
            this.CancelTweens();
            // A hidden tile has no place to slide from, so it starts at its goal and only grows
            // there.
            if (!ActiveSelf) (At, Scale) = (place, 0.6f);
            SetActive(true);
            Repaint();
            this.SlideTo(place, 0.2f);
            // The other side's tile stays smaller, so that ours stands out.
            this.ScaleTo(isOurs ? 1 : 0.8f, 0.2f).With(Eases.BackOut);
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            // Before the base paints, so the mark lies behind the tile.
            if (IsChosen) pen.Chosen(box, Slab.Radius);
            base.Paint(pen, box);
        }

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            // The lower 132 are kept free for the two lines of text.
            pen.Mown(new SKRect(face.Left + 18, face.Top + 18, face.Right - 18, face.Bottom - 132), pen.Theme.Radius.M,
                pen.Theme[pin == "bat" ? Role.Sky : Role.Leaf]);
            // The middle of the green: from 18 to height - 132 that is (height - 114) / 2, or 158
            // on a tile 430 high.
            pen.Pin(pin, face.MidX, face.Top + (face.Height - 114) / 2, 210);
            // Reads "BAT" while it is offered, where Trim removes the leading space, and "YOU BAT"
            // once settled.
            pen.Text($"{who.ToUpperInvariant()} {word}".Trim(), face.MidX, face.Bottom - 86, Style.Title, tone.On, Align.Centre);
            // Whoever doesn't know cricket learns here what it means.
            pen.Text(who == "" ? char.ToUpperInvariant(note[0]) + note[1..] : $"{who} {note}", face.MidX, face.Bottom - 38, Style.Strong,
                pen.Theme[Colour.Quiet], Align.Centre, face.Width - 24);
        }
    }

    /// <summary>A coin with our crest on one side and theirs on the other. It turns in the air and lands on the winner's.</summary>
    private sealed class TossCoin : Widget
    {
        /// <summary>
        /// Has to stay odd. The cosine starts at 1 and ends at cos(11π) = -1, so the face called
        /// down is the one on top at the end; an even number would show the loser's.
        /// </summary>
        private const int HalfTurns = 11;
        private const float Rise = 190;

        private readonly Icon ours, theirs;

        public TossCoin(SceneObject parent) : base(parent, "coin")
        {
            OwnSize = new Vector2(300);
            (ours, theirs) = (Face("crest"), Face("crest2"));
        }

        public void Fly(float seconds, bool weWin)
        {
            this.CancelTweens();
            var rest = At;
            // An odd number of half turns lands on the face that was below.
            var (up, down) = weWin ? (theirs, ours) : (ours, theirs);
            this.Tween(seconds, t =>
            {
                // Its sign says which face is seen and its size how far the coin is tilted. The
                // floor of 0.04 keeps a thin edge in view when it stands upright.
                var turn = MathF.Cos(t * HalfTurns * MathF.PI);
                LocalScale = new Vector3(1, MathF.Max(0.04f, MathF.Abs(turn)), 1);
                // The icon's parent is its disc, so metal and crest change together.
                up.Parent!.SetActive(turn >= 0);
                down.Parent!.SetActive(turn < 0);
                // 4t(1 - t) is 0 at both ends and 1 halfway, so the coin climbs by Rise and comes
                // back to where it lay.
                At = rest + new Vector2(0, Rise * 4 * t * (1 - t));
            }).Then(() => Punch(1.15f, 0.25f));
        }

        /// <summary>
        /// Gives back the icon, not the disc; Fly reaches the disc through Parent.
        /// </summary>
        private Icon Face(string crest)
        {
            var face = new Disc(this) { Place = Place.Fill() };
            return new Icon(face, crest, 170) { Place = Place.Centre() };
        }

        private sealed class Disc(SceneObject parent) : PaintedWidget(parent, "face")
        {
            /// <summary>
            /// Constant, since the metal looks the same on both sides; the crest is a widget of its
            /// own.
            /// </summary>
            protected override object? Appearance => "disc";

            protected override void Paint(Pen pen, SKRect box)
            {
                var (tone, radius) = (pen.Theme[Role.Sun], box.Width / 2);
                pen.Shade(box, radius, "raised");
                pen.Plate(box, radius, pen.Ink);
                // Each layer leaves a rim of the one below. On a coin of 300 the radii run 150,
                // 142, 134, and 114 for the ring; box and radius must shrink by the same amount to
                // stay round.
                pen.Plate(Pen.Grow(box, -8), radius - 8, tone.Deep);
                using (var face = Pen.Down(box, tone.Light, tone.Base)) pen.Canvas.DrawCircle(box.MidX, box.MidY - 4, radius - 16, face);
                pen.Ring(Pen.Grow(box, -36), radius - 36, tone.Deep.WithAlpha(120), 6);
            }
        }
    }
}
