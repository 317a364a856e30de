using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A level of the academy: its number, what it teaches, the way to the next one, and a reward for whoever gets there.</summary>
public sealed class AcademyV2Reward : Widget
{
    private readonly Face face;
    private readonly Bar progressSlider;
    private readonly Button claim;

    public AcademyV2Reward(SceneObject parent, Action<int> claimed) : base(parent, "academy level")
    {
        OwnSize = new System.Numerics.Vector2(300, 520);
        face = new Face(this) { Place = Place.Fill() };
        progressSlider = new Bar(this) { Place = Place.AlongBottom(42, 28, 24, 24) };
        claim = new Button(this, "", () => claimed(milestone!.Level), Role.Gain) { Place = Place.AlongBottom(84, 16, 20, 20), Style = Style.Label, Name = "claim academy" };
    }

    private AcademyMilestone? milestone;

    public void SetData(AcademyMilestone level)
    {
        milestone = level;
        var me = UserSession.Instance;
        var isReached = level.Level <= me.AcademyLevel;
        var reward = level.AcademyRewards.LastOrDefault();
        var canClaim = IsWaiting(level);
        face.Show(level, isReached, level.Level == me.AcademyLevel);
        claim.SetActive(canClaim);
        if (reward != null) claim.Text = $"CLAIM {(reward.ItemType == "gems" ? "{gem}" : "{coin}")} {reward.Unit}";
        var next = DataContainer.Instance.academyHolder.GetLevelXp(level.Level);
        progressSlider.SetActive(!canClaim && level.Level == me.AcademyLevel && next > 0);
        (progressSlider.Most, progressSlider.Value, progressSlider.Text) = (Math.Max(1, next), me.AcademyXp, $"{me.AcademyXp}/{next}");
    }

    /// <summary>Whether the player has got so far and not taken his reward yet.</summary>
    public static bool IsWaiting(AcademyMilestone level) => level.Level > 1 && level.Level <= UserSession.Instance.AcademyLevel && level.AcademyRewards.Count > 0
        && !UserSession.Instance.myUser.AcademyLevelClaimed.Contains(level.Level);

    private sealed class Face(SceneObject parent) : PaintedWidget(parent, "card")
    {
        private AcademyMilestone? level;
        private bool isReached, isNow;

        public void Show(AcademyMilestone of, bool reached, bool now)
        {
            (level, isReached, isNow) = (of, reached, now);
            Repaint();
        }

        public override string Caption => $"LEVEL {level?.Level}";
        protected override float Margin => 50;
        protected override object? Appearance => (level, isReached, isNow);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (level == null) return;
            if (isNow) pen.Chosen(box, pen.Theme.Radius.L);
            var role = isReached ? Role.Paper : Role.Ink;
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[role], 10);
            var window = new SKRect(face.Left + 16, face.Top + 62, face.Right - 16, face.Top + 272);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[isReached ? Role.Sky : Role.Slate], 0.5f);
            var kind = AcademyPerks.KindOf(level);
            pen.Pin(AcademyPerks.PinOf(kind), window.MidX, window.MidY, 150, tone: isReached ? null : pen.Theme[Role.Slate]);
            pen.Text($"LEVEL {level.Level}", face.MidX, face.Top + 34, Style.Heading, isReached ? pen.Ink : SKColors.White, Align.Centre, face.Width - 40);
            var text = level.AcademyRewards.LastOrDefault()?.DisplayName ?? "WHERE EVERYBODY BEGINS";
            if (char.IsDigit(text[0])) text = "+" + text;
            var words = TextBlock.Lay(text, Style.Tag, 27, face.Width - 44, 0, wrap: true);
            pen.Text(words, face.Left + 22, face.Top + 292, Align.Centre, face.Width - 44, isReached ? pen.Ink : pen.Theme.Quiet.OnDark);
            if (!isReached) pen.Pin("lock", face.MidX, face.Bottom - 58, 76);
            else if (!isNow) pen.Pin("check", face.Right - 20, face.Top + 24, 64);
        }
    }
}
