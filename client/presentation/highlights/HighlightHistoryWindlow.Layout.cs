using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HighlightHistoryWindlow
{
    private Column rows = null!;
    private EmptyNote nothing = null!;

    protected override void Build()
    {
        new Room(Root);
        new Cheer(Root, "SAVED MATCHES", 110) { Place = Place.Top(150) };
        rows = new Column(Root, "matches") { Place = Place.Centre(0, -70), Gap = 18 };
        nothing = new EmptyNote(Root, "camera", "No saved matches yet\n<size=70%>After a match, open SCOREBOARD,\nthen HIGHLIGHTS, and save it.</size>", "PLAY", static () => Doors.Open(UIController.UIWindowName.TourWindow), isOnRoom: true);
    }

    private void AddRow(int slot, HighlightDataHolder match)
    {
        var row = new Row(rows) { Gap = 18 };
        new ListRow(row, "", $"AGAINST {match.mOpponentName.ToUpperInvariant()}", WhenAndWhere(match), pin: "bat")
            { Size = new(1100, 110) };
        new Button(row, "WATCH", () => Open(match), Role.Secondary) { Size = new(230, 110), Style = Style.Label, Name = $"watch {slot}" };
        new KeyButton(row, "x", () => AskToDelete(slot, match), Role.Danger) { Name = $"delete {slot}" };
    }
}
