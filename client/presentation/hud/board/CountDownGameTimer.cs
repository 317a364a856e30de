using Quorvale.Engine;

namespace Quorvale;

/// <summary>The clock of a decision, under the board. Its last three seconds are counted.</summary>
public sealed class CountDownGameTimer : Widget
{
    private const float bounceTime = 0.3f, scaleTo = 1.25f, Aside = 170, Low = 8, Rise = 20, LabelShownFor = 0.95f;
    private const int CountsFrom = 3;

    /// <summary>Where it stands: under the board, under the title of a choice, or over the map of the own field.</summary>
    public static readonly Place UnderBoard = Place.Top(226), UnderTitle = Place.Centre(0, 346), UnderCards = Place.Centre(440, -432), OverMap = Place.Centre(-420, 400);

    private readonly Countdown clock;
    private readonly Label text, reason;
    private IHudDisplayUpdate? hudDisplayUpdate;
    private float total;
    private int next;

    public CountDownGameTimer(SceneObject? parent) : base(parent, "decision clock")
    {
        OwnSize = new(240, 40);
        text = new Label(this, "", Style.Cheer, Colour.White) { Place = Place.Centre(), TextSize = 84, Outline = 8, Drop = 6, Name = "count" };
        clock = new Countdown(this) { Place = Place.Centre() };
        reason = new Label(this, "", Style.Tag, Colour.White) { Place = Place.Centre(0, -44), Outline = 5 };
        text.SetActive(false);
        SetActive(false);
    }

    /// <param name="resetHud">Banners go with it.</param>
    public void ShowTimer(bool on, bool resetHud = false)
    {
        SetActive(on);
        if (on) return;
        text.SetActive(false);
        next = 0;
        if (resetHud) hudDisplayUpdate?.ResetHud();
    }

    /// <summary>Counts "3", "2", "1" before this time has run out.</summary>
    public void StartTimer(float time, IHudDisplayUpdate hud)
    {
        (total, hudDisplayUpdate, next, reason.Text) = (time, hud, CountsFrom, "");
        clock.HasNumber = true;
        SetTimer(1);
    }

    /// <summary>Somebody else decides: it is said who, and nothing is counted aloud.</summary>
    public void StartWait(float time, string whom)
    {
        (total, next, reason.Text) = (time, 0, whom);
        clock.HasNumber = true;
    }

    /// <param name="fraction">What is left of all the time, from 1 to 0.</param>
    public void SetTimer(float fraction)
    {
        var left = fraction * total;
        clock.Set(left, total);
        if (next == 0 || left > next || left <= 0) return;
        Count(next.ToString());
        next--;
    }

    private void Count(string number)
    {
        clock.HasNumber = false;
        clock.CancelTweens();
        clock.Scale = 1;
        clock.Punch(scaleTo, bounceTime);
        text.CancelTweens();
        text.SetActive(true);
        // Cards may begin right below it.
        (text.Text, text.At, text.Opacity) = (number, new(Aside, Low), 1);
        text.SlideTo(new(Aside, Low + Rise), LabelShownFor);
        text.FadeTo(0, LabelShownFor).With(Eases.SineIn).Then(() => text.SetActive(false));
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
    }
}
