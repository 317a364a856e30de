using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a level has changed: skills before and after, and what it was paid with.</summary>
/// <param name="Step">How many points his own shot or ball has now, if it made a step that nobody has told of yet; else 0.</param>
/// <param name="Next">Who could rise after him.</param>
public sealed record Gained(CharacterFixedData Legend, int[] Before, int[] After, int Xp, int Step, CharacterFixedData? Next);

/// <summary>
/// A level more: the moment for which one has collected. His cards fly into him, he leaps, light breaks out of him, and beside him is counted up
/// what he has gained. If his own shot or ball has made a step, he shows it. A click hurries on.
/// </summary>
public sealed class LegendRise : Widget
{
    private const int Flock = 8;
    private const float FirstCard = 0.15f, CardApart = 0.08f, Flight = 0.4f, Burst = 1.25f, Skills = 1.65f, SkillApart = 0.2f, Look = 0.7f, Show = 5.2f;
    private const float Aside = 430, Chance = 1.2f;

    private readonly BaseCharacterLoader stage;
    private readonly Widget light;
    private readonly Sunburst rays;
    private readonly PlayerLevelUpPopUpPanel step;
    private Widget? party;
    private Button? goOn;
    private Gained? gained;
    private double since;
    private Vector2 hand, handSize;

    /// <param name="light">Lies behind the stage.</param>
    public LegendRise(SceneObject parent, Widget light, BaseCharacterLoader stage) : base(parent, "level up")
    {
        (this.light, this.stage, Place, CatchesPointer) = (light, stage, Place.Fill(), true);
        _ = new Veil(light) { Strength = 0.55f };
        rays = new Sunburst(light, 2200) { Place = Place.Centre(-Aside, 40) };
        light.SetActive(false);
        step = new PlayerLevelUpPopUpPanel(this, End) { Place = Place.Centre(Aside, -90, 880, 440) };
        Clicked += Hurry;
        SetActive(false);
    }

    /// <summary>The light breaks out: from now on he has the new level.</summary>
    public event Action? Risen;

    /// <summary>All has been seen. With his experience the player's academy goes on; the next one is named if the player wants to see him rise, too.</summary>
    public event Action<CharacterFixedData?>? Over;

    /// <summary>When the experience leaves for the academy.</summary>
    public event Action<int>? Taught;

    /// <param name="from">Where his cards lie.</param>
    /// <param name="key">Where the key lies that has raised him: there it goes on to the next one.</param>
    public void Begin(Gained what, Vector2 from, Widget key)
    {
        Stop();
        (gained, since, hand, handSize) = (what, Time.RealNow, key.Middle, new Vector2(key.Width, key.Height));
        SetActive(true);
        MoveToFront();
        party = new Widget(this, "party") { Place = Place.Fill(), TakesInput = false };
        light.SetActive(true);
        light.Opacity = 0;
        light.FadeTo(1, 0.3f);
        rays.Tone = what.Legend.characterRarity == CharacterRarity.common ? Role.Own : PlayerCardInfo.RoleOf(what.Legend.characterRarity);
        rays.Scale = 0;
        stage.Rise(Burst);
        // Beside whatever the coins in the head have to say.
        party.After(FirstCard + Flight - 0.05f, static () => SoundManager.Instance.PlayBeside(nameof(SoundLibary.UIInteractionSounds.LegendRises)));
        for (var i = 0; i < Flock; i++) Fly(from, i);
        this.After(Burst, BreakOut);
    }

    /// <summary>Whoever leaves in the middle finds everything as it is now.</summary>
    public void Stop()
    {
        gained = null;
        this.CancelTweens();
        party.OrNull()?.Destroy();
        goOn.OrNull()?.Destroy();
        light.CancelTweens();
        light.SetActive(false);
        step.HideVariationBall();
        SetActive(false);
    }

    /// <summary>What he has seen once needn't be waited for.</summary>
    public void Hurry()
    {
        if (gained == null || Time.RealNow - since < Burst + 0.3f) return;
        if (step.ActiveSelf) step.GoOn();
        else if (gained.Step > 0) ShowStep();
        else End();
    }

    private Vector2 Chest => stage.Middle + new Vector2(0, 70);

    /// <summary>One of his cards, on a way of its own.</summary>
    private void Fly(Vector2 from, int number)
    {
        var card = new LegendCard(party!) { Place = Place.BottomLeft(0, 0, 232, 356).About(0.5f, 0.5f), Scale = 0, TakesInput = false };
        card.SetData(gained!.Legend, showNew: false);
        var start = from + new Vector2((number - Flock / 2f) * 70, 0);
        var bend = new Vector2(number % 2 == 0 ? -60 : 180, 420 - number % 3 * 260);
        card.Tween(Flight, share =>
        {
            card.At = Vector2.Lerp(start, Chest, share) + bend * MathF.Sin(share * MathF.PI);
            card.Scale = 0.5f * MathF.Min(1, share * 5) * (1 - 0.75f * share * share);
            card.Turn = (number % 2 == 0 ? 200 : -200) * share;
        }).With(Eases.SineIn).After(FirstCard + number * CardApart).Then(() =>
        {
            card.Destroy();
            stage.Take();
            rays.Scale = 0.35f + 0.2f * number / Flock;
        });
    }

