/*
 * Shows how a player's division has changed, on one page of the window that closes a week. The
 * constructor builds the page hidden; the window makes it visible and then calls
 * ShowPromotionDemotionPanel, which compares old and new division and sets texts, places and
 * movements by the result. Badges, names and ladder are used again at each showing, while headline
 * and confetti are made anew. The room belongs to the window and is only recoloured here, and the
 * button hands control back through tapToContinue.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the player goes after a week: from the old badge to the new one, and along the ladder of all leagues.</summary>
public sealed class LeagueDivisionPromotionDemotion : Widget
{
    /// <summary>
    /// Aside is how far the old badge stands left of the middle, and the new one right of it.
    /// </summary>
    private const float SecondsOfBlend = 2.5f, Aside = 250;

    private readonly Room room;
    private readonly LeagueLogoController oldLogo, newLogo;
    private readonly Label oldName, newName, outcome;
    private readonly Icon arrow;
    private readonly LeagueProgressView ladder;
    /// <summary>
    /// Both are null until a showing makes them, and the confetti is made only for a rise.
    /// </summary>
    private Cheer? promotionDemotionText;
    private Confetti? paper;

    /// <param name="room">It takes the colour of the new league.</param>
    public LeagueDivisionPromotionDemotion(SceneObject parent, Room room, Action tapToContinue) : base(parent, "change")
    {
        this.room = room;
        Place = LeaguePage.Centred;
        oldLogo = new LeagueLogoController(this, 190) { Place = Place.Top(124, x: -Aside) };
        oldName = Name(-Aside);
        arrow = new Icon(this, "up", 90) { Place = Place.Top(219, 90, 90).About(0.5f, 0.5f), Turn = -90 };
        newLogo = new LeagueLogoController(this, 190) { Place = Place.Top(124, x: Aside) };
        newName = Name(Aside);
        outcome = new Label(this, "", Style.Heading, Colour.Sun) { Place = Place.Top(362), Outline = 5 };
        ladder = new LeagueProgressView(this) { Place = Place.Top(426) };
        new LeagueClock(this) { Place = Place.BottomLeft(20, -26, 400, 104), IsFestive = true };
        new Button(this, "CONTINUE", tapToContinue, Role.Primary) { Place = Place.BottomRight(20, -26), Name = "see prize" };
        SetActive(false);

        Label Name(float x) => new(this, "", Style.Label, Colour.White) { Place = Place.Top(314, 460, 46, x), Outline = 5 };
    }

    public void ShowPromotionDemotionPanel(Leagues lastLeague, Division lastDivision, Leagues currentLeague, Division currentDivision)
    {
        // The league is compared first and the division only within the same league: league 2,
        // division 1 against league 1, division 5 gives a positive number, a rise.
        var way = (currentLeague, currentDivision).CompareTo((lastLeague, lastDivision));
        oldLogo.SetLeagueLogo(lastLeague, lastDivision);
        oldName.Text = LeagueNames.Title(lastLeague, lastDivision);
        newLogo.SetLeagueLogo(currentLeague, currentDivision);
        newName.Text = LeagueNames.Title(currentLeague, currentDivision);
        // Who stays has only one.
        foreach (var part in new Widget[] { oldLogo, oldName, arrow }) part.SetActive(way != 0);
        (newLogo.Place, newName.Place) = way == 0 ? (Place.Top(124), Place.Top(314, 460, 46)) : (Place.Top(124, x: Aside), Place.Top(314, 460, 46, Aside));
        // The page outlives a showing, so headline and confetti of the one before must go, or they
        // would lie under the new ones.
        promotionDemotionText.OrNull()?.Destroy();
        paper.OrNull()?.Destroy();
        promotionDemotionText = new Cheer(this, way > 0 ? currentLeague != lastLeague ? "PROMOTED TO NEXT LEAGUE" : "PROMOTED TO NEXT DIVISION"
            : way < 0 ? "DEMOTED TO PREVIOUS DIVISION"
            : "STAY IN DIVISION", 84, way < 0 ? Role.Paper : Role.Primary)
        {
            Place = Place.Top(10),
        };
        promotionDemotionText.Jump();
        // Steps are counted for a rise only. With 0 or 1 the outcome leaves out how many divisions
        // were climbed at once.
        var steps = way > 0 ? DivisionsUp(lastLeague, lastDivision, currentLeague, currentDivision) : 0;
        outcome.Text =
            $"{(way > 0 ? "PROMOTED TO" : way < 0 ? "DEMOTED TO" : "RETAIN TO")} {currentLeague.ToString().ToUpperInvariant()} LEAGUE{LeagueNames.Numeral(currentDivision)}{(steps > 1 ? $", {steps} DIVISIONS AT ONCE" : "")}";
        oldLogo.Opacity = 0.55f;
        if (way != 0) arrow.ComeFrom(-120, 0);
        // The badge stands at full size after an earlier showing; without this reset it would not
        // grow again.
        newLogo.Scale = 0;
        newLogo.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(0.5f);
        ladder.SetProgress(currentLeague, currentDivision, lastLeague);
        // The room keeps the old league's colour for 1.25 seconds, half the blend, and changes
        // only if the league does.
        if (currentLeague != lastLeague) this.After(SecondsOfBlend / 2, () => room.Tone = LeagueNames.GetLeaguePanelColor(currentLeague));
        // Confetti, sound and haptics are for a rise; who stays or falls is done here.
        if (way <= 0) return;
        paper = new Confetti(this, 120);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
    }

    /// <summary>The best of a division climb faster.</summary>
    private static int DivisionsUp(Leagues from, Division fromDivision, Leagues to, Division toDivision)
    {
        // Within one league the difference is the answer. Across leagues it may be negative until
        // the loop adds the divisions of each league left behind: from league 1, division 3 to
        // league 2, division 1, with five divisions in league 1, it is 1 - 3 + 5 = 3.
        var up = (int)toDivision - (int)fromDivision;
        // The new league itself is not added, as its divisions are already in the difference.
        // TopDivisionOf answers 5 for a league without settings.
        for (var league = from; league < to; league++) up += (int)LeagueApiFetch.Instance!.TopDivisionOf(league);
        return up;
    }
}
