/*
 * Advises the player to upgrade a legend before he plays in a harder tour. Tells decides whether
 * there is a reason, and if so opens the panel and returns true; the match then begins only if
 * PLAY runs the action handed over. UPGRADE or a tap on a face leads to that legend's page
 * instead, and closing the frame just hides the panel.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="tour">As the player counts them.</param>
public sealed class UpgradeFirstProperties(int tour, IReadOnlyList<CharacterFixedData> ready, Action play) : PanelProperties
{
    public int Tour { get; } = tour;
    public IReadOnlyList<CharacterFixedData> Ready { get; } = ready;
    public Action Play { get; } = play;
}

/// <summary>The coach at the gate of a harder tour: who of the squad may rise a level before the first match there, and the way to him.</summary>
public sealed class UpgradeFirstWindow : APanelController<UpgradeFirstProperties>
{
    private const string Told = "UpgradeFirst_";
    private const int MostShown = 4;

    private PopupFrame frame = null!;
    private Label words = null!;
    private Row faces = null!;

    /// <summary>Once for each tour, and only where an upgrade leaves enough for the match.</summary>
    public static bool Tells(int tour, int fee, Action play)
    {
        // Tours count from 1 here, so the first one never brings the advice.
        if (tour <= 1 || Preferences.GetInt(Told + tour) != 0) return false;
        var (me, legends) = (UserSession.Instance, DataContainer.Instance.allCharactersDataHolderObj);
        // The fee is set aside first: with 1000 coins and a fee of 300, an upgrade for 700 counts
        // and one for 701 does not. A legend without next level data drops out, as a comparison
        // with null is false.
        CharacterFixedData[] ready = [.. me.SquadFor(StadiumType.eOutdoor).Select(legends.GetCharacterById).OfType<CharacterFixedData>()
            .Where(each => each.IsUpgradable && each.nextLevelData?.Coins <= me.Coins - fee)];
        if (ready.Length == 0) return false;
        // Stored only when somebody is ready, so a tour passed without advice is checked again
        // next time.
        Preferences.Set(Told + tour, 1);
        UIFrame.Instance!.ShowPanel(nameof(UpgradeFirstWindow), new UpgradeFirstProperties(tour, ready, play));
        return true;
    }

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 980, 640, Leave);
        var coach = new MownGround(frame, Role.Sky) { Place = Place.TopLeft(64, 76, 180, 180) };
        new Image(coach, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = Place.Fill(4, 8, 4, 0), Radius = Theme.Current.Radius.L };
        words = new Label(frame, "", Style.Body) { Place = Place.TopLeft(276, 76, 640, 180), Wrap = true, Align = Align.Left };
        faces = new Row(frame) { Place = Place.Top(284), Gap = 24 };
        var buttons = new Row(frame) { Place = Place.Bottom(44), Gap = 24 };
        new Button(buttons, "PLAY", OnPlay, Role.Secondary) { Name = "play without upgrade" };
        // Takes the first ready legend in squad order; Tells never opens the panel with an empty
        // list.
        new Button(buttons, "UPGRADE", () => OnUpgrade(Properties!.Ready[0]), Role.Primary) { Name = "upgrade first" };
    }

    protected override void OnPropertiesSet()
    {
        var (tour, ready) = (Properties!.Tour, Properties.Ready);
        frame.Title = $"WELCOME TO TOUR {tour}";
        words.Text =
            $"Opponents here are stronger. {(ready.Count == 1 ? $"{ready[0].mCharacterName} is" : $"{Numbers.Counted(ready.Count, "legend")} of yours are")} ready for an upgrade. Do that first?";
        // Clears the faces of an earlier showing, over a copy, since destroying a child may change
        // the list being walked.
        foreach (var child in faces.Children.ToArray()) child.Destroy();
        foreach (var legend in ready.Take(MostShown)) new PlayerIconCard(faces, legend, OnUpgrade);
        // With six ready legends, four cards are followed by +2.
        if (ready.Count > MostShown) new Label(faces, $"+{ready.Count - MostShown}", Style.Title, Colour.Quiet);
    }

    private void OnUpgrade(CharacterFixedData legend)
    {
        Leave();
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
    }

    private void OnPlay()
    {
        // The panel is hidden before the match begins, so it does not stay above what Play opens.
        Leave();
        Properties!.Play();
    }

    private void Leave() => UIFrame.Instance!.HidePanel(ScreenId);
}
