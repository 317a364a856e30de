/*
 * Shows the player among his friends' captains, and beside them two lines of text and a button.
 * Show sorts out the captains and hands them to the inner Group, which paints them, while the
 * words and the deed go to the labels and the button. The button is wired once, in the
 * constructor, and looks up the current deed when it is clicked.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Ends a short list of friends: they stand on a ground with the player, and beside them is room for whoever comes next.</summary>
public sealed class RoomForMore : Widget
{
    private const float Words = 430;

    private readonly Group group;
    private readonly Label what, how;
    private readonly Button way;
    private Action go = static () => { };

    public RoomForMore(SceneObject parent) : base(parent, "room for more")
    {
        new Panel(this, PanelKind.Well) { Place = Place.Fill() };
        group = new Group(this) { Place = Place.Fill(0, 0, Words, 0) };
        var words = new Column(this) { Place = Place.Right(0, Words), Gap = 14, Across = Lean.Middle };
        what = new Label(words, "", Style.Heading) { Size = new(Words - 50, 0), Wrap = true, Align = Align.Centre };
        how = new Label(words, "", Style.Strong, Colour.Quiet) { Size = new(Words - 50, 0), Wrap = true, Align = Align.Centre };
        // The lambda reads the field at the click. Passing go itself would tie the button to the
        // empty deed for good.
        way = new Button(words, "", () => go(), Role.Secondary) { Size = new(330, 96), Style = Style.Label, Name = "one more friend" };
    }

    public void Show(IEnumerable<User> friends, (string What, string How, string Deed, Action Go) news)
    {
        // Many have the same captain: twice beside himself he would look like a mistake.
        group.Show([.. friends.Select(MeetingPicture.CaptainOf).Distinct().Where(static who => who != "" && who != MeetingPicture.Captain)]);
        (what.Text, how.Text, way.Text, go) = news;
    }

    private sealed class Group(SceneObject parent) : PaintedWidget(parent, "group")
    {
        private const int Places = 4;

        private string[] captains = [];

        protected override float Margin => 4;
        protected override object? Appearance => (MeetingPicture.Captain, string.Join(' ', captains));

        public void Show(string[] friends)
        {
            // Show above builds a new array each time, and arrays compare by reference, so it is
            // the contents that are compared here.
            if (!friends.SequenceEqual(captains)) Show(ref captains, friends);
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = pen.Theme.Radius.M;
            pen.Canvas.Save();
            using (var edge = Pen.Shape(path => path.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
            pen.Cover("ground_Outdoor_Mumbai", box, focusY: 0.42f);
            var apart = box.Width / Places;
            // Nobody stands on his neighbour's feet.
            var tall = MathF.Min(box.Height * 0.92f, apart * 2.1f);
            string[] all = [MeetingPicture.Captain, .. captains];
            // From right to left, so that the player, at index 0, is painted last and stands in
            // front. With two friends' captains, 1 and 2 show them and 3 is a dark figure with a
            // question mark; captains beyond the fourth place are not painted.
            for (var i = Places - 1; i >= 0; i--)
            {
                var x = box.Left + apart * (i + 0.5f);
                var isHere = i < all.Length;
                // The figure is sunk below the edge: with tall at 400 it is 640 high and starts
                // 280 under the box, so 360 stay in sight and the clip cuts off the rest.
                pen.Figure($"legend_{(isHere ? all[i] : "Revav")}", x, box.Bottom + tall * 0.7f, tall * 1.6f,
                    tint: isHere ? null : pen.Theme[Role.Ink].Deep.WithAlpha(215));
                if (!isHere) pen.Text("?", x, box.Bottom - tall * 0.3f, Style.Hero, SKColors.White, Align.Centre, stroke: 8);
            }
            pen.Canvas.Restore();
        }
    }
}
