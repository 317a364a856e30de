using Quorvale.Engine;

namespace Quorvale;

/// <summary>A row of legends over the match, of whom some are to be chosen.</summary>
public abstract class CardSelectionController : Widget
{
    private readonly List<CharacterStatUI> activeCharacterStatUIs = [];
    private readonly List<CharacterStatUI> selected = [];
    private readonly Button confirm;
    private readonly Label hint;
    private readonly string task;
    private double chosenAt;

    protected int maxSelection { get; }

    /// <param name="maxSelection">How many are to be chosen.</param>
    protected CardSelectionController(SceneObject parent, string title, string task, int maxSelection, PitchConditionsManager pitch,
        IEnumerable<CharacterSharedData> legends, Func<CharacterId, string>? figuresOf = null) : base(parent, "selection")
    {
        Place = Place.Fill();
        (this.maxSelection, this.task) = (maxSelection, task);
        // Whoever stands behind the cards is not what one looks at now.
        _ = new Veil(this) { Strength = 0.8f };
        new Cheer(this, title, 92) { Place = Place.Centre(0, 446) }.Jump();
        hint = new Label(this, task, Style.Body, Colour.White) { Place = Place.Centre(0, -398), Outline = 5 };
        // Three words may hang below a card.
        var row = new Row(this) { Place = Place.Centre(0, 52), Gap = 36 };
        foreach (var legend in legends)
        {
            var card = new CharacterStatUI(row, legend, pitch, figures: figuresOf?.Invoke(legend.mCharacterId) ?? "");
            card.Legend.Clicked += () => OnSelect(card);
            activeCharacterStatUIs.Add(card);
        }
        confirm = new Button(this, "READY!", OnNext, Role.Primary) { Place = Place.Centre(0, -474, 360, 108), Style = Style.Title, Name = "confirm selection" };
        confirm.SetActive(false);
        parent.Get<CommentaryLine>()?.MakeRoomFor(this, 20);
        CardShake();
    }

    /// <summary>Who was chosen; the screen has done its work.</summary>
    public event Action? Confirmed;

    public void TellStanding(string words) => _ = new Label(this, words, Style.Heading, Colour.Sun) { Place = Place.Centre(0, -352), Outline = 5, Drop = 3 };

    protected bool IsFull => selected.Count == maxSelection;

    private const double DoubleClick = 0.45;

    /// <summary>Whoever is chosen can be left out again. A single choice moves to the next card, and a double click makes it final.</summary>
    private void OnSelect(CharacterStatUI card)
    {
        if (maxSelection == 1 && card.IsChosen && Time.RealNow - chosenAt < DoubleClick)
        {
            OnNext();
            return;
        }
        InvokeOnSelect(card);
        chosenAt = Time.RealNow;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.BatsmanBowlerSelection);
        CardShake();
    }

    private void OnNext()
    {
        if (!IsFull) return;
        var ids = selected.Select(static card => card.Who).ToArray();
        Confirmed?.Invoke();
        OnValidateSelection(ids);
    }

    /// <summary>The time is over: whoever is still missing comes in the order of the line-up.</summary>
    public void OnNextTimer()
    {
        // Who only named the second has named the pair of the line-up.
        if (maxSelection == 2 && selected is [var only] && only == activeCharacterStatUIs[1]) InvokeOnSelect(only);
        foreach (var card in activeCharacterStatUIs)
            if (!IsFull && !selected.Contains(card)) InvokeOnSelect(card);
        OnNext();
    }

    protected abstract void OnValidateSelection(CharacterId[] ids);

    private void InvokeOnSelect(CharacterStatUI card)
    {
        if (selected.Remove(card)) card.IsChosen = false;
        else if (maxSelection == 1 || !IsFull)
        {
            if (maxSelection == 1)
            {
                selected.ForEach(static each => each.IsChosen = false);
                selected.Clear();
            }
            selected.Add(card);
            card.IsChosen = true;
        }
        confirm.SetActive(IsFull);
        // Two of a kind differ in what only they can do.
        hint.Text = selected.Count > 0 && Legends.Get(selected[^1].Who) is { abilityDescription.Length: > 0 } legend
            ? $"{legend.abilityName.ToUpperInvariant()}: {legend.abilityDescription}" : task;
        if (maxSelection > 1) activeCharacterStatUIs.ForEach(each => each.Rank = selected.IndexOf(each) switch { 0 => "1ST", 1 => "2ND", _ => "" });
    }

    /// <summary>Cards call for attention as long as somebody is missing.</summary>
    private void CardShake() => activeCharacterStatUIs.ForEach(card => card.IsShaking = !IsFull && !card.IsChosen);
}
