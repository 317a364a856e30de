using Quorvale.Engine;

namespace Quorvale;

/// <param name="title">What opens.</param>
/// <param name="trophies">From so many on.</param>
/// <param name="about">What one does there, line by line, each with its pin.</param>
/// <param name="shortcut">The last line names another way in: what its button says and does.</param>
public sealed class UnlockPreviewProperties(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about, (string Text, Action Take)? shortcut) : PanelProperties
{
    public string Title { get; } = title;
    public int Trophies { get; } = trophies;
    public IReadOnlyList<(string Pin, string Text)> About { get; } = about;
    public (string Text, Action Take)? Shortcut { get; } = shortcut;
}

/// <summary>Behind a door that is still closed: what waits there, and how far it is.</summary>
public sealed class UnlockPreview : APanelController<UnlockPreviewProperties>
{
    private PopupFrame frame = null!;
    private Column about = null!;
    private Label when = null!;
    private Bar way = null!;

    public static void Show(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about, (string Text, Action Take)? shortcut = null) =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UnlockPreview, new UnlockPreviewProperties(title, trophies, about, shortcut));

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 1120, 780, Close);
        about = new Column(frame) { Place = Place.Top(96), Gap = 18 };
        when = new Label(frame, "", Style.Heading) { Place = Place.BottomLeft(64, 116) };
        way = new Bar(frame, role: Role.Sun) { Place = Place.BottomLeft(64, 50, 580, 56) };
        new Button(frame, "TROPHY ROAD", GoToRoad, Role.Primary) { Place = Place.BottomRight(64, 48, 370, 116) };
    }

    protected override void OnPropertiesSet()
    {
        var (mine, needed) = (UserSession.Instance.MaxTrophy, Properties!.Trophies);
        frame.Title = Properties.Title;
        when.Text = $"UNLOCKS AT {needed} {{cup}}";
        // A door that his best day has opened stays open, whatever he has lost since.
        (way.Value, way.Text) = (mine / (float)needed, mine > UserSession.Instance.Trophy ? $"YOUR BEST: {mine}/{needed}" : $"{mine}/{needed}");
        foreach (var row in about.Children.ToArray()) row.Destroy();
        foreach (var (place, (pin, text)) in Properties.About.Index())
        {
            var row = new Row(about) { Gap = 32 };
            var way = place == Properties.About.Count - 1 ? Properties.Shortcut : null;
            new Icon(row, pin, 116);
            new Label(row, text, Style.Strong) { Size = new(way == null ? 820 : 490, 130), Wrap = true, Align = Align.Left };
            if (way is var (word, take)) new Button(row, word, take, Role.Gain) { Size = new(298, 104) };
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private void GoToRoad()
    {
        Close();
        Doors.Open(UIController.UIWindowName.TrophyRoadWindow);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
