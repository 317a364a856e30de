/*
 * Plays through a simulated game by its buttons and checks how a legend rises from cards and
 * coins, what his page shows, and what happens when the backend's answer is refused or lost.
 * Several tests start from GiveFirstCards, which brings a new player into the lobby and hands
 * cards to the first legend of his squad. They reach his page through the squad's buttons or by
 * opening PlayerInfoWindow with a CardSignal. The legend object they hold is the one the game
 * changes, so level and units can be read from it after a press. Time passes on the simulated
 * network, and its Instead hook takes the place of chosen answers.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A legend's page, and the levels that he rises.</summary>
public sealed class LegendTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so every test has a player of his
    /// own, whom Dispose takes down at the end.
    /// </summary>
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Looks the legend up anew at each call, which matters after a restart, when an object held
    /// from before need not be the one in the container.
    /// </summary>
    private static CharacterFixedData Legend(string id) => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id)!;

    /// <summary>In the lobby, the first of the squad gets as many cards as his next level takes, or so many.</summary>
    private CharacterFixedData GiveFirstCards(int? cards = null, int more = 0)
    {
        // The lobby comes first, because the squad is read from the session in the next step.
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        // Without a number he gets maxUnits, the cards that his next level takes, and more is
        // added on top. GiveFirstCards(more: 1) thus leaves one card over after a level,
        // GiveFirstCards(100) pays for several levels, and GiveFirstCards(1) is a single card.
        player.GiveCards(legend.id, (cards ?? legend.maxUnits) + more);
        return legend;
    }

    /// <summary>
    /// Each batter's words for his favourite place are turned into a zone, the zone is mirrored if
    /// he is left-handed, and its pair of limiting angles must be among those that
    /// SpecialSign.Reach gives for him.
    /// </summary>
    [Fact]
    public void Signatures_go_where_their_legends_say_and_the_other_way_round_for_left_handers()
    {
        player.ComeIntoLobby();
        // Several words may mean one zone: Square leg, Cow corner and Mid wicket are all zone 7. A
        // batter whose word is missing here fails the test with a KeyNotFoundException, so a new
        // word in the data needs an entry.
        var words = new Dictionary<string, ZoneId>
        {
            ["Straight"] = ZoneId.eZone1, ["Long off"] = ZoneId.eZone2, ["Cover"] = ZoneId.eZone2, ["Point"] = ZoneId.eZone3, ["Third man"] = ZoneId.eZone4,
            ["Behind the keeper"] = ZoneId.eZone5, ["Fine leg"] = ZoneId.eZone6, ["Square leg"] = ZoneId.eZone7, ["Cow corner"] = ZoneId.eZone7,
            ["Mid wicket"] = ZoneId.eZone7,
            ["Long on"] = ZoneId.eZone8,
        };
        // Bowlers are left out, since the same field describes their variation and not a shot.
        var batters = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each.isbatsman);
        Assert.All(batters, legend => Assert.Contains(
            Zones.GetZoneLimitAngle(Zones.InvertAndGetZoneInCaseOfLefty(words[legend.SignatureShotOrVariationBallZone], legend.isLefty)),
            SpecialSign.Reach(legend)));
        // Distinct folds repeated pairs together, so this fixes that Frio reaches nothing but 15
        // to 50, and not how often that pair is listed.
        Assert.Equal([(15f, 50f)], SpecialSign.Reach(Legends.Get(CharacterId.Frio)).Distinct());
    }

    [Fact]
    public void Cards_and_coins_raise_a_legend_and_the_academy_learns_from_it()
    {
        // One card more than the level takes, to show that the upgrade uses up maxUnits and not
        // all that he holds.
        var legend = GiveFirstCards(more: 1);
        // Price and experience are read before the upgrade, because nextLevelData speaks of the
        // level after the present one and moves on when he rises.
        var (price, xp) = (legend.nextLevelData!.Coins, legend.nextLevelData.Xp);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
        player.Press("upgrade");
        player.See("LEVEL 2!");
        // From 1000 coins the price is gone once, the academy has exactly the experience of this
        // level, and of maxUnits + 1 cards one is left.
        Assert.Equal((2, 1000 - price, xp, 1), (legend.level, UserSession.Instance.Coins, UserSession.Instance.AcademyXp, legend.units));
        // Level 2 is a step for what only he can do, and that is told once.
        player.See($"{legend.mCharacterName}'S {legend.SignatureShotOrVariationBallName.ToUpperInvariant()} WAS LEVELED UP!");
        player.Network.Advance(1);
        player.Press("GREAT!");
        // One card does not pay for level 3, so the button is off. Single also fails if a second
        // button of that name is about.
        Assert.False(Game.All<Button>().Single(static each => each.Name == "upgrade").IsEnabled);
    }

    /// <summary>
    /// The legend rises twice, and the academy rises with him both times. After level 2 the press
    /// on GREAT! leads back to his own page; after level 3 the academy's window comes by itself
    /// within 20 seconds.
    /// </summary>
    [Fact]
    public void A_new_level_leads_to_the_academy_that_rose_by_it_unless_he_has_news_of_his_own()
    {
        // A hundred cards, so that two levels in a row can be paid for.
        var legend = GiveFirstCards(100);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        Rise();
        player.Press("GREAT!");
        player.Network.Advance(2);
        Assert.IsType<PlayerInfoWindow>(UIFrame.Instance!.GetCurrentWindow());
        Rise();
        Assert.True(player.Network.AdvanceUntil(static () => UIFrame.Instance!.GetCurrentWindow() is AcademyV2Window, 20));

        void Rise()
        {
            // The backend's experience is set to one point below the threshold of the present
            // academy level, so whatever the upgrade brings, even a single point, lifts the
            // academy.
            player.Network.Backend.Do(UserSession.Instance.UserId,
                static call => call.Player.CloudData.AcademyXp = call.Data.Academy.Academy[call.Player.CloudData.AcademyLevel].Xp - 1);
            // The game knows nothing of the change in the backend until it has refreshed, and the
            // refresh gets on only while the clock is moved. The upgrade therefore has to wait for
            // it.
            var (read, before) = (UserSession.Instance.Refresh(), UserSession.Instance.AcademyLevel);
            Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
            player.Press("upgrade");
            // The text is put together before See begins to wait, while the level is still the old
            // one: at level 1 this looks for LEVEL 2!
            player.See($"LEVEL {legend.level + 1}!");
            Assert.Equal(before + 1, UserSession.Instance.AcademyLevel);
        }
    }

    /// <summary>
    /// Follows the "next legend" button from one upgrade to another, and ends with a refusal by the
    /// backend that the page has to put into words.
    /// </summary>
    [Fact]
    public void From_one_legend_who_rises_the_way_leads_on_to_the_next_until_the_coins_are_gone()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.Select(Legend).ToArray();
        // Every member of the squad gets cards, because the test does not fix who comes after the
        // first.
        foreach (var legend in squad) player.GiveCards(legend.id, 50);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(squad[0]));
        player.Press("upgrade");
        player.See("LEVEL 2!");
        // What is new about his own shot is seen first.
        player.Press("next legend");
        player.See("SIGNATURE SHOT");
        player.Press("next legend");
        player.Network.Advance(1);
        // The second legend is found by what the page shows and not by his place in the squad.
        // Single demands that exactly one of the squad is shown.
        var second = squad.Single(static each => IsShown(each));
        Assert.NotEqual(squad[0], second);
        player.Press("upgrade");
        player.Network.Advance(1);
        Assert.Equal((2, 2), (squad[0].level, second.level));

        // The backend has the last word on what he can pay.
        player.Network.Instead = static call => call.Address.Contains("upgrade_character") ? new HttpAnswer(400, "{\"message\":\"NO\",\"code\":3}") : null;
        player.Press("next legend");
        player.Press("next legend");
        player.Press("upgrade");
        player.See("Insuficient Coins or Cards");

        // The properties of the first window in the history tell whose page is open. If they are
        // no CardSignal, the answer is false and nothing is thrown.
        static bool IsShown(CharacterFixedData legend) =>
            UIFrame.Instance!.windowLayer.GetWindowHistory().First().Properties is CardSignal shown && shown.charFixedData == legend;
    }

    [Fact]
    public void A_new_level_is_celebrated_also_when_its_answer_got_lost()
    {
        // Exactly the cards of one level, so that units must be 0 in the end.
        var legend = GiveFirstCards();
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
        // The hook stays in place to the end of the test, so no upgrade_character call ever gets
        // an answer. The celebration has to come about without one.
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("upgrade_character")) return null;
            player.Network.Backend.Answer(call.Method, call.Address, "", call.Authorization, call.Body!);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("upgrade");
        player.See("LEVEL 2!");
        Assert.Equal((2, 0), (legend.level, legend.units));
    }

    /// <summary>
    /// The first upgrade is carried out by the backend while its answer is thrown away. The second
    /// press must then be taken as a new wish and paid as such, and not be mistaken for a
    /// repetition of the first.
    /// </summary>
    [Fact]
    public void After_a_level_whose_answer_got_lost_the_next_press_brings_the_next_level()
    {
        var legend = GiveFirstCards(100);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("upgrade_character")) return null;
            // The backend is handed the path from /v1 on, without what stands before it, and the
            // number of the call goes along unchanged. It does its work here, before the exception
            // keeps the result from the game.
            player.Network.Backend.Answer(call.Method, call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..], "",
                call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("upgrade");
        player.See("LEVEL 2!");
        // The line is whole again before the second press, so level 3 comes with a real answer.
        player.Network.Instead = null;
        player.See("GREAT!");
        player.Network.Advance(1);
        player.Press("GREAT!");
        // Read after level 2 is settled, so the check below measures the payment for level 3
        // alone.
        var (coins, price) = (UserSession.Instance.Coins, legend.nextLevelData!.Coins);
        player.Press("upgrade");
        player.See("LEVEL 3!");
        Assert.Equal((3, coins - price), (legend.level, UserSession.Instance.Coins));
    }

    [Fact]
    public void What_a_legend_would_gain_stands_there_again_after_a_look_at_his_best()
    {
        var legend = GiveFirstCards();
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        player.See("top level");
        var before = Gains();
        // Without this check, a page that shows no gains at all would pass, since 0 equals 0.
        Assert.NotEqual(0, before);
        player.Press("top level");
        player.Network.Advance(0.5);
        Assert.Equal(before, Gains());

        // Counts the labels on show whose raw text has a plus directly behind a closing angle
        // bracket, which is how a gain is written.
        static int Gains() => Game.All<Label>().Count(static each => each.IsActive && each.Text.Contains(">+", StringComparison.Ordinal));
    }

    [Fact]
    public void Wild_cards_take_the_place_of_cards_that_are_missing()
    {
        // A single card leaves maxUnits - 1 missing; with a maxUnits of 5 that would be 4 wild
        // cards.
        var legend = GiveFirstCards(1);
        var (lacking, held) = (legend.maxUnits - 1, UserSession.Instance.GetWildCardData!.CommonCard);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("INFO");
        player.Press("wild card");
        player.See($"ADD {lacking} COMMON WILD CARD TO THIS LEGEND");
        player.Press("add wild cards");
        Assert.True(player.Network.AdvanceUntil(() => legend.IsUpgradable));
        player.Network.Advance(2);
        // After a restart the values are loaded afresh, so the check shows what was kept and not
        // what the page had in memory. That is also why the legend is looked up again by his id.
        player.Restart();
        player.See("PLAY");
        Assert.Equal((legend.maxUnits, held - lacking), (Legend(legend.id).units, UserSession.Instance.GetWildCardData!.CommonCard));
    }

    [Fact]
    public void A_legend_among_other_rewards_says_where_he_is_found()
    {
        player.ComeIntoLobby();
        // A legend of tour 2 is picked from the data, because the text below names that tour.
        var legend =
            DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each => each is { enabled: true, tourUnlockLevel: 2 });
        // The tile is put into the open window and clicked there, so no reward has to be earned
        // first.
        RewardLook.Of("character", legend.id, 1).TileIn(UIFrame.Instance!.GetCurrentWindow()!.Root).Click();
        player.See("FOUND IN TOUR 2 KIT");
        player.See(legend.isbatsman ? "BATTING LEGEND" : "BOWLING LEGEND");
        player.See(legend.mCharacterName);
    }

    [Fact]
    public void What_the_next_level_brings_is_shown_before_it_is_paid_for()
    {
        var legend = GiveFirstCards();
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        player.Press("next level");
        player.See($"{legend.mCharacterName}, LEVEL 2");
        // The preview already speaks of level 2 while the legend is still at level 1: looking
        // costs nothing and changes nothing.
        Assert.Equal(1, legend.level);
        player.Press("upgrade now");
        player.See("LEVEL 2!");
        Assert.Equal(2, legend.level);
    }
}
