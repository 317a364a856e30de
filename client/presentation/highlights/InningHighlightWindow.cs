/*
 * Lets the player pick an innings, a kind of ball and a ball to start from, then opens the replay
 * with that choice. New properties lead through ChooseSide to Show, which relabels the buttons,
 * lays out the cards and calls Point for the first of them; Point marks the card and has the stage
 * perform it. Innings, kind and first ball are shared by all these steps, so the innings must be
 * set before Show filters by it. Watch hands the choice on and remembers it, so that coming back
 * with the same properties resumes there.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="match">Whose balls can be seen again.</param>
/// <param name="isKept">It comes out of a slot already.</param>
public sealed class HighlightProperties(HighlightDataHolder match, bool isKept) : WindowProperties
{
    public HighlightDataHolder Match { get; } = match;
    public bool IsKept { get; } = isKept;
}

/// <summary>What of a match is to be seen again: which innings, which balls of it, and from which on.</summary>
public sealed partial class InningHighlightWindow : AWindowController<HighlightProperties>
{
    private const string Nothing = "HIGHLIGHT DATA IS NOT AVAILABLE";

    private HighlightsInningFor mHighlightsInningFor;
    /// <summary>
    /// Null when the innings has no balls at all; Watch then does nothing.
    /// </summary>
    private HighlightsStateFor? mHighlightsStateFor;
    private HighlightProperties? asked;
    private ReplayProperties? watched;

    /// <summary>The ball with which the film begins.</summary>
    private HighlightData? first;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        // Whoever has seen some of the balls goes on where he was.
        if (asked == Properties)
        {
            // The innings, kind and cards are still as they were left, so only the mark moves. If
            // nothing was watched yet, the ball chosen last stays chosen.
            Point(watched?.Shown ?? first);
            return;
        }
        (asked, watched) = (Properties, null);
        against.Text = $"AGAINST {TextBlock.Escape(Properties!.Match.mOpponentName.ToUpperInvariant())}";
        against.SetActive(Properties.Match.mOpponentName.Length > 0);
        save.SetActive(!Properties!.IsKept);
        // The first innings in which something has happened.
        var found = FirstWithBalls(HighlightsInningFor.eMeAsBatter) != null || FirstWithBalls(HighlightsInningFor.eMeAsBowler) == null
            ? HighlightsInningFor.eMeAsBatter : HighlightsInningFor.eMeAsBowler;
        // With both innings empty this is the batting one, and the toast below tells the player
        // why no cards appear.
        tabs.Chosen = (int)found;
        ChooseSide((int)found);
        if (mHighlightsStateFor == null) Toast(Nothing);
    }

    protected override void WhileHiding() => stage.CancelTweens();

    /// <summary>
    /// Tries the kinds in enum order: an innings with one wicket and no boundary gives eWickets,
    /// one with only singles gives eFullInning. The cast to a nullable matters, because otherwise
    /// "none found" would come back as eAllBoundaries, the enum's zero.
    /// </summary>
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
        mHighlightsInningFor = (HighlightsInningFor)index;
        Show(FirstWithBalls(mHighlightsInningFor));
    }

    private void Choose(HighlightsStateFor wanted)
    {
        // A kind without balls leaves the present choice as it is.
        if (HighlightManager.Choose(Properties!.Match, mHighlightsInningFor, wanted).Length == 0) Toast(Nothing);
        else Show(wanted);
    }

    private void Show(HighlightsStateFor? wanted)
    {
        // Set before the loop, which compares each button's kind with it to highlight the chosen
        // one.
        mHighlightsStateFor = wanted;
        foreach (var (kind, button) in kinds)
        {
            var count = HighlightManager.Choose(Properties!.Match, mHighlightsInningFor, kind).Length;
            (button.Text, button.Opacity) = count > 0 ? ($"{NameOf(kind)}  {count}", 1) : ($"NO {NameOf(kind)}", 0.45f);
            button.Role = kind == mHighlightsStateFor ? Role.Secondary : Role.Plain;
        }
        HighlightData[] balls = mHighlightsStateFor is { } chosen ? HighlightManager.Choose(Properties!.Match, mHighlightsInningFor, chosen) : [];
        // The moments are made from the whole innings and filtered afterwards, because over and
        // score are running totals. A six hit at 20/1 reads 26/1; counted from the sixes alone, it
        // would start from 0/0.
        Lay(HighlightMoment.Of(HighlightManager.Of(mHighlightsInningFor, Properties!.Match)).Where(moment => balls.Contains(moment.Ball)));
        nothing.SetActive(balls.Length == 0);
        watch.IsEnabled = balls.Length > 0;
        // Comes after Lay, as Point can only mark and scroll to cards that exist. With no balls it
        // passes null and clears the choice.
        Point(balls.FirstOrDefault());
    }

    /// <summary>Touched once, the film begins there; touched again, it begins.</summary>
    private void Take(HighlightData ball)
    {
        if (ball == first) Watch();
        else Point(ball);
    }

    private void Point(HighlightData? ball)
    {
        first = ball;
        foreach (var card in cards.Children.OfType<BallCard>())
        {
            card.IsChosen = card.Ball == ball;
            if (card.IsChosen) film.ScrollTo(card);
        }
        Perform();
    }

    /// <summary>
    /// Searches the whole innings for the same reason as Show, so the moment carries its true
    /// score. The result is null when no ball is chosen.
    /// </summary>
    private void Perform() => stage.Perform(HighlightMoment.Of(HighlightManager.Of(mHighlightsInningFor, Properties!.Match))
        .FirstOrDefault(each => each.Ball == first), mHighlightsInningFor == HighlightsInningFor.eMeAsBatter);

    private void Watch()
    {
        if (mHighlightsStateFor is not { } kind || first == null) return;
        // The reel holds all balls of the kind, not just those from the chosen one on: with the
        // third of five sixes marked, it gets five and Shown names the third.
        watched = new ReplayProperties(Properties!.Match,
            new Reel(mHighlightsInningFor, HighlightManager.Choose(Properties.Match, mHighlightsInningFor, kind))) { Shown = first };
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.HighlightGamePlayWindow, watched);
    }

    private static void Save()
    {
        // What gets stored is the manager's own Match, the last one followed, and not
        // Properties.Match.
        var highlights = HighlightManager.Instance;
        // Asked before looking for a slot, so a second press does not fill another one with the
        // same match.
        if (highlights.mIsDataAlreadySaved) Toast("ALREADY SAVED");
        else if (HighlightManager.CheckForAvailableSlotsIndex() is not { } slot) Toast("SLOT IS NOT AVAILABLE FOR SAVING");
        else
        {
            highlights.OnClickSaveBtn(slot);
            Toast("HIGHLIGHT DATA HAS BEEN SAVED SUCCESSFULLY");
        }
    }

    private static void Toast(string text) => GenericToastMsg.Instance.ShowToast(ToastIcon.None, text, GenericToastMsg.Short);

    /// <summary>
    /// A new kind falls under "EVERY BALL" until it has its own arm here.
    /// </summary>
    private static string NameOf(HighlightsStateFor kind) => kind switch
    {
        HighlightsStateFor.eAllBoundaries => "BOUNDARIES",
        HighlightsStateFor.eSixes => "SIXES",
        HighlightsStateFor.eFours => "FOURS",
        HighlightsStateFor.eWickets => "WICKETS",
        _ => "EVERY BALL",
    };
}
