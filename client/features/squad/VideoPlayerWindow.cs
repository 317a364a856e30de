/*
 * Plays a legend's film as a replay, with a card that tells what is to be seen. OnPropertiesSet
 * fills the card and then lets the base class go on; Fetch and Load supply it with the content of
 * the players and with the replay itself. All three start from the film in the properties, and the
 * window closes by its key or when the highlights end.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="words">What one sees in it.</param>
public sealed class VideoPlayerWindowProperty(LegendFilm film, string name, string words) : WindowProperties
{
    public LegendFilm Film { get; } = film;
    public string Name { get; } = name;
    public string Words { get; } = words;
}

/// <summary>What only a legend can do: he does it in a real ball, and beside it one reads what one sees. Then one is back on his page.</summary>
public sealed class VideoPlayerWindow : ReplayWindow<VideoPlayerWindowProperty>
{
    private Icon m_AbilityPreviewIcon = null!;
    private SpecialSign m_VideoPreviewIcon = null!;
    private Label m_VideoPreviewName = null!, m_VideoPreviewInfo = null!;

    protected override void Build()
    {
        var card = new Panel(Root) { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom, 760, 200) };
        m_AbilityPreviewIcon = new Icon(card, "star", 128) { Place = Place.Left(32) };
        // Lies on the same spot as the icon above, so OnPropertiesSet has to show just one of the
        // two.
        m_VideoPreviewIcon = new SpecialSign(card) { Place = Place.Left(32, 128, 128) };
        m_VideoPreviewName = new Label(card, "", Style.Heading) { Place = Place.TopLeft(184, 24, 540), Align = Align.Left };
        m_VideoPreviewInfo = new Label(card, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(184, 74, 540), Align = Align.Left, Wrap = true, TextSize = 26 };
        new KeyButton(Root, "x", UI_Close, Role.Danger) { Name = "close", Place = Place.TopRight(Theme.Current.Canvas.Side, 40) };
        BuildCover("Loading");
    }

    protected override void OnPropertiesSet()
    {
        var (legend, isAbility) = (Legends.Get(Properties!.Film.Legend), Properties.Film.Shows == VideoPlayerInfoType.Ability);
        m_AbilityPreviewIcon.Pin = legend.mAbilityType.ToString();
        m_AbilityPreviewIcon.SetActive(isAbility);
        m_VideoPreviewIcon.Show(legend);
        m_VideoPreviewIcon.SetActive(!isAbility);
        (m_VideoPreviewName.Text, m_VideoPreviewInfo.Text) = (Properties.Name.ToUpperInvariant(), Properties.Words);
        // Comes last, so that the card already speaks of this film when the base class takes over.
        base.OnPropertiesSet();
    }

    /// <summary>
    /// Gathers the looks of everybody on both sides, not just the legend's, as all of them may be
    /// on the field. The task is done when the manager has what it needs.
    /// </summary>
    protected override Task Fetch()
    {
        var (ours, theirs) = LegendFilm.SidesOf(Properties!.Film.Legend);
        return OnDemandResourceManager.Instance.Need([.. ours.characterSharedDataList.Concat(theirs.characterSharedDataList)
            .Select(static each => CharacterLook.ContentOf(Legends.Get(each.mCharacterId)))]);
    }

    protected override HighlightReplay Load()
    {
        var film = Properties!.Film;
        // The same match and side serve twice below, to pick the highlights and to set up the
        // stadium, so both speak of the same balls.
        var (match, side) = (film.ToMatch(), LegendFilm.SideOf(film.Legend));
        var replay = HighlightReplay.LoadStadiumToShowHighlights(match, side, [.. HighlightManager.Of(side, match)]);
        // The end of the highlights takes the same way out as the close key.
        replay.OnFinishInningHighlights += UI_Close;
        return replay;
    }
}
