/*
 * Builds one card of the inbox from a letter and passes a press of its button to the callback it
 * was given; the card itself claims nothing. The constructor settles the layout once: gifts and
 * button take their room at the right, the inner Face wraps the words into what is left, and the
 * height of those words sets the height of the card. Only the line about the time changes later,
 * and it stays empty until Tick is called.
 */
using System.Globalization;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A letter: its picture, its words, what lies in it, and until when it waits.</summary>
public sealed class BaseInboxMessage : Widget
{
    public const float Wide = 1270;

    private const int MostTiles = 3;

    private readonly Face face;
    private readonly Button action;

    public BaseInboxMessage(SceneObject parent, InboxMessageData letter, Action<BaseInboxMessage> answered) : base(parent, letter.Title)
    {
        _messageData = letter;
        var tiles = Math.Min(MostTiles, letter.Reward.Count);
        // A gift alone is what the letter is about.
        var tile = tiles == 1 ? 152 : 104;
        // Without gifts the words get 760, with one large tile 1270 - 510 - 164 = 596, with three
        // small ones 1270 - 510 - 348 = 412.
        face = new Face(this, letter, Wide - 510 - tiles * (tile + 12)) { Place = Place.Fill() };
        // Comes after the face, whose height is known only once the words are laid.
        OwnSize = new System.Numerics.Vector2(Wide, face.High);
        var gifts = new Row(this) { Place = Place.Right(286), Gap = 12 };
        // Of many gifts the last tile counts those that have no room.
        var more = letter.Reward.Count > tiles ? letter.Reward.Count - tiles + 1 : 0;
        // Five gifts make more = 5 - 3 + 1 = 3: two are shown and the third tile reads "3 MORE".
        // With three or fewer, more is 0 and none is skipped.
        foreach (var gift in letter.Reward.SkipLast(more)) RewardLook.Of(gift.Type, gift.Id, gift.Unit, gift.DisplayName).TileIn(gifts);
        if (more > 0) _ = new RewardTile(gifts, "gift", $"{more} MORE", Role.Violet);
        foreach (var gift in gifts.Children) ((Widget)gift).Size = new(tile, tile);
        // Whoever has answered the questions already only takes his thanks.
        var text = Kind == InboxMessageCategory.Survey && UserSession.Instance.Surveys.GetSurveyClaimStatus().Count > 0 ? "CLAIM"
            : letter.Body.GetValueOrDefault("action_txt", letter.Reward.Count > 0 ? "CLAIM" : Kind == InboxMessageCategory.Survey ? "TAKE PART" : "GOT IT");
        // Colour and name go by the gifts alone, whatever text the letter brings for the button.
        action = new Button(this, text, () => answered(this), letter.Reward.Count > 0 ? Role.Gain : Role.Secondary)
        {
            Place = Place.Right(36, 232, 104), Name = letter.Reward.Count > 0 ? "claim letter" : "put letter away",
        };
    }

    public InboxMessageData _messageData { get; }
    /// <summary>
    /// A letter without a type counts as plain information.
    /// </summary>
    public int Kind => _messageData.MessageType ?? InboxMessageCategory.Info;
    public bool HasGift => _messageData.Reward.Count > 0;
    public bool IsOver => TimeUtils.GetTimeRemaining(_messageData.EffectiveEndTime) == TimeSpan.Zero;

    /// <summary>Nobody answers twice.</summary>
    public bool MayAnswer { set => action.IsEnabled = value; }

    /// <summary>How long it still waits; the last day is counted down.</summary>
    public void Tick()
    {
        var left = TimeUtils.GetTimeRemaining(_messageData.EffectiveEndTime);
        // The doubled braces leave {clock} in the text itself. From a full day on, the date is
        // written the same way whatever the device's culture.
        face.End = left.TotalDays < 1 ? $"{{clock}} {ClockText.Padded(left)}"
            : $"UNTIL {TimeUtils.GetUnixToLocalTime(_messageData.EffectiveEndTime).ToString("dd/MM/yyyy", CultureInfo.InvariantCulture)}";
    }

    private sealed class Face : PaintedWidget
    {
        /// <summary>
        /// Words is where the text begins below the upper edge, HeaderHigh moves it down under a
        /// header, and Foot keeps room for the line about the time. Words 100 high with a header
        /// need 108 + 100 + 78 = 286; words 50 high without one need only 204 and get Least.
        /// </summary>
        private const float Least = 234, Words = 76, HeaderHigh = 32, Foot = 78;

        private readonly InboxMessageData letter;
        private readonly string header;
        private readonly TextBlock words;
        private readonly float wide;
        private string end = "";

