/*
 * Picks the best batter and the best bowler out of a player's records and gives each to a Side,
 * which owns one half of the page with its figure, card and three honours. UIProfile calls Clear
 * whenever a tab is opened or the window hides, and Show once the records have come. The widgets
 * are built once and written over by each Show, so every branch there must set whatever an earlier
 * player may have left.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The batter and the bowler who were their side's best most often, with what they are honoured for.</summary>
public sealed class StarPlayerProfilePage : Widget
{
    private readonly Side batter, bowler;

    public StarPlayerProfilePage(SceneObject parent) : base(parent, "star players")
    {
        Place = Place.Fill();
        var info = new InfoPop(this);
        // The batter's card lies over the bowler's podium.
        bowler = new Side(this, isBatter: false, info);
        batter = new Side(this, isBatter: true, info);
    }

    /// <param name="all">The most honoured ones first.</param>
    public void Show((CharacterFixedData Legend, MatchPlayedCharStats Record)[] all, bool isMyProfile)
    {
        // StarSystem sorts by stars earned, so the first match has the most: with a batter at 12,
        // a bowler at 9 and a batter at 4, the cards get 12 and 9. Without a match the default
        // pair arrives, whose Legend is null in spite of its type.
        batter.Show(all.FirstOrDefault(static each => each.Legend.isbatsman), isMyProfile);
        bowler.Show(all.FirstOrDefault(static each => !each.Legend.isbatsman), isMyProfile);
    }

    public void Clear()
    {
        batter.Clear();
        bowler.Clear();
    }

    private sealed class Side
    {
        private readonly bool isBatter;
        private readonly BaseCharacterLoader stage;
        private readonly Panel card;
        private readonly Label nobody, name, level, stars;
        /// <summary>
        /// As many as HonoursOf returns for either kind; Show walks both arrays with one index.
        /// </summary>
        private readonly HonourBadge[] honours = new HonourBadge[3];

        public Side(SceneObject parent, bool isBatter, InfoPop info)
        {
            this.isBatter = isBatter;
            var half = new Widget(parent, isBatter ? "best batter" : "best bowler")
            {
                Place = new Place(new(isBatter ? 0 : 0.5f, 0), new(isBatter ? 0.5f : 1, 1), new(0.5f), default, default),
            };
            stage = new BaseCharacterLoader(half);
            nobody = new Label(half, isBatter ? "YOUR BEST BATTER\nWILL STAND HERE" : "YOUR BEST BOWLER\nWILL STAND HERE", Style.Label, Colour.White)
            {
                Place = Place.Bottom(56, x: -215), Outline = 6, Drop = 4, Align = Align.Centre,
            };
            nobody.SetActive(false);
            card = new Panel(half) { Place = Place.Centre(192, -6, 476, 660) };
            new TitlePlate(card, isBatter ? "BEST BATTER" : "BEST BOWLER") { Place = Place.Top(-36) };
            name = new Label(card, "", Style.Title) { Place = Place.Top(64, 420) };
            level = new Label(card, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 148) };
            stars = new Label(card, "", Style.Heading) { Place = Place.TopRight(44, 134) };
            var rows = new Column(card) { Place = Place.Fill(28, 204, 28, 30), Across = Lean.Stretch, Gap = 18 };
            for (var i = 0; i < honours.Length; i++) honours[i] = new HonourBadge(rows, info) { IsExact = true };
        }

        /// <summary>
        /// Each side remembers its legend under a key of its own. With another key, what is
        /// remembered now would no longer be found.
        /// </summary>
        private string Memory => isBatter ? "BatsmanMvp" : "BowlerMvp";

        public void Show((CharacterFixedData Legend, MatchPlayedCharStats Record) best, bool isMyProfile)
        {
            // Without a legend there is no record to read either, so each use of it below is
            // behind a check of the legend.
            var (legend, record) = best;
            card.SetActive(true);
            name.Text = legend?.mCharacterName.ToUpperInvariant() ?? (isBatter ? "No Batsman" : "No Bowler");
            // Who isn't there yet is no heading.
            (name.Colour, stars.Colour) = legend == null ? (Colour.Quiet, Colour.Quiet) : (Colour.Ink, Colour.Ink);
            level.Text = legend == null ? "Level 0" : $"LEVEL {record.Level}";
            // The doubled braces leave a plain {star} in the text, as in "{star} 12".
            stars.Text = $"{{star}} {(legend == null ? 0 : record.StarsEarned)}";
            var all = StarSystem.Instance.HonoursOf(isBatter);
            for (var i = 0; i < honours.Length; i++) honours[i].Show(all[i], legend == null ? 0 : all[i].ValueOf(record));
            nobody.SetActive(legend == null && isMyProfile);
            stage.GrowDown(Place.Bottom(0, 840, 780, -215));
            if (legend == null)
            {
                // Only the player's own page awaits somebody, together with the line set above; on
                // another's page the stage is left empty.
                if (isMyProfile) stage.Await(isBatter);
                else stage.UnloadCharacter();
                return;
            }
            // Whoever has taken somebody's place since the last visit comes with a flash.
            var isNew = isMyProfile && !legend.mCharacterId.ToString().Equals(Preferences.GetText(Memory), StringComparison.OrdinalIgnoreCase);
            stage.LoadCharacter(legend, then: isNew ? stage.Honour : null);
            // This must follow the comparison, or nobody would ever be new. If 12 is remembered
            // and 31 is best now, 31 gets the flash and is stored, and the next visit shows it
            // without one. Other players' pages leave the memory alone.
            if (isMyProfile) Preferences.Set(Memory, legend.mCharacterId.ToString());
        }

        /// <summary>Nobody's card stands there until it is known whose it is.</summary>
        public void Clear()
        {
            stage.UnloadCharacter();
            card.SetActive(false);
            nobody.SetActive(false);
        }
    }
}
