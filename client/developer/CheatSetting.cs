/*
 * Lets a developer type new balances and one legend's level and cards, sends them to the backend
 * and restarts the game. The constructor fills the fields from the session and the first legend,
 * and choosing another legend refills the last two. Each edit decides whether SAVE is enabled, and
 * SaveChanges then reads all fields by position.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Balances, and the level and cards of one legend. The backend does it only for developers; then the game begins anew.</summary>
public sealed class CheatSetting : Widget
{
    /// <summary>
    /// The order is a contract: the constructor, OnCharacterSelected and SaveChanges use these
    /// positions as bare indices, with 0 to 4 for balances, 5 for level and 6 for cards.
    /// </summary>
    private static readonly string[] Names = ["Coins", "Gems", "Academy level", "Trophies", "Tours", "Level", "Cards"];

    private readonly TextInput[] inputs = new TextInput[Names.Length];
    private readonly DropDown dropdown;
    private readonly Button save;

    private static UserSession Me => UserSession.Instance;
    private static List<CharacterFixedData> Legends => DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;

    public CheatSetting(SceneObject parent) : base(parent, "cheats")
    {
        for (var i = 0; i < Names.Length; i++)
        {
            _ = new Label(this, Names[i], Style.Label) { Place = Place.TopLeft(0, 20 + i * 92) };
            inputs[i] = new TextInput(this, Names[i], mostLetters: 9) { Place = Place.TopLeft(280, i * 92, 360, 80) };
            inputs[i].Changed += _ => CheckInputs();
        }
        dropdown = new DropDown(this, "legend") { Place = Place.TopLeft(700, 0, 560, 80) };
        // Options follow the order of Legends, so the chosen index also finds the legend.
        foreach (var legend in Legends) dropdown.Options.Add(new(legend.mCharacterName));
        dropdown.ValueChanged += OnCharacterSelected;
        save = new Button(this, "SAVE, AND BEGIN ANEW", () => _ = SaveChanges(), Role.Primary) { Place = Place.BottomRight(0, 0, 560, 96) };
        int[] now = [Me.Coins, Me.Gems, Me.AcademyLevel, Me.Trophy, Me.Tour.Count];
        for (var i = 0; i < now.Length; i++) inputs[i].Text = $"{now[i]}";
        if (Legends.Count > 0) OnCharacterSelected(0);
    }

    /// <summary>What the player does not have stands at nothing.</summary>
    private void OnCharacterSelected(int index)
    {
        var legend = Legends[index];
        (inputs[5].Text, inputs[6].Text) = legend.locked ? ("0", "0") : ($"{legend.level}", $"{legend.units}");
    }

    /// <summary>
    /// Empty text fails the parse and disables saving. Nine digits reach 999999999 at most, which
    /// still fits an int. The null check covers slots that the constructor has not filled yet.
    /// </summary>
    private void CheckInputs() => save.IsEnabled = inputs.All(static each => int.TryParse(each?.Text, out _));

    private async Task SaveChanges()
    {
        // Disabled before the request, so that a second press can't send it again.
        save.IsEnabled = false;
        var typed = inputs.Select(static each => int.Parse(each.Text)).ToArray();
        var legend = new InventoryCharacter { Id = Legends[dropdown.Value].id, Level = typed[5], Units = typed[6] };
        // Level 0 sends an empty list, so the typed cards go nowhere. Gems are passed before
        // coins, the reverse of the fields.
        await NetworkService.ApiService.UpdateCheatAsync(typed[5] > 0 ? [legend] : [], typed[1], typed[0], typed[2], typed[3], typed[4]);
        AppService.Instance.Restart();
    }
}
