/*
 * Shows a player's five best legends and, in his own profile, lets him swap one for another. A
 * touch reaches OnCharacterSelected, and Select then switches between the hint and the list of
 * candidates. Choosing a candidate runs OnSwapCharacter, which sends the five to the backend and,
 * on a reply, stores them in the session and updates the picture. The chosen place is the state
 * that these steps share.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The best five, as others see them. In his own profile a player can give the place of whoever is touched to another legend.</summary>
public sealed class EditCharacter : Widget
{
    private readonly ProfileCharacterManager manager;
    private readonly Label hint;
    private readonly ScrollView swapTopCharacters;
    private readonly Row contentObj;
    /// <summary>
    /// An index into the five, or -1 while no place is chosen.
    /// </summary>
    private int currentSelectedCharacter = -1;
    private bool isSaving, isMine;

    public EditCharacter(SceneObject parent) : base(parent, "best five")
    {
        Place = Place.Fill();
        manager = new ProfileCharacterManager(this, OnCharacterSelected);
        hint = new Label(this, "CLICK A LEGEND TO SWAP", Style.Label, Colour.White) { Place = Place.Bottom(62), Outline = 5 };
        swapTopCharacters = new ScrollView(this, isVertical: false) { Place = Place.AlongBottom(180, -16) };
        contentObj = new Row(swapTopCharacters) { Gap = 16, Padding = new Insets(48, 10, 48, 20), Along = Lean.Middle };
    }

    private static UserSession Me => UserSession.Instance;
    private static CharacterFixedDataHolder All => DataContainer.Instance.allCharactersDataHolderObj;

    /// <param name="isMyProfile">Nobody else changes them.</param>
    public void Show(IEnumerable<TopCharacter> five, bool isMyProfile)
    {
        isMine = isMyProfile;
        manager.Init(five);
        Select(-1);
    }

    public void ResetData() => manager.ResetData();

    /// <returns>Whether the player was about to choose somebody.</returns>
    public bool StopChoosing()
    {
        if (!IsActive || currentSelectedCharacter < 0) return false;
        Select(-1);
        return true;
    }

    private void OnCharacterSelected(int place)
    {
        // Touches are ignored in somebody else's profile, and on a place for which the player has
        // no legend yet.
        if (!isMine || place >= Me.Top5Character.Count) return;
        // Touching the chosen place again lets go of it.
        Select(place == currentSelectedCharacter ? -1 : place);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
    }

    private void Select(int place)
    {
        currentSelectedCharacter = place;
        manager.EnableSelection(place);
        hint.SetActive(isMine && place < 0);
        swapTopCharacters.SetActive(place >= 0);
        // Built afresh at each choice, because whoever is already among the five is left out and a
        // swap changes who that is.
        if (place >= 0) GenerateAvailablePlayerList();
    }

    private void GenerateAvailablePlayerList()
    {
        foreach (var child in contentObj.Children.ToArray()) child.Destroy();
        foreach (var legend in All.CharacterFixedDataList.Where(static each => !each.locked && Me.Top5Character.TrueForAll(top => top.Id != each.id))
            .OrderByDescending(static each => each.level))
            new PlayerIconCard(contentObj, legend, each => _ = OnSwapCharacter(each), showsLevel: true);
        // Few stand in the middle.
        contentObj.Size = default;
        // At least as wide as the view, so that the middle lean has room to work. In a view of
        // 1000, content of 600 gets a row of 1000 and is centred, while content of 1400 keeps its
        // width and scrolls.
        contentObj.Size = new(Math.Max(swapTopCharacters.Width, contentObj.DesiredSize.X), 0);
        swapTopCharacters.Offset = 0;
    }

    private async Task OnSwapCharacter(CharacterFixedData legend)
    {
        // One swap at a time: a press during a save is dropped.
        if (isSaving || currentSelectedCharacter < 0) return;
        isSaving = true;
        // The place is kept in a local, since the player may touch another one while the reply is
        // awaited.
        var (place, five) = (currentSelectedCharacter, Me.Top5Character);
        five[place] = new TopCharacter { Id = legend.id, Level = legend.level };
        var reply = await NetworkService.ApiService.SetPlayerDetailGeneric(new User { Inventory = new Inventory { TopCharacters = { five } } },
            ProfileUpdateFilter.TopCharacters, Trouble.Or("Please try again"));
        isSaving = false;
        if (reply == null) return;
        Me.Top5Character = five;
        Me.Save();
        // The session is saved above even if the widget is gone by now; only what follows needs it
        // alive.
        if (IsDestroyed) return;
        manager.SwapCharacter(place, legend, legend.level);
        Select(-1);
    }
}
