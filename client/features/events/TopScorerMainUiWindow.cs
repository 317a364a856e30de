using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The player's three matches in the event, and the table of all runs.</summary>
public sealed class TopScorerMainUiWindow : AWindowController<TopScorerMainUiWindowProperties>
{
    private readonly MatchBox[] boxes = new MatchBox[EventAPIFetch.MatchesInEntry];
    private LeagueTable leaderboard = null!;
    private TimerPlate timer = null!;
    private Button playButton = null!;
    private bool isBusy;

    private static EventAPIFetch Event => EventAPIFetch.Instance;
    private static UIController? Ui => Game.All<UIController>().FirstOrDefault();

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        var left = new Column(page) { Place = Place.Left(0, 560, 0, 10), Gap = 16 };
        new Label(left, "TOP SCORER", Style.Hero, Colour.White) { Outline = 7, Drop = 5, Size = new(560, 96) };
        timer = new TimerPlate(left);
        for (var i = 0; i < boxes.Length; i++) boxes[i] = new MatchBox(left, i + 1);
        new Button(left, "{squad} SQUAD", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.EventModeSquadWindow)) { Size = new(460, 92), Style = Style.Label, Name = "event squad" };
        playButton = new Button(left, "PLAY", () => _ = Play(), Role.Primary) { Style = Style.Title, Size = new(460, 124), Name = "play event" };
        var pad = new Panel(page) { Place = Place.Fill(left: 600), Seam = false };
        leaderboard = new LeagueTable(pad, "bat") { Place = Place.Fill(28) };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Ui is { } ui) ui.BackButtonClicked = GoHome;
        isBusy = false;
        Fill();
        _ = Refresh(showsNewRuns: Properties is { startWithExpendedLeaderboard: true });
    }

    protected override void WhileHiding()
    {
        if (Ui is { } ui && ui.BackButtonClicked == GoHome) ui.BackButtonClicked = null;
    }

    protected override void OnUpdate()
    {
        if (Event.CurrentEvent is { } now) timer.Text = $"ENDS IN {ExtraUtils.GetTimerFormat(TimeUtils.GetTimeRemaining(now.EndTime / 1000))}";
    }

    /// <summary>After a match nothing lies below this window.</summary>
    private static void GoHome()
    {
        UIFrame.Instance!.CloseAllWindows(false);
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.LobbyWindow);
    }

    private async Task Refresh(bool showsNewRuns)
    {
        var last = TopScorerScore.Kept;
        await Event.PostLastMatch();
        await Event.Fetch();
        var table = await Event.Leaderboard();
        if (IsDestroyed || !IsVisible) return;
        Fill();
        if (table == null) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "THE EVENT CANNOT BE READ JUST NOW");
        else
        {
            leaderboard.Populate(table);
            leaderboard.ScrollToRank(leaderboard.UserRank);
        }
        if (!showsNewRuns || last == null) return;
        boxes[last.Match - 1].Punch(1.12f, 0.4f);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{{bat}} {last.Runs} RUNS IN MATCH {last.Match}");
    }

    private void Fill()
    {
        var entry = Event.Entry;
        var next = (entry?.AttemptCount ?? 0) % boxes.Length;
        for (var i = 0; i < boxes.Length; i++) boxes[i].Show(entry?.MatchResult.ElementAtOrDefault(i)?.Runs, isNext: i == next);
        playButton.Text = Event.ReentryFee is { } gems ? $"AGAIN {{gem}} {gems}" : entry?.AttemptCount >= EventAPIFetch.MostAttempts ? "ALL PLAYED" : "PLAY";
        playButton.IsEnabled = entry is { AttemptCount: < EventAPIFetch.MostAttempts };
    }

    private async Task Play()
    {
        if (isBusy || Event.Entry == null) return;
        if (Event.ReentryFee is { } gems && UserSession.Instance.Gems < gems)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH GEMS");
            return;
        }
        isBusy = true;
        if (Event.ReentryFee == null || await Event.Enter()) await Game.Current.Find<MatchFlow>()!.BeginEventMatch(Event.Entry!);
        isBusy = false;
    }

    /// <summary>One match of the entry: its best runs count.</summary>
    private sealed class MatchBox(SceneObject parent, int number) : PaintedWidget(parent, $"match {number}")
    {
        private int? runs;
        private bool isNext;

        public override string Caption => $"MATCH {number}";
        protected override float Margin => 20;
        protected override object? Appearance => (number, runs, isNext);
        protected override System.Numerics.Vector2 Measure(float width) => new(520, 118);

        public void Show(int? best, bool isNext)
        {
            (runs, this.isNext) = (best, isNext);
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 8);
            pen.Pin(runs == null ? "bat" : "star", face.Left + 62, face.MidY, 78);
            pen.Text($"MATCH {number}", face.Left + 120, face.MidY - 18, Style.Heading, pen.Ink, max: 230);
            pen.Text(number == 2 ? "INDOOR" : "OUTDOOR", face.Left + 120, face.MidY + 24, Style.Tag, pen.Theme.Quiet.OnLight, max: 230);
            pen.Text(runs?.ToString() ?? "-", face.Right - 36, face.MidY, Style.Hero, pen.Ink, Align.Right, 150);
        }
    }
}
