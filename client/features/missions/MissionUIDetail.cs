using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What there is to do, how far it is done, and what it brings.</summary>
public sealed class MissionUIDetail : Widget
{
    public const float High = 262;

    /// <summary>Where the words begin, and what the rewards take of the lower line.</summary>
    private const float Left = 168, Prize = 250, Side = 28;

    private readonly Face face;
    private readonly Bar progress;
    private readonly Button claim;
    private MissionRecord? shown;
    private bool isDone;

    public MissionUIDetail(SceneObject parent, Action<MissionUIDetail> claimed) : base(parent, "mission")
    {
        OwnSize = new System.Numerics.Vector2(590, High);
        face = new Face(this) { Place = Place.Fill() };
        face.Clicked += Choose;
        progress = new Bar(this) { Place = Place.AlongBottom(44, 34, Side, Prize) };
        claim = new Button(this, "CLAIM", () => claimed(this), Role.Gain)
        {
            Place = Place.AlongBottom(68, 22, Side, Prize), Style = Style.Label, Name = "claim mission",
        };
        claim.Add<Breathing>();
    }

    public MissionRecord Mission => shown!;

    /// <summary>What is done wants to be claimed; to what is not, the card leads.</summary>
    private void Choose()
    {
        if (claim.ActiveSelf) claim.Click();
        else if (!isDone) MissionGuide.GoAndDo(Mission.Type);
    }

    /// <summary>Nobody asks for a reward twice.</summary>
    public bool MayClaim { set => claim.IsEnabled = value; }

    public void Init(MissionRecord mission, int done, bool isClaimed)
    {
        var target = Math.Max(1, mission.MissionMetadata?.X ?? 1);
        var isSame = shown?.Id == mission.Id;
        (shown, isDone) = (mission, isClaimed);
        face.Show(mission, isClaimed ? State.Claimed : done == target ? State.Ready : State.Open);
        claim.SetActive(done == target && !isClaimed);
        claim.IsEnabled = true;
        progress.SetActive(!claim.ActiveSelf);
        progress.Most = target;
        // What was done since he looked last is seen to move.
        if (isSame && done > progress.Value && progress.IsActive) progress.RunTo(done);
        else progress.Value = done;
        (progress.Text, progress.Role) = isClaimed ? ("DONE", Role.Gain) : ($"{done}/{target}", Role.Own);
    }

    private enum State { Open, Ready, Claimed }

    private sealed class Face(SceneObject parent) : TouchedPicture(parent, "card")
    {
        protected override Widget Whole => (Widget)Parent!;

        private MissionRecord? mission;
        private State state;

        public void Show(MissionRecord record, State now)
        {
            (mission, state) = (record, now);
            Repaint();
        }

        private static string PinOf(string reward) => reward switch { "coins" => "coin", "gems" => "gem", "spin" => "wheel", _ => "star" };

        public override string Caption => mission?.Name ?? "";
        protected override float Margin => 40;
        protected override object? Appearance => (mission, state);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (mission == null) return;
            if (state == State.Ready) pen.Chosen(box, pen.Theme.Radius.L);
            pen.Panel(box, PanelKind.Pad);
            pen.Figure(mission.ImgUrl, box.Left + 90, box.Top + 162, 134);
            // It leads to where it is done.
            if (state == State.Open) pen.Pin("play", box.Right - 44, box.Top + 42, 52);
            if (state == State.Claimed) pen.Pin("check", box.Left + 122, box.Top + 142, 70);
            pen.Text(string.Join("  ", mission.Rewards.Select(static reward => $"{{{PinOf(reward.ItemType)}}} {reward.Unit}")), box.Right - Side,
                box.Bottom - 58, Style.Heading, pen.Ink, Align.Right, Prize - Side - 16);
            // What there is to do stands large; its name and the trick to it are read by whoever wants to know more.
            var (x, most) = (box.Left + Left, box.Width - Left - Side);
            pen.Text(mission.Name.ToUpperInvariant(), x, box.Top + 36, Style.Tag, pen.Theme.Quiet.OnLight, max: most - 56);
            var deed = TextBlock.Lay(mission.Description.ToUpperInvariant(), Style.Label, width: most, height: 80, wrap: true);
            pen.Text(deed, x, box.Top + 54, Align.Left, most, pen.Ink);
            if (state == State.Open) pen.Text(MissionGuide.HowToDo(mission.Type), x, box.Top + 74 + deed.Height, Style.Note, pen.Theme.Quiet.OnLight, max: most);
        }
    }
}
