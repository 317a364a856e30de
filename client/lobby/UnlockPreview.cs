using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <param name="title">What opens.</param>
/// <param name="trophies">From so many on.</param>
/// <param name="about">What one does there, line by line, each with its pin.</param>
/// <param name="shortcut">The last line names another way in: what its button says and does.</param>
/// <param name="ground">Where they play behind it.</param>
/// <param name="promise">What he looks forward to, in a few words.</param>
public sealed class UnlockPreviewProperties(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about, (string Text, Action Take)? shortcut, StadiumName ground, string promise) : PanelProperties
{
    public StadiumName Ground { get; } = ground;
    public string Promise { get; } = promise;
    public string Title { get; } = title;
    public int Trophies { get; } = trophies;
    public IReadOnlyList<(string Pin, string Text)> About { get; } = about;
    public (string Text, Action Take)? Shortcut { get; } = shortcut;
}

/// <summary>Behind a door that is still closed: what waits there, and how far it is.</summary>
public sealed class UnlockPreview : APanelController<UnlockPreviewProperties>
{
    private PopupFrame frame = null!;
    private Gate gate = null!;
    private Row about = null!;
    private Label when = null!;
    private Bar way = null!;

    public static void Show(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about, (string Text, Action Take)? shortcut = null, StadiumName ground = StadiumName.Outdoor_Mumbai, string promise = "") =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UnlockPreview, new UnlockPreviewProperties(title, trophies, about, shortcut, ground, promise));

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 1120, 900, Close);
        gate = new Gate(frame) { Place = Place.Top(36, 1048, 310) };
        frame.TitlePlate.MoveToFront();
        about = new Row(frame) { Place = Place.Top(362), Gap = 24, Across = Lean.Start };
        when = new Label(frame, "", Style.Heading) { Place = Place.BottomLeft(64, 116) };
        way = new Bar(frame, role: Role.Sun) { Place = Place.BottomLeft(64, 50, 580, 56) };
        new Button(frame, "TROPHY ROAD", GoToRoad, Role.Primary) { Place = Place.BottomRight(64, 48, 370, 116) };
    }

    protected override void OnPropertiesSet()
    {
        var (mine, needed) = (UserSession.Instance.MaxTrophy, Properties!.Trophies);
        (frame.Title, gate.Ground, gate.Promise) = (Properties.Title, Properties.Ground, Properties.Promise);
        when.Text = $"UNLOCKS AT {needed} {{cup}}";
        // A door that his best day has opened stays open, whatever he has lost since.
        (way.Value, way.Text) = (mine / (float)needed, mine > UserSession.Instance.Trophy ? $"YOUR BEST: {mine}/{needed}" : $"{mine}/{needed}");
        foreach (var row in about.Children.ToArray()) row.Destroy();
        foreach (var (place, (pin, text)) in Properties.About.Index())
        {
            var part = new Column(about) { Gap = 6, Across = Lean.Middle };
            var way = place == Properties.About.Count - 1 ? Properties.Shortcut : null;
            new Icon(part, pin, 100);
            // Without a button below them there is room to read them from afar.
            new Label(part, text, Properties.Shortcut == null ? Style.Strong : Style.Note) { Size = new(328, Properties.Shortcut == null ? 210 : 108), Wrap = true, Align = Align.Centre, FromTop = true };
            if (way is var (word, take)) new Button(part, word, take, Role.Gain) { Size = new(298, 84), Style = Style.Label };
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private void GoToRoad()
    {
        Close();
        Doors.Open(UIController.UIWindowName.TrophyRoadWindow);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);

    /// <summary>The others play behind it already.</summary>
    private sealed class Gate(SceneObject parent) : PaintedWidget(parent, "gate")
    {
        private StadiumName ground;
        private string promise = "";

        public string Promise { get => promise; set => Show(ref promise, value); }
        public StadiumName Ground { get => ground; set => Show(ref ground, value); }
        protected override object? Appearance => (ground, promise);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Canvas.Save();
            using (var edge = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
            pen.Cover($"ground_{ground}", box, focusY: 0.42f);
            // Two of ours from the belt up, and two who come to play them.
            const float ours = 660, theirs = 278;
            pen.Figure("legend_Dorez", box.MidX - 390, box.Top + 32 + ours, ours);
            pen.Figure("legend_Revav", box.MidX - 210, box.Top + 32 + ours, ours);
            pen.Figure("rival_Frio", box.MidX + 210, box.Bottom, theirs);
            pen.Figure("rival_Boxy", box.MidX + 390, box.Bottom, theirs);
            pen.Canvas.Restore();
            pen.Text("VS", box.MidX, box.MidY + 10, Style.Hero, SKColors.White, Align.Centre, stroke: 10);
            if (promise != "") pen.Text(promise, box.MidX, box.Bottom - 34, Style.Heading, SKColors.White, Align.Centre, box.Width - 60, stroke: 8);
        }
    }
}