        /// <param name="wide">What gifts and button leave for the words.</param>
        public Face(SceneObject parent, InboxMessageData letter, float wide) : base(parent, "letter")
        {
            (this.letter, this.wide, header) = (letter, wide, letter.Body.GetValueOrDefault("header", ""));
            // Laid here and not while painting, because High needs the wrapped height before
            // anything is drawn.
            words = TextBlock.Lay(letter.Body.GetValueOrDefault("txt", ""), Style.Body, 0, wide, 0, wrap: true);
        }

        private float Top => header.Length > 0 ? Words + HeaderHigh : Words;

        /// <summary>A long letter takes the room that it needs.</summary>
        public float High => MathF.Max(Least, Top + words.Height + Foot);

        public string End { set => Show(ref end, value); }
        public override string Caption => letter.Title;
        /// <summary>
        /// Header, words and width are fixed from the start, so of all that is painted from the
        /// letter only the end can change.
        /// </summary>
        protected override object? Appearance => (letter, end);

        protected override void Paint(Pen pen, SKRect box)
        {
            Envelope(pen, pen.Panel(box, PanelKind.Pad));
            var stamp = new SKRect(box.Left + 28, box.Top + 26, box.Left + 180, box.Top + 190);
            Perforate(pen, stamp);
            var window = Pen.Grow(stamp, -14);
            pen.Mown(window, 6, pen.Theme[letter.Reward.Count > 0 ? Role.Mango : Role.Own], 0.5f);
            var picture = letter.Body.GetValueOrDefault("img", "");
            // A picture that is missing or unknown to Look gives way to a pin.
            if (picture.Length > 0 && Look.Picture(picture) != null) pen.Figure(picture, window.MidX, window.Bottom - 8, window.Height - 16);
            else pen.Pin(letter.MessageType == InboxMessageCategory.Survey ? "chat" : "mail", window.MidX, window.MidY, 96);
            pen.Text(letter.Title, box.Left + 204, box.Top + 48, Style.Heading, pen.Ink, max: wide);
            if (header.Length > 0) pen.Text(header, box.Left + 204, box.Top + 88, Style.Tag, pen.Theme[Role.Own].Deep, max: wide);
            pen.Text(words, box.Left + 204, box.Top + Top, Align.Left, wide, pen.Theme.Quiet.OnLight);
            pen.Text(end, box.Left + 204, box.Bottom - 50, Style.Tag, pen.Theme.Quiet.OnLight, max: wide);
        }

        /// <summary>Striped along its lower edge, as letters are that come from far away.</summary>
        private static void Envelope(Pen pen, SKRect face)
        {
            const float high = 18, stripe = 34;
            pen.Canvas.Save();
            using var edge = Pen.Shape(path => path.AddRoundRect(face, pen.Theme.Radius.L, pen.Theme.Radius.L));
            // Keeps the stripes inside the rounded corners; the Restore at the end lifts the clip
            // again.
            pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
            var colours = new[] { pen.Theme[Role.Own].Base, pen.Theme[Role.Opponent].Base };
            // Each stripe leans 18 to the left at its foot, so the loop runs that much past the
            // right edge to fill the lower corner. A face 1270 wide takes 19 stripes, 68 apart.
            for (var i = 0; i * 2 * stripe < face.Width + high; i++)
            {
                var x = face.Left + i * 2 * stripe;
                using var shape = Pen.Shape(path => path.AddPoly([new(x, face.Bottom - high), new(x + stripe, face.Bottom - high),
                    new(x + stripe - high, face.Bottom), new(x - high, face.Bottom)]));
                using var paint = Pen.Fill(colours[i % 2]);
                pen.Canvas.DrawPath(shape, paint);
            }
            pen.Canvas.Restore();
        }

        /// <summary>The paper of a stamp, with the holes at which it was torn off.</summary>
        private static void Perforate(Pen pen, SKRect stamp)
        {
            const float hole = 5.4f;
            // The holes are cleared out of a layer of their own; drawn straight onto the canvas
            // they would cut through the card beneath as well.
            pen.Canvas.SaveLayer();
            pen.Shade(stamp, 8, "rest");
            pen.Plate(stamp, 2, SKColors.White);
            using var punch = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Clear };
            // Holes stand about three radii apart, stretched to end on the corners: a stamp of 152
            // by 164 has 9 gaps across and 10 down.
            var (across, down) = ((int)(stamp.Width / (3 * hole)), (int)(stamp.Height / (3 * hole)));
            for (var i = 0; i <= across; i++)
                foreach (var y in (ReadOnlySpan<float>)[stamp.Top, stamp.Bottom]) pen.Canvas.DrawCircle(stamp.Left + i * stamp.Width / across, y, hole, punch);
            // Leaves out the first and last, since the rows above have punched the corners
            // already.
            for (var i = 1; i < down; i++)
                foreach (var x in (ReadOnlySpan<float>)[stamp.Left, stamp.Right]) pen.Canvas.DrawCircle(x, stamp.Top + i * stamp.Height / down, hole, punch);
            pen.Canvas.Restore();
        }
    }
}