    private void BreakOut()
    {
        if (gained is not { } what) return;
        Risen?.Invoke();
        SoundManager.Instance.PlayBeside(nameof(SoundLibary.CrowdChearupSounds.CrowdBoundary), 0.5f);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        rays.Tween(0.55f, 1, 0.35f, size => rays.Scale = size).With(Eases.BackOut);
        var flash = new Veil(party) { Role = Role.Paper, Strength = 0.6f, TakesInput = false };
        flash.FadeTo(0, 0.35f).Then(flash.Destroy);
        _ = new Confetti(party, 60 + 40 * (int)what.Legend.characterRarity);
        new Cheer(party, what.Legend.IsMaxed ? "MAX LEVEL!" : $"LEVEL {what.Legend.level}!", 190) { Place = Place.Centre(Aside, 330) }.Jump();
        var (names, pins) = (LegendSkills.NamesFor(what.Legend.isbatsman), LegendSkills.PinsFor(what.Legend.isbatsman));
        for (var i = 0; i < names.Length; i++)
            new SkillPlate(party!, names[i], pins[i], what.Before[i], what.After[i])
            {
                Place = Place.Centre(Aside, 140 - i * 112, 780, 98),
            }.Come(Skills - Burst + i * SkillApart);
        var told = Skills - Burst + names.Length * SkillApart + 0.4f;
        this.After(told, () => Taught?.Invoke(what.Xp));
        if (what.Next is { } next) this.After(Skills - Burst, () => OfferNext(next));
        this.After(told + (what.Next == null ? Look : Look + Chance), what.Step > 0 ? ShowStep : End);
    }

    private void OfferNext(CharacterFixedData next)
    {
        var key = new Button(this, $"NEXT: {next.mCharacterName.ToUpperInvariant()}", () => GoOnTo(next), Role.Primary)
        {
            Place = Place.BottomLeft(0, 0, handSize.X, handSize.Y).About(0.5f, 0.5f), At = hand, Name = "next legend",
        };
        key.Opacity = 0;
        key.FadeTo(1, 0.2f);
        goOn = key;
    }

    /// <summary>Not before he has shown what is new.</summary>
    private void GoOnTo(CharacterFixedData next)
    {
        if (gained is { Step: > 0 } && !step.ActiveSelf) ShowStep();
        else End(next);
    }

    /// <summary>His own shot or ball, by himself, for as long as one looks.</summary>
    private void ShowStep()
    {
        if (gained is not { Step: > 0 } what || step.ActiveSelf) return;
        this.CancelTweens();
        foreach (var plate in party!.Children.OfType<SkillPlate>().ToArray()) plate.Leave();
        // One thing is the next to do.
        if (goOn.OrNull() is { } key) key.Role = Role.Own;
        step.Open(what.Legend, what.Step);
        Again();

        void Again()
        {
            stage.ShowSignature();
            this.After(Show, Again);
        }
    }

    private void End() => End(null);

    private void End(CharacterFixedData? next)
    {
        if (gained == null) return;
        gained = null;
        goOn.OrNull()?.Destroy();
        this.CancelTweens();
        step.HideVariationBall();
        light.FadeTo(0, 0.25f).Then(() => light.SetActive(false));
        party!.FadeTo(0, 0.25f).Then(Stop);
        Over?.Invoke(next);
    }

    /// <summary>A skill that counts up from what it was.</summary>
    private sealed class SkillPlate : Panel
    {
        private readonly Label value;
        private readonly Bar bar;
        private readonly FlagMark more;
        private readonly Icon pin;
        private readonly int from, to;

        public SkillPlate(SceneObject parent, string skill, string sign, int from, int to) : base(parent, PanelKind.Float)
        {
            (this.from, this.to, Opacity) = (from, to, 0);
            pin = new Icon(this, sign, 78) { Place = Place.Left(16) };
            new Label(this, skill, Style.Label, Colour.White) { Place = Place.TopLeft(122, 14) };
            bar = new Bar(this, role: Engine.Role.Gain) { Place = Place.BottomLeft(122, 16, 460, 32), Most = 100, Value = from };
            value = new Label(this, $"{from}", Style.Hero, Colour.White) { Place = Place.Right(116), TextSize = 70 };
            more = new FlagMark(this, $"+{to - from}") { Place = Place.Right(20), Role = Engine.Role.Gain, Scale = 0 };
        }

        public void Come(float after)
        {
            var rest = Place.At;
            this.Tween(0.24f, share => (At, Opacity) = (rest + new Vector2(340 * (1 - share), 0), share)).With(Eases.CubicOut).After(after).Then(() =>
            {
                if (to == from) return;
                pin.Punch(1.4f, 0.35f);
                SoundManager.Instance.PlayBeside(nameof(SoundLibary.UIInteractionSounds.CheckMarkOnLevelUpdated), 0.6f);
                more.ScaleTo(1, 0.3f).With(Eases.BackOut).After(0.15f);
                this.Tween(from, to, 0.4f, skill => (bar.Value, value.Text) = (skill, $"{(int)MathF.Round(skill)}")).Then(() => value.Punch(1.25f, 0.25f));
            });
        }

        public void Leave()
        {
            this.CancelTweens();
            this.FadeTo(0, 0.2f).Then(Destroy);
        }
    }
}
