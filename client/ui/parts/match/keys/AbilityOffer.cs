using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Offers a legend's ability: its key slides in, then its name and what it does unfold beside it.</summary>
public sealed class AbilityOffer : Widget
{
    /// <summary>Between the stick and what is told of the rival's ability.</summary>
    public static readonly Place UsualPlace = Place.Left(48, y: -BelowMiddle);

    public const string Named = "ability offer";

    private const float BelowMiddle = 111, Wide = 144;

    /// <summary>From the lower edge of the screen: what stands there is clear of it.</summary>
    public static float UpperEdge => Game.Service<Canvases>().Units.Y / 2 - BelowMiddle + Wide / 2 + 8;

    private const float BesideKey = 100, Away = -500, High = 104, Line = 30, SecondsToUnfold = 0.3f, SecondsToRead = 4;

    /// <summary>Further on the striker stands.</summary>
    private const float LeftOfStriker = 440;

    private readonly Action pressed;
    private readonly AbilityKey key;
    private readonly Panel note;
    private readonly Label name, description;
    private Vector2 rest;
    private bool isOpen, isFolded, showAbilityEffect = true;

    public AbilityOffer(SceneObject? parent, Action pressed) : base(parent, Named)
    {
        this.pressed = pressed;
        OwnSize = new Vector2(Wide);
        note = new Panel(this, PanelKind.Float) { Place = Place.Left(84, 300, High).About(0, 0.5f) };
        name = new Label(note, "", Style.Heading, Colour.Sun) { Place = Place.TopLeft(BesideKey, 12) };
        description = new Label(note, "", Style.Note, Colour.White) { Place = Place.BottomLeft(BesideKey, 14), Align = Align.Left };
        key = new AbilityKey(this, "fire", pressed) { Charge = 1, Name = "ability key" };
        key.PointedAt += ReadAgain;
        SetActive(false);
    }

    /// <summary>A lesson speaks of it: there its words stay, and no key is named.</summary>
    public bool HasCap { get; set => (field, key.HasCap, key.Charge) = (value, value, 1); } = true;

    public void Show(CharacterFixedData legend, AbilityType ability)
    {
        if (rest == default) rest = At;
        this.CancelTweens();
        note.CancelTweens();
        isOpen = true;
        (key.Pin, name.Text, description.Text) = (ability.ToString(), legend.abilityName.ToUpperInvariant(), legend.abilityShortDescription.ToUpperInvariant());
        var isLong = TextBlock.Lay(description.Text, Style.Note).Width > LeftOfStriker;
        (description.Wrap, description.Size) = (isLong, isLong ? new Vector2(LeftOfStriker, 0) : default);
        note.Size = new Vector2(BesideKey + MathF.Max(name.DesiredSize.X, isLong ? LeftOfStriker : description.DesiredSize.X) + 28,
            isLong ? High + Line : High);
        SetActive(true);
        note.SetActive(legend.abilityName.Length > 0);
        (note.LocalScale, At) = (new Vector3(0, 1, 1), rest + new Vector2(Away, 0));
        // Nobody reads squeezed letters: they come once there is room. A lesson may stop the time meanwhile.
        name.Opacity = description.Opacity = 0;
        var (told, isKnown) = (Read + ability, HasCap && Preferences.GetInt(Read + ability) >= EnoughToKnow);
        isFolded = isKnown;
        if (HasCap && !isKnown) Preferences.Set(told, Preferences.GetInt(told) + 1);
        SlideTo(rest, 0.3f).With(Eases.SineOut).InRealTime().Then(() => { if (!isKnown) Unfold(true).Then(() => { if (HasCap) note.After(SecondsToRead, Fold); }); });
    }

    private const string Read = "AbilityRead_";

    /// <summary>So many times it says what it does; from then on only to who points at it.</summary>
    private const int EnoughToKnow = 6;

    /// <summary>Nobody reads squeezed letters: they come once there is almost room for them.</summary>
    private Tween Unfold(bool on) => note.Tween(SecondsToUnfold, share =>
    {
        var open = on ? share : 1 - share;
        note.LocalScale = new Vector3(open, 1, 1);
        name.Opacity = description.Opacity = Math.Clamp((open - 0.8f) / 0.2f, 0, 1);
    }).InRealTime();

    /// <summary>Its words are read: the key alone stays, and whoever points at it reads them again.</summary>
    private void Fold()
    {
        if (!isOpen || isFolded) return;
        isFolded = true;
        Unfold(false);
    }

    private void ReadAgain()
    {
        if (!isOpen || !isFolded) return;
        isFolded = false;
        note.CancelTweens();
        Unfold(true).Then(() => note.After(SecondsToRead, Fold));
    }

    /// <summary>As if somebody had pressed its key, which may still be on its way.</summary>
    public void Take() => pressed();

    /// <summary>The charge is full: once the key swells, and then not before the next one.</summary>
    public void AnimateAbilityButton()
    {
        if (!showAbilityEffect) return;
        showAbilityEffect = false;
        key.CancelTweens();
        key.Punch(1.5f, 0.5f);
    }

    /// <summary>Pressed: the key leaps up and is gone.</summary>
    public void Fire()
    {
        (isOpen, showAbilityEffect) = (false, true);
        note.SetActive(false);
        if (IsActive) key.Punch(1.5f, 0.18f).Then(() => SetActive(false));
    }

    /// <summary>The time for it is over.</summary>
    public void Leave()
    {
        if (!isOpen) return;
        isOpen = false;
        note.SetActive(false);
        SlideTo(rest + new Vector2(Away, 0), 0.3f).With(Eases.SineIn).Then(() => SetActive(false));
    }
}
