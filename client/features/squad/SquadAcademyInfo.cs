using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the academy has made of the fielders: who raises legends raises them as well. Where there is room below the squad all of it stands there. Elsewhere
/// a card beside the bowlers tells the most important, and brings the rest over them when it is touched.
/// </summary>
public sealed class SquadAcademyInfo : Widget
{
    private const float High = 306, Rise = 0.3f;

    private readonly SquadManager board;
    private readonly Widget corner;
    private readonly FieldersCard card;
    private readonly Label figure;
    private AcedemyStatWindow? panel;
    private bool AcademyExpanded, mayShowCard = true;

    public SquadAcademyInfo(SquadManager board) : base(board, "academy info")
    {
        (this.board, Place) = (board, Place.Fill());
        corner = new Widget(board.Corner.Parent!, "fielders' place") { Place = board.Corner.Place };
        new Label(corner, "FIELDERS", Style.Label) { Place = Place.TopLeft(8, -57) };
        figure = new Label(corner, "", Style.Label, Colour.Quiet) { Place = Place.TopRight(8, -57) };
        card = new FieldersCard(corner, () => OnClickAcademyExpandManual(!AcademyExpanded)) { Place = Place.Fill() };
        card.Add<Explains>(static about =>
            about.Words = static () => "How well your fielders catch and throw.\nThey get better with every legend you upgrade.");
    }

    /// <summary>Nobody else needs the place beside the bowlers now.</summary>
    public bool MayShowCard
    {
        set
        {
            mayShowCard = value;
            corner.SetActive(value && !HasRoom);
        }
    }

    /// <summary>All of it stands below the squad.</summary>
    public bool HasRoom => Height >= board.SquadHeight + High + 80;

    protected override void Resized()
    {
        base.Resized();
        if (panel != null) this.After(0, ShowDefaultAcademy);
    }

    /// <summary>Brings it up to date, and in where it would be in the way.</summary>
    public void ShowDefaultAcademy()
    {
        panel.OrNull()?.Destroy();
        AcademyExpanded = card.IsChosen = false;
        var level = UserSession.Instance.AcademyLevel;
        (card.Level, figure.Text) = (level, $"{{academy}} {level}");
        // It belongs to the squad, and goes aside with it.
        panel = new AcedemyStatWindow(corner.Parent!, columns: 2) { Place = HasRoom ? board.BelowSquad(High) : board.OverBowlers };
        panel.UpdateAttributeDifference(level, level);
        panel.SetActive(HasRoom);
        MayShowCard = mayShowCard;
    }

    /// <returns>Whether it was out.</returns>
    public bool PutBack()
    {
        if (!AcademyExpanded) return false;
        OnClickAcademyExpandManual(isOut: false);
        return true;
    }

    public void OnClickAcademyExpandManual(bool isOut)
    {
        if (panel == null || HasRoom || isOut == AcademyExpanded) return;
        AcademyExpanded = card.IsChosen = isOut;
        SoundManager.Instance.PlaySFXSound(isOut ? SoundLibary.UIInteractionSounds.PopupOpen : SoundLibary.UIInteractionSounds.PopupClose);
        panel.CancelTweens();
        panel.SetActive(true);
        if (isOut) panel.ComeFrom(-900, 0);
        else panel.SlideTo(panel.At - new System.Numerics.Vector2(900, 0), Rise).With(Eases.SineIn).Then(ShowDefaultAcademy);
    }
}
