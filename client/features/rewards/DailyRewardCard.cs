using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A day with its gift. The next one is the largest, and whoever or whatever it brings lives in it; the key to it lies below.</summary>
public sealed class DailyRewardCard : Widget
{
    private static readonly Vector2 Star = new(404, 690), Small = new(220, 570), Equal = new(244, 600);

    private readonly Face face;
    private readonly Button claim;
    private readonly TimerPlate clock;
    private Widget? living;

    public DailyRewardCard(SceneObject parent, int day, Action claimed) : base(parent, $"day {day}")
    {
        face = new Face(this, day, () => claim!.Click()) { Place = Place.Fill(0, 0, 0, 40) };
        clock = new TimerPlate(this);
        claim = new Button(this, "CLAIM", claimed, Role.Gain) { Style = Style.Title, Name = "claim day" };
        claim.Add<Breathing>();
        new Shine(claim);
    }

    /// <summary>How long until it can be opened.</summary>
    public string Wait
    {
        set
        {
            clock.Text = value;
            clock.SetActive(value.Length > 0);
        }
    }

    public bool MayClaim { set => claim.IsEnabled = value; }

    /// <param name="more">So much higher than usual.</param>
    /// <param name="hasStar">One of the days is larger than all others.</param>
    public void SetRewardType(DailyRewardItem[] rewards, bool isClaimed, bool isNext, bool isStar, float more, bool hasStar)
    {
        Size = (isStar ? Star : hasStar ? Small : Equal) + new Vector2(0, isStar ? more : more / 2);
        living.OrNull()?.Destroy();
        // The frame of the one that waits needs room beside it.
        face.Place = Place.Fill(isNext ? 10 : 0, 0, isNext ? 18 : 0, 40);
        claim.Place = Place.AlongBottom(100, 0, 30, 38);
        face.Show(rewards, isClaimed, isNext, isStar);
        living = isStar && rewards is [var first, ..] ? Bring(GainWords.Of(first.RewardType, first.RewardItem, 1)) : null;
        face.IsAlive = living != null;
        Wait = "";
        // Whoever lives there stands behind it.
        clock.MoveToFront();
        clock.Place = Place.Bottom(40 + face.Foot + 6);
        claim.SetActive(isNext);
        claim.IsEnabled = true;
    }

    private Widget? Bring(Gain? gain)
    {
        if (gain == null || !GainWords.StandsOnStage(gain)) return null;
        var window = new Widget(this, "who or what it is") { Place = Place.Fill(14, 68, 14, 40 + 10 + face.Foot), Clips = true, TakesInput = false };
        var stage = new BaseCharacterLoader(window) { Place = Place.Fill(-260, -50, -260, -150) };
        var item = GainWords.ItemOf(gain);
        switch (gain.Type)
        {
            case RewardType.bat: stage.LoadGearBat(item!.AssetUrl); break;
            case RewardType.ball: stage.LoadGearBall(item!.AssetUrl); break;
            case RewardType.gear_bundle: stage.LoadGearBat(GainWords.GearOf(gain).First(static each => each.ItemClass == "batting").AssetUrl); break;
            case RewardType.taunt: stage.ShowTauntQuietly(item!.AssetUrl); break;
            case RewardType.character: stage.LoadCharacter(GainWords.LegendOf(gain)!); break;
            default: stage.LoadCharacter(GainWords.LegendOf(gain)!, GainWords.ClothesOf(gain)); break;
        }
        return window;
    }

    /// <summary>What a day brings: behind the yellow frame it waits, under the tick it has been taken.</summary>
    /// <param name="claim">Whoever presses what waits for him wants to have it, not to read of it.</param>
    private sealed class Face(SceneObject parent, int day, Action claim) : TouchedPicture(parent, $"day {day}")
    {
        private RewardLook? gift;
        private Action? explain;
        private bool isClaimed, isNext, isStar, isAlive;
        private string name = "", kind = "";

        public override string Caption => $"DAY {day}";
        protected override float Margin => 40;

        /// <summary>Clearly nearer, or its words would only seem to stand askew.</summary>
        protected override float Near => 1.05f;
        protected override object? Appearance => (day, gift, name, kind, isClaimed, isNext, (isStar, isAlive));

        /// <summary>It stands there itself: only the light is painted.</summary>
        public bool IsAlive { set => Show(ref isAlive, value); }

        /// <summary>How much the words take; the key lies over the lower edge of the one that waits.</summary>
        public float Foot => Below + (isStar ? 124 : 96);

        private float Below => isNext ? 56 : 0;

        /// <param name="rewards">The first one stands for the day.</param>
        /// <param name="isStar">It has room for larger words.</param>
        public void Show(DailyRewardItem[] rewards, bool isClaimed, bool isNext, bool isStar)
        {
            var reward = rewards.FirstOrDefault();
            (this.isClaimed, this.isNext, this.isStar, CatchesPointer) = (isClaimed, isNext, isStar, true);
            gift = reward == null ? null : RewardLook.Of(reward.RewardType, reward.RewardItem, 1);
            var gain = reward == null ? null : GainWords.Of(reward.RewardType, reward.RewardItem, 1);
            var joins = gain?.Type == RewardType.character && gift!.Legend is { locked: true };
            name = joins ? $"NEW PLAYER : {gift!.Text.ToUpperInvariant()}" : gift?.Text ?? "";
            kind = gain switch
            {
                null => "", _ when !isClaimed && GainWords.IsHeld(gain) => "COINS INSTEAD",
                { Type: RewardType.character } when !joins && !isClaimed => "MORE CARDS",
                { Type: RewardType.character } => GainWords.IntroductionOf(gain),
                // Briefly: TAUNT + EMOJI.
                _ when rewards.Length > 1 => string.Join(" + ", rewards.Select(static each => GainWords.Of(each.RewardType, each.RewardItem, 1)).OfType<Gain>()
                    .Select(static each => each.Type.ToString().Replace('_', ' ').ToUpperInvariant())),
                { Type: RewardType.chest } => "CARDS + COINS", _ => GainWords.KindOf(gain),
            };
            Clicked -= explain;
            explain = reward == null ? null : isNext ? claim : () => Showcase.Explain(reward.RewardType, reward.RewardItem, 1, $"DAY {day} REWARD",
                isClaimed ? "" : $"UNLOCKS AT DAY {day}", UIController.UIWindowName.DailyRewardInfoWindow);
            Clicked += explain;
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 10);
            pen.Text($"DAY {day}", face.MidX, face.Top + 36, Style.Heading, pen.Ink, Align.Centre, face.Width - 20);
            var window = new SKRect(face.Left + 14, face.Top + 68, face.Right - 14, face.Bottom - Foot);
            if (isAlive) pen.Mown(window, pen.Theme.Radius.M, pen.Theme[gift!.Rarity], 0.5f);
            else gift?.Paint(pen, window);
            var words = TextBlock.Lay(name, isStar ? Style.Heading : Style.Tag, 0, face.Width - 24, 58, wrap: !isStar);
            pen.Text(words, face.Left + 12, face.Bottom - Below - (isStar ? 84 : 63) - words.Height / 2, Align.Centre, face.Width - 24, pen.Ink);
            pen.Text(kind, face.MidX, face.Bottom - Below - (isStar ? 34 : 20), isStar ? Style.Body : Style.Note,
                pen.Theme.Quiet.OnLight, Align.Centre, face.Width - 20);
            if (!isClaimed) return;
            pen.Plate(window, pen.Theme.Radius.M, pen.Ink.WithAlpha(110));
            pen.Pin("check", window.MidX, window.MidY, 130);
        }
    }
}
