/*
 * Shows three rows of a ranking as steps side by side, with the first place in the middle and
 * higher than the others. The constructor makes the steps in the order they stand in but keeps
 * them by rank, so Show and Greet can go by place. Show hands each step its row; the step stores
 * it with its badge, sets up its prize and decides whether it can be pressed. Paint then draws
 * from those two fields, and draws nothing until a row has come.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The first three of a table, the leader in the middle: whom all others would like to catch, and what they win.</summary>
public sealed class LeaguePodium : Row
{
    public const float High = 214;
    public const int Places = 3;

    private const float Lower = 26;

    private readonly Step[] steps;

    public LeaguePodium(SceneObject parent, string scorePin) : base(parent, "podium")
    {
        (Gap, Across) = (16, Lean.End);
        // The order of creation is the order in the row: second on the left, the leader in the
        // middle, third on the right.
        Step second = new(this, scorePin), first = new(this, scorePin), third = new(this, scorePin);
        // From here on the order is by rank: steps[0] is the leader, though he was created second.
        steps = [first, second, third];
        // The leader's step is 214 high, the two beside him 214 - 26 = 188.
        foreach (var step in steps) (step.Grow, step.Size) = (1, new(0, High - (step == first ? 0 : Lower)));
    }

    /// <param name="first">One for each place.</param>
    public void Show(IReadOnlyList<RankItemData> first)
    {
        // The list must hold at least three rows, best first; a shorter one throws here. Further
        // rows are ignored.
        for (var i = 0; i < steps.Length; i++) steps[i].Show(first[i]);
    }

    /// <summary>The player has come up here.</summary>
    public void Greet(int rank) => steps[rank - 1].Punch(1.05f, 0.4f);

    private sealed class Step : TouchedPicture
    {
        private const float Foot = 62;

        private readonly string scorePin;
        private readonly LeaderboardReward prize;
        private RankItemData? data;
        private string badge = "";

        public Step(SceneObject parent, string scorePin) : base(parent, "step")
        {
            this.scorePin = scorePin;
            prize = new LeaderboardReward(this) { Place = Place.TopRight(12, 0, 76, 60) };
            // Reads the row at the moment of the press, so the step may be given another player
            // later without a new handler.
            Clicked += () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIProfile, new ProfileProperties(data!.isMine, data.UserId));
        }

        public override string Caption => data is { } row ? TextBlock.Escape(row.playerName) : "";
        protected override float Near => 1.015f;
        protected override float Margin => 40;
        protected override object? Appearance => (data, badge);

        public void Show(RankItemData row)
        {
            // A row without a user has no profile to open, so it takes no presses.
            CatchesPointer = row.UserId != "";
            prize.How = $"FOR PLACE {row.rank}";
            prize.Init(row.Reward);
            // Set before the row is handed to Show, so that Appearance already has the new badge
            // when the row changes.
            badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(row.teamIconId, !row.isMine);
            Show(ref data, row);
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (data is not { } row) return;
            var (metal, radius) = (pen.Theme[LeagueRankItem.MetalOf(row.rank)], pen.Theme.Radius.M);
            if (row.isMine) pen.Chosen(box, radius);
            pen.Mown(box, radius, metal, 0.36f, 26);
            // The leader's hat stands over the edge.
            var (face, name) = ((box.Height - Foot) * 1.12f, new SKRect(box.Left, box.Bottom - Foot, box.Right, box.Bottom));
            var x = box.Left + box.Width * 0.36f;
            if (row.Face.Length > 0) pen.Figure(row.Face, x, name.Top, face);
            // Beside a face the badge is small and moved to the right; without one it takes the
            // place of the face, nearly as large.
            if (badge.Length > 0) pen.Figure(badge, row.Face.Length > 0 ? x + face * 0.42f : x, name.Top + 4, row.Face.Length > 0 ? 66 : face - 20);
            pen.Canvas.Save();
            // The name's plate has square corners, and the clip cuts them to the round ones of the
            // step. Restore ends it before the texts are drawn.
            using (var edge = Pen.Shape(path => path.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
            pen.Plate(name, 0, row.isMine ? pen.Theme[Role.Sun].Base : SKColors.White);
            pen.Canvas.Restore();
            LeagueRankItem.PaintRank(pen, box.Left + 42, box.Top + 42, row.rank);

            var right = box.Right - 16;
            // The score is drawn first because its width, with a gap of 12, decides how much is
            // left for the name.
            right -= pen.Text($"{Numbers.Grouped(row.totalPrize)} {{{scorePin}}}", right, name.MidY, Style.Tag, pen.Ink, Align.Right, 130) + 12;
            pen.Text(TextBlock.Escape(row.playerName), name.Left + 18, name.MidY, Style.Label, pen.Ink, max: right - name.Left - 18);

            var y = name.Top - 26;
            // Coins take the lower line and push y up by 36 for the gems; without coins the gems
            // stand on the lower line themselves.
            if (row.coinsReward > 0) y -= Money("coin", row.coinsReward);
            if (row.gemsReward > 0) Money("gem", row.gemsReward);

            float Money(string pin, int amount)
            {
                pen.Text($"{{{pin}}} {Numbers.Grouped(amount)}", box.Right - 16, y, Style.Tag, pen.Ink, Align.Right, 120);
                return 36;
            }
        }
    }
}
