using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the academy has made of the fielders: who raises legends raises them as well. Where there is room below the squad it stands there, elsewhere
/// it comes up over the bowlers when it is asked for.
/// </summary>
public sealed class SquadAcademyInfo : Widget
{
    private const float High = 306, Rise = 0.3f;

    private readonly SquadManager board;
    private readonly KeyButton key;
    private AcedemyStatWindow? panel;
    private bool AcademyExpanded;

    /// <param name="key">Asks for it where there is no room.</param>
    public SquadAcademyInfo(SquadManager board, KeyButton key) : base(board, "academy info")
    {
        (this.board, this.key, Place) = (board, key, Place.Fill());
        key.Add<Explains>(static about => about.Words = static () => "How well your fielders catch and throw.");
        key.Clicked += () =>
        {
            key.Get<Breathing>()?.Destroy();
            OnClickAcademyExpandManual(!AcademyExpanded);
        };
    }

    private bool HasRoom => Height >= board.SquadHeight + High + 80;

    protected override void Resized()
    {
        base.Resized();
        if (panel != null) this.After(0, ShowDefaultAcademy);
    }

    /// <summary>Brings it up to date, and in where it would be in the way.</summary>
    public void ShowDefaultAcademy()
    {
        panel.OrNull()?.Destroy();
        AcademyExpanded = false;
        key.SetActive(!HasRoom);
        key.Role = Role.Plain;
        panel = new AcedemyStatWindow(this, columns: 2) { Place = HasRoom ? board.BelowSquad(High) : board.OverBowlers };
        panel.UpdateAttributeDifference(UserSession.Instance.AcademyLevel, UserSession.Instance.AcademyLevel);
        panel.SetActive(HasRoom);
    }

    /// <summary>Says that there is something to see. The bowlers stay in sight until the player wants to see it.</summary>
    public void Beckon()
    {
        if (HasRoom || key.Get<Breathing>() != null) return;
        key.Role = Role.Primary;
        key.Punch(1.3f, 0.5f);
        key.Add<Breathing>();
    }

    /// <returns>Whether it was out.</returns>
    public bool PutBack()
    {
        if (!AcademyExpanded) return false;
        OnClickAcademyExpandManual(isOut: false);
        return true;
    }

    private void OnClickAcademyExpandManual(bool isOut)
    {
        if (panel == null || HasRoom || isOut == AcademyExpanded) return;
        (AcademyExpanded, key.Role) = (isOut, isOut ? Role.Primary : Role.Plain);
        SoundManager.Instance.PlaySFXSound(isOut ? SoundLibary.UIInteractionSounds.PopupOpen : SoundLibary.UIInteractionSounds.PopupClose);
        panel.CancelTweens();
        panel.SetActive(true);
        if (isOut) panel.ComeFrom(-900, 0);
        else panel.SlideTo(panel.At - new System.Numerics.Vector2(900, 0), Rise).With(Eases.SineIn).Then(ShowDefaultAcademy);
    }
}
