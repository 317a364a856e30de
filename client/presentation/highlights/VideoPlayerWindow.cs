/*
 * Shows a legend's ability in a replayed ball, with its icon, name and description on a card in
 * the corner. Setting the properties fills the card and then hands over to ReplayWindow, which
 * raises the cover, awaits Fetch and calls Load. The cover goes when the first ball begins, and
 * the window closes itself when the innings has been played.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="film">Whose ability is shown, and the ball in which he uses it.</param>
public sealed class VideoPlayerWindowProperty(AbilityFilm film) : WindowProperties
{
    public AbilityFilm Film { get; } = film;
}

/// <summary>What a legend's ability does: he uses it in a real ball, and beside it one reads what one sees. Then one is back on his page.</summary>
public sealed class VideoPlayerWindow : ReplayWindow<VideoPlayerWindowProperty>
{
    private Icon m_AbilityPreviewIcon = null!;
    private Label m_AbilityName = null!, m_AbilityDescription = null!;

    protected override void Build()
    {
        // The words start at 184, which is the icon's 32 and 128 plus a gap of 24; 540 wide, they
        // end at 724 and leave 36 of the card's 760.
        var card = new Panel(Root) { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom, 760, 200) };
        m_AbilityPreviewIcon = new Icon(card, "star", 128) { Place = Place.Left(32) };
        m_AbilityName = new Label(card, "", Style.Heading) { Place = Place.TopLeft(184, 24, 540), Align = Align.Left };
        m_AbilityDescription = new Label(card, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(184, 74, 540), Align = Align.Left, Wrap = true, TextSize = 26 };
        new KeyButton(Root, "x", UI_Close, Role.Danger) { Name = "close", Place = Place.TopRight(Theme.Current.Canvas.Side, 40) };
        BuildCover("Loading");
    }

    protected override void OnPropertiesSet()
    {
        var legend = Legends.Get(Properties!.Film.Legend);
        m_AbilityPreviewIcon.Pin = legend.mAbilityType.ToString();
        (m_AbilityName.Text, m_AbilityDescription.Text) = (legend.abilityName.ToUpperInvariant(), legend.abilityDescription);
        // This starts the replay: without it the card would be filled, but nothing fetched or
        // played.
        base.OnPropertiesSet();
    }

    protected override Task Fetch()
    {
        // Both sides stand on the ground, so the looks of all their players are needed before Load
        // may run.
        var (ours, theirs) = AbilityFilm.SidesOf(Properties!.Film.Legend);
        return OnDemandResourceManager.Instance.Need([.. ours.characterSharedDataList.Concat(theirs.characterSharedDataList)
            .Select(static each => CharacterLook.ContentOf(Legends.Get(each.mCharacterId)))]);
    }

    protected override HighlightReplay Load()
    {
        var film = Properties!.Film;
        var (match, side) = (film.ToMatch(), AbilityFilm.SideOf(film.Legend));
        // The whole innings of that side is played, from a copy of its list of balls.
        var replay = HighlightReplay.LoadStadiumToShowHighlights(match, side, [.. HighlightManager.Of(side, match)]);
        // The end of the film and the close key take the same way out, and hiding the window
        // destroys the replay.
        replay.OnFinishInningHighlights += UI_Close;
        return replay;
    }
}
