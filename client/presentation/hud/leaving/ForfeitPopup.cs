using Quorvale.Engine;

namespace Quorvale;

/// <summary>The match waits: the coach asks whether the player really wants to leave it, and what that costs stands below. Most only wanted a pause.</summary>
public sealed class ForfeitPopup : Widget
{
    private const float Words = 300, Above = 92, Lines = 120;

    /// <param name="leave">What the key says that ends it all.</param>
    /// <param name="settings">Nothing where there are none.</param>
    public ForfeitPopup(SceneObject parent, string title, string question, string leave, Action yes, Action no, Action? settings,
        params IReadOnlyCollection<string> costs) : base(parent, "forfeit")
    {
        Place = Place.Fill();
        _ = new Veil(this) { Place = Place.Fill() };
        var popup = new PopupFrame(this, title, 1000, 500, no);
        _ = new Image(popup, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = Place.TopLeft(46, 84, 250, 250) };
        _ = new Label(popup, string.Join('\n', question.Split('\n', StringSplitOptions.TrimEntries)), Style.Body)
            { Place = Place.TopLeft(Words, Above, 640, costs.Count > 0 ? Lines : Lines + 80), Wrap = true, Align = Align.Left };
        var row = new Row(popup) { Place = Place.TopLeft(Words, Above + Lines + 12), Gap = 16 };
        foreach (var cost in costs) _ = new DeltaMark(row, cost, isGain: false) { Size = new(190, 56) };
        // The coach stands behind the keys.
        var buttons = new Row(popup) { Place = Place.Bottom(44), Gap = 20 };
        if (settings != null) _ = new Button(buttons, "SETTINGS", settings, Role.Plain) { Style = Style.Label, Size = new(230, 0) };
        // He sees at once how it goes on.
        _ = new Button(buttons, "PLAY ON", no, Role.Primary) { Name = "NO", Size = new(340, 0) };
        _ = new Button(buttons, leave, yes, Role.Danger) { Name = "YES", Size = new(250, 0) };
    }
}
