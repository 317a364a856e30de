/*
 * Shows a letter on a card of fixed size, 1200 by 220, with up to three gifts and a button at the
 * right. The constructor tells the inner Face through Room how much of the width these take, and
 * the face wraps the words into the rest each time it paints. A press goes to the callback given,
 * and the line about the time is empty until Tick sets it.
 */
using System.Globalization;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A letter: its picture, its words, what lies in it, and until when it waits.</summary>
public sealed class LetterCard : Widget
{
    private const float Tile = 116;

    private readonly Face face;
    private readonly Button action;

    public LetterCard(SceneObject parent, InboxMessageData letter, Action<LetterCard> answered) : base(parent, letter.Title)
    {
        Letter = letter;
        OwnSize = new System.Numerics.Vector2(1200, 220);
        face = new Face(this, letter) { Place = Place.Fill() };
        var gifts = new Row(this) { Place = Place.Right(330), Gap = 12 };
        // Gifts after the third get no tile and no mention, though they still belong to the
        // letter.
        foreach (var gift in letter.Reward.Take(3))
        {
            var tile = RewardLook.Of(gift.Type, gift.Id, gift.Unit, gift.DisplayName).TileIn(gifts);
            tile.Size = new(Tile, Tile);
        }
        // Two gifts give 360 + 2 * 128 = 616. The same limit of three as above must hold here, or
        // words and tiles would overlap or leave a gap.
        face.Room = 360 + letter.Reward.Take(3).Count() * (Tile + 12);
        var text = letter.Body.GetValueOrDefault("action_txt", letter.Reward.Count > 0 ? "CLAIM" : Kind == InboxData.Category.Survey ? "TAKE PART" : "GOT IT");
        action = new Button(this, text, () => answered(this), letter.Reward.Count > 0 ? Role.Gain : Role.Secondary) { Place = Place.Right(36, 270, 104), Name = letter.Reward.Count > 0 ? "claim letter" : "put letter away" };
    }

    public InboxMessageData Letter { get; }
    /// <summary>
    /// A letter without a type is taken as category 0.
    /// </summary>
    public InboxData.Category Kind => (InboxData.Category)(Letter.MessageType ?? 0);
    public bool HasGift => Letter.Reward.Count > 0;
    public bool IsOver => TimeUtils.GetTimeRemaining(Letter.EffectiveEndTime) == TimeSpan.Zero;

    /// <summary>Nobody answers twice.</summary>
    public bool MayAnswer { set => action.IsEnabled = value; }

    /// <summary>How long it still waits; the last day is counted down.</summary>
    public void Tick()
    {
        var left = TimeUtils.GetTimeRemaining(Letter.EffectiveEndTime);
        // Under a full day the remaining time is shown, otherwise the local date on which the
        // letter ends.
        face.End = left.TotalDays < 1 ? $"{{clock}} {ClockText.Padded(left)}" : $"UNTIL {TimeUtils.GetUnixToLocalTime(Letter.EffectiveEndTime).ToString("dd/MM/yyyy", CultureInfo.InvariantCulture)}";
    }

    private sealed class Face(SceneObject parent, InboxMessageData letter) : PaintedWidget(parent, "letter")
    {
        private string end = "";

        /// <summary>What gifts and button need at the right.</summary>
        public float Room;

        public string End { set => Show(ref end, value); }
        public override string Caption => letter.Title;
        /// <summary>
        /// Room belongs here because it is set only after the face is made and decides how the
        /// words wrap.
        /// </summary>
        protected override object? Appearance => (letter, end, Room);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Pad);
            var window = new SKRect(box.Left + 28, box.Top + 26, box.Left + 176, box.Bottom - 34);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Role.Own], 0.5f);
            var picture = letter.Body.GetValueOrDefault("img", "");
            // The picture is used only if Look knows it; otherwise a pin stands in the window.
            if (picture.Length > 0 && Look.Picture(picture) != null) pen.Figure(picture, window.MidX, window.Bottom - 10, window.Height - 20);
            else pen.Pin(letter.MessageType == 3 ? "chat" : "mail", window.MidX, window.MidY, 112);
            // On a card 1200 wide, two gifts leave 1200 - 210 - 616 = 374 for the words, and none
            // leave 630.
            var wide = box.Width - 210 - Room;
            // Without a header of its own the letter shows its title here.
            pen.Text(letter.Body.GetValueOrDefault("header", letter.Title), box.Left + 204, box.Top + 48, Style.Heading, pen.Ink, max: wide);
            var words = TextBlock.Lay(letter.Body.GetValueOrDefault("txt", ""), Style.Body, 0, wide, 0, wrap: true);
            pen.Text(words, box.Left + 204, box.Top + 76, Align.Left, wide, pen.Theme.Quiet.OnLight);
            pen.Text(end, box.Left + 204, box.Bottom - 34, Style.Tag, pen.Theme.Quiet.OnLight, max: wide);
        }
    }
}
