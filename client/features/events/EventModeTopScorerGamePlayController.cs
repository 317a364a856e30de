using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Between the balls of an event's match one sees the three best of its table.</summary>
public sealed class EventModeTopScorerGamePlayController : Component
{
    public const string Table = "three best";
    private const float RowHigh = 35, Crest = 30;

    private EventModeTopPlayerGamePlayPanel? mEventModeTopPlayerGamePlayPanel;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnStarted()
    {
        // In the first minutes there is nothing to beat yet.
        if (EventAPIFetch.Instance.GetTop3PlyersData is [{ totalPrize: > 0 }, ..] three)
            mEventModeTopPlayerGamePlayPanel = new EventModeTopPlayerGamePlayPanel(Match.mGamePlayUIController.Sheet, three);
        Match.GamePlayStateChanged += Follow;
    }

    protected override void OnDestroyed() => Match.GamePlayStateChanged -= Follow;

    private void Follow(GamePlayState before, GamePlayState now)
    {
        // What the other side does takes its place.
        if (now == GamePlayState.eBowlingControlSelection && !Match.mGamePlayUIController.IsRivalTold) mEventModeTopPlayerGamePlayPanel?.ShowTopPlayerPanel();
        else if (now == GamePlayState.eBowlerThrowBall) mEventModeTopPlayerGamePlayPanel?.HideTopPlayerPanel();
    }

    /// <summary>The players to beat. It leaves when the bowler lets go.</summary>
    private sealed class EventModeTopPlayerGamePlayPanel : Widget
    {
        private const float Edge = 48, Away = Edge - 500, Seconds = 0.1f, Gap = 4, HeadHigh = 30, Top = CommentaryLine.LowerEdge - 8;

        public EventModeTopPlayerGamePlayPanel(SceneObject parent, IReadOnlyList<RankItemData> players) : base(parent, Table)
        {
            // Above it one reads the commentator, below it stands the key of the ability.
            var high = (RowHigh + Gap) * players.Count + HeadHigh + 12;
            Place = Place.Left(Edge, 330, high, Top - high / 2);
            new Panel(this, PanelKind.Float) { Place = Place.Fill() };
            var rows = new Column(this) { Place = Place.Fill(6), Gap = Gap, Across = Lean.Stretch };
            // His runs of today count when the match is over. Who isn't among them reads how far he has to go.
            var own = players.Any(static player => player.isMine) ? 0 : EventAPIFetch.Instance.OwnRuns;
            _ = new Label(rows, own > 0 ? $"YOU HAVE {own} SO FAR" : "BEFORE THIS MATCH", Style.Tag, Colour.White) { Size = new(300, HeadHigh) };
            foreach (var player in players) new Rival(rows, player);
            SetActive(false);
        }

        public void ShowTopPlayerPanel()
        {
            this.CancelTweens();
            SetActive(true);
            At = new(Away, At.Y);
            this.SlideTo(new(Edge, At.Y), Seconds).With(Eases.SineOut);
        }

        public void HideTopPlayerPanel()
        {
            if (ActiveSelf) this.SlideTo(new(Away, At.Y), Seconds).With(Eases.SineOut).Then(() => SetActive(false));
        }
    }

    private sealed class Rival(SceneObject parent, RankItemData player) : PaintedWidget(parent, player.playerName)
    {
        private readonly string badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(player.teamIconId, !player.isMine);

        public override string Caption => TextBlock.Escape(player.playerName);
        protected override object? Appearance => player;
        protected override System.Numerics.Vector2 Measure(float width) => new(300, RowHigh);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, pen.Theme.Radius.S, pen.Theme[player.isMine ? Role.Own : Role.Opponent].Base);
            if (badge.Length > 0) pen.Figure(badge, box.Left + 30, box.MidY + Crest / 2, Crest);
            else pen.Pin(player.isMine ? "crest" : "crest2", box.Left + 30, box.MidY, Crest);
            pen.Text(TextBlock.Escape(player.playerName), box.Left + 56, box.MidY, Style.Tag, SKColors.White, max: box.Width - 134);
            pen.Text($"{player.totalPrize}", box.Right - 14, box.MidY, Style.Strong, SKColors.White, Align.Right, 70);
        }
    }
}
