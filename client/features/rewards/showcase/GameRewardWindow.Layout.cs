/*
 * Builds the window's widgets once and wires their clicks; which of them show, and when, is
 * decided elsewhere. Things stand Aside to the right of the middle, and the stage, cards, words
 * and summary are objects that get the window itself. The button handlers read Shown and unveiling
 * at the click, so they follow whatever is on show then.
 */
using Quorvale.Engine;

namespace Quorvale;

public partial class GameRewardWindow
{
    /// <summary>Things stand so far to the right of the middle; their words are on the left.</summary>
    public const float Aside = 290;

    /// <summary>Of a bag: wide enough for its podium, however near one comes. What only stands there is larger than what gives out cards.</summary>
    private static readonly Place BelowCards = Place.Bottom(-60, 1720, 1140, Aside), ByItself = Place.Bottom(-60, 2100, 1500, Aside);

    /// <summary>
    /// Build fills these, so nothing may touch them before it has run.
    /// </summary>
    private Label tapToContinue = null!;
    private RewardCardStack left = null!;
    private Button skip = null!, use = null!, more = null!, collect = null!, nextKit = null!;
    private KeyButton close = null!;
    private TitlePlate occasion = null!;

    public ShowcaseLight Light { get; private set; } = null!;
    public LootCaseContainer Bag { get; private set; } = null!;
    public ShowcaseStage Stage { get; private set; } = null!;
    public Widget Party { get; private set; } = null!;
    public ShowcaseCards Cards { get; private set; } = null!;
    public ShowcaseWords Words { get; private set; } = null!;
    public ShowcaseSummary Summary { get; private set; } = null!;

    /// <summary>
    /// The order matters: a part that is handed the window can read in its constructor only what
    /// was assigned above it.
    /// </summary>
    protected override void Build()
    {
        BePopup();
        Light = new ShowcaseLight(Root);
        Bag = new LootCaseContainer(Root);
        // Whatever is not a button leads on.
        new Widget(Root, "next reward") { Place = Place.Fill(), CatchesPointer = true }.Clicked += OnTapToContinue;
        Stage = new ShowcaseStage(this);
        // Covers the whole window but takes no input, so that taps still reach the catcher made
        // before it.
        Party = new Widget(Root, "party") { Place = Place.Fill(), TakesInput = false };
        Cards = new ShowcaseCards(this);
        Words = new ShowcaseWords(this);
        occasion = new TitlePlate(Root, "") { Place = Place.TopLeft(110, 44) };

        tapToContinue = new GoOnWord(Root) { Place = Place.Bottom(40, x: Aside) };
        tapToContinue.Add<SelfBlink>(static blink => blink.Faintest = 0.55f);
        left = new RewardCardStack(Root) { Place = Place.BottomLeft(110, 54) };
        // Does nothing while there is no unveiling.
        skip = new Button(Root, "SHOW ALL", () => unveiling?.ShowAll()) { Place = Place.BottomRight(48, 48, 300, 104) };

        Summary = new ShowcaseSummary(this);
        // Gets no Place here, nor does nextKit: RevealAllRewards sets both, since they move left
        // when somebody stands beside a few cards.
        collect = new Button(Root, "COLLECT", Leave, Role.Primary) { Style = Style.Title };
        // Leads to the door of the first gain once bundles are flattened; First needs at least one
        // gain there.
        use = new Button(Root, "USE IT", () => LeaveFor(Shown == null ? null : GainWords.DoorOf(RewardOrder.Flat(Shown.Gains).First())))
        {
            Place = Place.BottomLeft(500, 64, 300, 104),
        };
        new Shine(collect);
        nextKit = new Button(Root, "NEXT KIT", () => LeaveFor(Shown?.NextKit), Role.Gain) { Style = Style.Title };
        more = new Button(Root, "", ReadOn, Role.Primary) { Place = Place.BottomLeft(110, 54, 480, 116), Name = "more about legend" };
        // Ends in the same Leave as collect.
        close = new KeyButton(Root, "x", Leave, Role.Danger) { Place = Place.TopRight(40, 40), Name = "close" };
    }
}
