using Quorvale.Engine;

namespace Quorvale;

/// <param name="match">Whose balls can be seen again.</param>
/// <param name="isKept">It comes out of a slot already.</param>
public sealed class HighlightProperties(HighlightDataHolder match, bool isKept) : WindowProperties
{
    public HighlightDataHolder Match { get; } = match;
    public bool IsKept { get; } = isKept;
}

/// <summary>What of a match is to be seen again: which innings, and which balls of it.</summary>
public sealed partial class InningHighlightWindow : AWindowController<HighlightProperties>
{
    private const string Nothing = "HIGHLIGHT DATA IS NOT AVAILABLE";

    private HighlightsInningFor side;
    private HighlightsStateFor? what;
    private HighlightProperties? asked;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        // Whoever has seen some of the balls goes on where he was.
        if (asked == Properties) return;
        asked = Properties;
        save.SetActive(!Properties!.IsKept);
        // The first innings in which something has happened.
        var found = FirstWithBalls(HighlightsInningFor.eMeAsBatter) != null || FirstWithBalls(HighlightsInningFor.eMeAsBowler) == null
            ? HighlightsInningFor.eMeAsBatter : HighlightsInningFor.eMeAsBowler;
        tabs.Chosen = (int)found;
        ChooseSide((int)found);
        if (what == null) Toast(Nothing);
    }

    private HighlightsStateFor? FirstWithBalls(HighlightsInningFor of) => Enum.GetValues<HighlightsStateFor>().Cast<HighlightsStateFor?>()
        .FirstOrDefault(each => HighlightManager.Choose(Properties!.Match, of, each!.Value).Length > 0);

    /// <summary>An innings of which nothing is kept can't be opened.</summary>
    private bool MayOpen(int index)
    {
        if (FirstWithBalls((HighlightsInningFor)index) != null) return true;
        Toast(Nothing);
        return false;
    }

    private void ChooseSide(int index)
    {
        if (Properties == null) return;
        side = (HighlightsInningFor)index;
        Show(FirstWithBalls(side));
    }

    private void Choose(HighlightsStateFor wanted)
    {
        if (HighlightManager.Choose(Properties!.Match, side, wanted).Length == 0) Toast(Nothing);
        else Show(wanted);
    }

    private void Show(HighlightsStateFor? wanted)
    {
        what = wanted;
        foreach (var (kind, (tile, number)) in tiles)
        {
            var count = HighlightManager.Choose(Properties!.Match, side, kind).Length;
            (number.Text, tile.Opacity) = (count.ToString(), count > 0 ? 1 : 0.5f);
            (tile.Role, number.Colour) = kind == what ? (Role.Secondary, Colour.White) : (Role.Plain, Colour.Quiet);
        }
        watch.IsEnabled = what != null;
    }

    private void Watch()
    {
        if (what is not { } kind) return;
        var balls = HighlightManager.Choose(Properties!.Match, side, kind);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.HighlightGamePlayWindow, new ReplayProperties(Properties.Match, side, balls));
    }

    private static void Save()
    {
        var highlights = HighlightManager.Instance;
        if (highlights.mIsDataAlreadySaved) Toast("ALREADY SAVED");
        else if (HighlightManager.CheckForAvailableSlotsIndex() is not { } slot) Toast("SLOT IS NOT AVAILABLE FOR SAVING");
        else
        {
            highlights.Save(slot);
            Toast("HIGHLIGHT DATA HAS BEEN SAVED SUCCESSFULLY");
        }
    }

    private static void Toast(string text) => GenericToastMsg.Instance.ShowToast(ToastIcon.None, text);

    private static string NameOf(HighlightsStateFor kind) => kind switch
    {
        HighlightsStateFor.eAllBoundaries => "BOUNDARIES",
        HighlightsStateFor.eSixes => "SIXES",
        HighlightsStateFor.eFours => "FOURS",
        HighlightsStateFor.eWickets => "WICKETS",
        _ => "EVERY BALL",
    };
}
