using Api;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SquadTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static CharacterFixedData Legend(string id) => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id)!;

    /// <summary>Gives cards as a developer can, and lets the game hear of it.</summary>
    private void Give(string legend, int cards, int academy = 0)
    {
        var api = NetworkService.ApiService;
        var given = api.UpdateCheatAsync([new InventoryCharacter { Id = legend, Level = 1, Units = cards }], 0, 1000, academy, 0, 0);
        Assert.True(player.Network.AdvanceUntil(() => given.IsCompleted));
        var profile = api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        Assert.True(player.Network.AdvanceUntil(() => profile.IsCompleted));
        UserSession.Instance.UpdateCurrentUser(profile.Result?.User);
        Message.Publish(new CharacterUpgraded(legend));
    }

    /// <summary>Somebody whom the player doesn't have yet comes to him.</summary>
    private CharacterFixedData Win(bool isBatsman)
    {
        var fresh = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each => each.isbatsman == isBatsman && each.locked);
        Give(fresh.id, 1);
        return fresh;
    }

    [Fact]
    public void Signatures_go_where_their_legends_say_and_the_other_way_round_for_left_handers()
    {
        player.ComeIntoLobby();
        var words = new Dictionary<string, ZoneId>
        {
            ["Straight"] = ZoneId.eZone1, ["Long off"] = ZoneId.eZone2, ["Cover"] = ZoneId.eZone2, ["Point"] = ZoneId.eZone3, ["Third man"] = ZoneId.eZone4,
            ["Behind the keeper"] = ZoneId.eZone5, ["Fine leg"] = ZoneId.eZone6, ["Square leg"] = ZoneId.eZone7, ["Cow corner"] = ZoneId.eZone7,
            ["Mid wicket"] = ZoneId.eZone7,
            ["Long on"] = ZoneId.eZone8,
        };
        var batters = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each.isbatsman);
        Assert.All(batters, legend => Assert.Contains(
            Zones.GetZoneLimitAngle(Zones.InvertAndGetZoneInCaseOfLefty(words[legend.SignatureShotOrVariationBallZone], legend.isLefty)),
            SpecialSign.Reach(legend)));
        Assert.Equal([(15f, 50f)], SpecialSign.Reach(Legends.Get(CharacterId.Frio)).Distinct());
    }

    [Fact]
    public void Cards_and_coins_raise_a_legend_and_the_academy_learns_from_it()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, legend.maxUnits + 1);
        var (price, xp) = (legend.nextLevelData!.Coins, legend.nextLevelData.Xp);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
        player.Press("upgrade");
        player.See("LEVEL 2!");
        Assert.Equal((2, 1000 - price, xp, 1), (legend.level, UserSession.Instance.Coins, UserSession.Instance.AcademyXp, legend.units));
        // Level 2 is a step for what only he can do, and that is told once.
        player.See($"{legend.mCharacterName}'S {legend.SignatureShotOrVariationBallName.ToUpperInvariant()} WAS LEVELED UP!");
        player.Network.Advance(1);
        player.Press("GREAT!");
        Assert.False(Game.All<Button>().Single(static each => each.Name == "upgrade").IsEnabled);
    }

    [Fact]
    public void A_new_level_leads_to_the_academy_that_rose_by_it_unless_he_has_news_of_his_own()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, 100);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        Rise();
        player.Press("GREAT!");
        player.Network.Advance(2);
        Assert.IsType<PlayerInfoWindow>(UIFrame.Instance!.GetCurrentWindow());
        Rise();
        Assert.True(player.Network.AdvanceUntil(static () => UIFrame.Instance!.GetCurrentWindow() is AcademyV2Window, 20));

        void Rise()
        {
            player.Network.Backend.Do(UserSession.Instance.UserId,
                static call => call.Player.CloudData.AcademyXp = call.Data.Academy.Academy[call.Player.CloudData.AcademyLevel].Xp - 1);
            var (read, before) = (UserSession.Instance.Refresh(), UserSession.Instance.AcademyLevel);
            Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
            player.Press("upgrade");
            player.See($"LEVEL {legend.level + 1}!");
            Assert.Equal(before + 1, UserSession.Instance.AcademyLevel);
        }
    }

    [Fact]
    public void From_one_legend_who_rises_the_way_leads_on_to_the_next_until_the_coins_are_gone()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.Select(Legend).ToArray();
        foreach (var legend in squad) Give(legend.id, 50);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(squad[0]));
        player.Press("upgrade");
        player.See("LEVEL 2!");
        // What is new about his own shot is seen first.
        player.Press("next legend");
        player.See("SIGNATURE SHOT");
        player.Press("next legend");
        player.Network.Advance(1);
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

        static bool IsShown(CharacterFixedData legend) =>
            UIFrame.Instance!.windowLayer.GetWindowHistory().First().Properties is CardSignal shown && shown.charFixedData == legend;
    }

    [Fact]
    public void A_new_level_is_celebrated_also_when_its_answer_got_lost()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, legend.maxUnits);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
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

    [Fact]
    public void After_a_level_whose_answer_got_lost_the_next_press_brings_the_next_level()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, 100);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("UPGRADE");
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("upgrade_character")) return null;
            player.Network.Backend.Answer(call.Method, call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..], "",
                call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("upgrade");
        player.See("LEVEL 2!");
        player.Network.Instead = null;
        player.See("GREAT!");
        player.Network.Advance(1);
        player.Press("GREAT!");
        var (coins, price) = (UserSession.Instance.Coins, legend.nextLevelData!.Coins);
        player.Press("upgrade");
        player.See("LEVEL 3!");
        Assert.Equal((3, coins - price), (legend.level, UserSession.Instance.Coins));
    }

    [Fact]
    public void What_a_legend_would_gain_stands_there_again_after_a_look_at_his_best()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, legend.maxUnits);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        player.See("top level");
        var before = Gains();
        Assert.NotEqual(0, before);
        player.Press("top level");
        player.Network.Advance(0.5);
        Assert.Equal(before, Gains());

        static int Gains() => Game.All<Label>().Count(static each => each.IsActive && each.Text.Contains(">+", StringComparison.Ordinal));
    }

    [Fact]
    public void Who_looks_for_a_place_is_still_asked_about_when_the_cards_lie_otherwise()
    {
        player.ComeIntoLobby();
        var strangers = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each =>
            each is { enabled: true, isbatsman: true, locked: true }).OrderBy(static each => each.characterRarity).ToArray();
        var (asking, rarer) = (strangers[0], strangers[^1]);
        Give(asking.id, 1);
        player.Press("SQUAD");
        player.Press(asking.mCharacterName);
        player.Press("SWAP");
        Give(rarer.id, 1);
        player.Press(Legend(UserSession.Instance.Squad[1]).mCharacterName);
        player.Network.Advance(1);
        Assert.Equal(asking.id, UserSession.Instance.Squad[1]);
    }

    [Fact]
    public void Wild_cards_take_the_place_of_cards_that_are_missing()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, 1);
        var (lacking, held) = (legend.maxUnits - 1, UserSession.Instance.GetWildCardData!.CommonCard);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("INFO");
        player.Press("wild card");
        player.See($"ADD {lacking} COMMON WILD CARD TO THIS LEGEND");
        player.Press("add wild cards");
        Assert.True(player.Network.AdvanceUntil(() => legend.IsUpgradable));
        player.Network.Advance(2);
        player.Restart();
        player.See("PLAY");
        Assert.Equal((legend.maxUnits, held - lacking), (Legend(legend.id).units, UserSession.Instance.GetWildCardData!.CommonCard));
    }

    [Fact]
    public void Each_level_of_the_academy_teaches_as_much_as_its_card_says()
    {
        player.ComeIntoLobby();
        Assert.All(DataContainer.Instance.academyHolder.MilestoneList.Skip(1), static milestone =>
        {
            var (kind, level) = (AcademyPerks.KindOf(milestone), (int)milestone.Level);
            int Closed(int at) => AttributeLevelValueHolder.LockedFieldPoints(at, kind == AcademyV2RewardType.Outdoor_Fielding_Slot)
                .Count(static point => point >= 0);
            var taught = kind switch
            {
                AcademyV2RewardType.Outdoor_Fielding_Slot or AcademyV2RewardType.Indoor_Fielding_Slot => Closed(level - 1) - Closed(level),
                AcademyV2RewardType.Animation =>
                    AttributeLevelValueHolder.Fielding(level - 1)!.Unlearnt!.Except(AttributeLevelValueHolder.Fielding(level)!.Unlearnt!).Count(),
                _ => AcademyPerks.ValueOf(kind, level) - AcademyPerks.ValueOf(kind, level - 1),
            };
            Assert.Equal(new string([.. milestone.AcademyRewards[^1].DisplayName.Where(char.IsDigit)]), $"{taught}");
        });
    }

    [Fact]
    public void The_academy_teaches_and_pays_nothing()
    {
        player.ComeIntoLobby();
        Give(UserSession.Instance.Squad[0], 0, academy: 3);
        var coins = UserSession.Instance.Coins;
        player.Press("academy");
        player.See("academy level 3");
        player.Press("academy level 2");
        player.See("+4% SAFE HANDS ON THE GROUND");
        var claim = UserSession.Instance.Claims.ClaimProgressRewards(ProgressTrack.Academy, 2);
        Assert.True(player.Network.AdvanceUntil(() => claim.IsCompleted));
        Assert.Equal([], claim.Result!);
        Assert.Equal(coins, UserSession.Instance.Coins);
    }

    [Fact]
    public void A_legend_from_the_pavilion_takes_the_place_of_one_of_his_kind()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        var squad = UserSession.Instance.Squad.ToArray();
        var indoors = UserSession.Instance.SquadFor(StadiumType.eIndoor).ToArray();
        player.Press("SQUAD");
        player.Press(fresh.mCharacterName);
        player.Press("SWAP");
        player.See("Select a Batsman to replace");
        // A bowler can't make room for a batter.
        player.Press(Legend(squad[^1]).mCharacterName);
        player.Press(Legend(squad[1]).mCharacterName);
        squad[1] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        // The halls have a squad of their own.
        Assert.Equal(indoors, TeamDataHolder.OfPlayer(StadiumType.eIndoor).characterSharedDataList.Select(static each => Legends.Get(each.mCharacterId).id));
        player.Restart();
        player.See("PLAY");
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Whoever_looks_for_a_partner_sees_only_those_who_could_be_one_and_what_the_squad_would_gain()
    {
        player.ComeIntoLobby();
        var (fresh, other) = (Win(isBatsman: true), Win(isBatsman: false));
        player.Press("SQUAD");
        player.Network.Advance(1);
        var leaving = Legend(UserSession.Instance.Squad[0]);
        player.Press(leaving.mCharacterName);
        player.Press("SWAP");
        player.Network.Advance(0.5);
        Assert.False(player.Sees(other.mCharacterName));
        player.Game.Host.Hover = Game.Service<Canvases>().ToWindow(player.Game.See(fresh.mCharacterName).Middle);
        player.Network.Advance(0.5);
        player.See($"FOR {leaving.mCharacterName}");
        Assert.Equal(fresh, Assert.Single(Game.All<LegendNote>()).Legend);
        player.Press("no");
        player.See(other.mCharacterName);
    }

    [Fact]
    public void Whoever_has_looked_at_a_new_legend_finds_all_cards_where_they_were()
    {
        player.ComeIntoLobby();
        foreach (var isBatsman in new[] { true, false }) DataContainer.Instance.allCharactersDataHolderObj.SetNew(Win(isBatsman).id, true);
        player.Press("SQUAD");
        player.Network.Advance(1);
        // Both stand in front because they are new. The first is not new any more after that, and stays there all the same.
        var before = Order();
        player.Press(before[0]);
        player.Press("INFO");
        player.Press("back");
        player.See(before[1]);
        Assert.Equal(before, Order());

        static string[] Order() => [.. Game.All<PlayerCard>().Where(static card => card.m_placement == ePlacement.Pavillion)
            .OrderBy(static card => card.SiblingIndex).Select(static card => card.Legend.mCharacterName)];
    }

    [Fact]
    public void Whoever_is_taken_out_leaves_a_place_for_the_next_one_who_is_touched()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        TakeOut(squad[1]);
        // Six can't play, and a bowler can't bat for him.
        player.Press("back");
        player.See("Please fill empty slots");
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.Press(fresh.mCharacterName);
        squad[1] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.Network.Advance(1);
        // Who is asked for on his page has his place at once, too.
        var back = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each =>
            each is { isbatsman: true, locked: false } && !squad.Contains(each.id));
        TakeOut(squad[1]);
        Game.All<SquadManager>().Single().PlayerInfoButtonClicked(back);
        player.Press("into the squad");
        player.Network.Advance(1);
        squad[1] = back.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        TakeOut(squad[0]);
        player.Press("no");
        player.Network.Advance(1);
        player.Press("back");
        player.See("PLAY");
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal([], player.Complaints);

        void TakeOut(string id)
        {
            player.Press(Legend(id).mCharacterName);
            player.Press("take out");
            player.See("WHO FILLS THE EMPTY SPOT?");
            player.Network.Advance(1);
        }
    }

    [Fact]
    public void The_pavilion_comes_back_beside_the_squad()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.Network.Advance(1);
        var before = InView();
        Assert.True(before > 3, $"{before} cards");
        player.Press("slide");
        player.Network.Advance(1);
        Assert.True(InView() > before, $"{InView()} cards in the wide pavilion, {before} before");
        player.Press("slide");
        player.Network.Advance(1);
        Assert.Equal(before, InView());

        static int InView() => Game.All<PlayerCard>()
            .Count(static card => card is { IsActive: true, m_placement: ePlacement.Pavillion } && card.GetAbove<ScrollView>()!.Covers(card.Middle));
    }

    [Fact]
    public void The_figures_tell_whom_a_player_leaves_in_his_squad()
    {
        player.ComeIntoLobby();
        player.Network.Instead = static call => call.Address.Contains("telemetry") ? new HttpAnswer(500, "{}") : null;
        player.Press("SQUAD");
        player.Press("INDOOR");
        player.Network.Advance(2);
        player.Press(Legend(UserSession.Instance.Squad[0]).mCharacterName);
        player.Press("COMPARE");
        player.Press("back");
        player.Network.Advance(1);
        Assert.Contains(CustomAnalyticsService.Instance.Pending,
            static row => row.Contains("\"squad_tab\":1", StringComparison.Ordinal) && row.Contains("\"compare\":0", StringComparison.Ordinal));
        player.Press("back");
        var squad = string.Join(',', UserSession.Instance.Deck.Outdoor[0].Squad.Select(id => $"{id}_{Legend(id).level}"));
        Assert.Contains(CustomAnalyticsService.Instance.Pending, row => row.Contains($"\"outdoor_deck\":\"{squad}\"", StringComparison.Ordinal));
    }

    [Fact]
    public void A_legend_among_other_rewards_says_where_he_is_found()
    {
        player.ComeIntoLobby();
        var legend =
            DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each => each is { enabled: true, tourUnlockLevel: 2 });
        RewardLook.Of("character", legend.id, 1).TileIn(UIFrame.Instance!.GetCurrentWindow()!.Root).Click();
        player.See("FOUND IN TOUR 2 KIT");
        player.See(legend.isbatsman ? "BATTING LEGEND" : "BOWLING LEGEND");
        player.See(legend.mCharacterName);
    }

    [Fact]
    public void The_arrow_back_leads_out_of_a_popup_before_it_leads_out_of_the_page()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(Legend(UserSession.Instance.Squad[0])));
        player.Press("class");
        player.See("BATTER CLASSES");
        player.Press("back");
        player.Network.Advance(1);
        Assert.False(player.Sees("BATTER CLASSES"));
        // The same for what the stars of his own shot are worth.
        player.Press("steps");
        player.See("from level 5");
        player.Press("back");
        player.Network.Advance(1);
        Assert.False(player.Sees("from level 5"));
        player.Press("back");
        player.See("PLAY");
    }

    [Fact]
    public void A_card_is_dragged_onto_another_and_both_change_places()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        player.Network.Advance(2);
        Drag(squad[0], onto: squad[2]);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], UserSession.Instance.Squad);
        // Nobody bats in a bowler's place.
        Drag(squad[1], onto: squad[5]);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], UserSession.Instance.Squad);
    }

    [Fact]
    public void A_card_makes_way_for_one_that_is_held_over_it_and_comes_back_when_the_hand_goes_on()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.Network.Advance(2);
        var squad = UserSession.Instance.Squad.ToArray();
        var places = squad.Select(id => player.Game.See(Legend(id).mCharacterName).Middle).ToArray();
        Hold(places[0], TouchPhase.Began);
        Hold(places[1], TouchPhase.Moved);
        Assert.Equal([squad[1], squad[0], .. squad[2..]], OnBoard());
        Hold(places[2], TouchPhase.Moved);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], OnBoard());
        // He is only on his way there.
        Assert.Equal(squad, UserSession.Instance.Squad);
        Hold(new(4, places[0].Y), TouchPhase.Ended);
        Assert.Equal(squad, OnBoard());
        Assert.Equal(squad, UserSession.Instance.Squad);

        void Hold(System.Numerics.Vector2 at, TouchPhase phase)
        {
            ((HeadlessHost)player.Game.Host).Point(Game.Service<Canvases>().ToWindow(at), phase);
            player.Network.Advance(0.5);
            player.Game.Enter();
        }

        static string[] OnBoard() => [.. Game.All<SquadManager>().Single().Squad.Select(static each => each.id)];
    }

    [Fact]
    public void What_could_not_be_told_is_told_later_and_what_is_refused_is_put_back()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        player.Network.Advance(2);
        player.Network.Instead = static call => call.Address.Contains("update_deck") ? throw new HttpRequestException("The line is cut.") : null;
        Drag(squad[0], onto: squad[1]);
        string[] wanted = [squad[1], squad[0], .. squad[2..]];
        Assert.Equal(wanted, UserSession.Instance.Squad);
        player.Restart();
        player.See("PLAY");
        Assert.Equal(wanted, UserSession.Instance.Squad);
        player.Network.Instead = null;
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        // Now the backend knows it, and so does every other device.
        Assert.Equal("", Preferences.GetText("SquadToSave"));
        var profile = NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        Assert.True(player.Network.AdvanceUntil(() => profile.IsCompleted));
        Assert.Equal(wanted, UserSession.PresetOf(profile.Result!.User.PrivateData.Deck, StadiumType.eOutdoor).Squad);

        player.Press("SQUAD");
        player.Network.Advance(2);
        player.Network.Instead =
            static call => call.Address.Contains("update_deck") ? new HttpAnswer(400, "{\"message\":\"THE SQUAD IS INCOMPLETE\",\"code\":3}") : null;
        Drag(squad[2], onto: squad[3]);
        player.See("THE SQUAD IS INCOMPLETE");
        Assert.Equal(wanted, UserSession.Instance.Squad);
    }

    [Fact]
    public void The_squad_for_the_halls_can_be_copied_from_the_other_one()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: false);
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        player.Network.Advance(2);
        Drag(fresh.id, onto: squad[5]);
        player.Press("copy squad");
        player.See("DO YOU WANT TO COPY THESE CHANGES TO THE INDOOR SQUAD?");
        player.Press("YES");
        player.See("INDOOR SQUAD UPDATED");
        Assert.Equal(UserSession.Instance.Squad, UserSession.Instance.SquadFor(StadiumType.eIndoor));
        Assert.Equal(fresh.id, UserSession.Instance.Squad[5]);
        // He plays there now: whether he should is no question any more.
        Assert.False(player.Sees("INDOORS, TOO"));
    }

    [Fact]
    public void Whoever_joins_one_squad_joins_the_other_with_one_more_press()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        string[] Indoors() => [.. UserSession.Instance.SquadFor(StadiumType.eIndoor)];
        var before = Indoors();
        player.Press("SQUAD");
        player.Network.Advance(2);
        Drag(fresh.id, onto: before[2]);
        Assert.Equal(before, Indoors());
        player.Press("INDOORS, TOO");
        player.See("INDOOR SQUAD UPDATED");
        before[2] = fresh.id;
        Assert.Equal(before, Indoors());
        Assert.False(player.Sees("INDOORS, TOO"));
    }

    [Fact]
    public void Whoever_is_better_in_a_comparison_takes_the_place_at_once()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        player.Press(Legend(squad[3]).mCharacterName);
        player.Press("COMPARE");
        player.Press($"face {fresh.mCharacterName}");
        // Both have a way to their own page, and back.
        player.Press("right info");
        player.Press("story");
        player.See(fresh.bio.Length > 0 ? fresh.quote : "");
        player.Press("compare");
        player.Press("right class");
        player.See("BATTER CLASSES");
        player.Press("close");
        player.Press("SWAP THEM");
        player.Network.Advance(1);
        squad[3] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.See("OUTDOOR");

        // Now both play outdoors, where there is nothing to change. In the halls one of them still waits.
        player.Press(Legend(squad[2]).mCharacterName);
        player.Press("COMPARE");
        player.Press($"face {fresh.mCharacterName}");
        player.Network.Advance(1);
        Assert.False(player.Sees("SWAP THEM"));
        player.Press("back");
        player.Press("INDOOR");
        player.Press(Legend(squad[2]).mCharacterName);
        player.Press("COMPARE");
        player.Press($"face {fresh.mCharacterName}");
        player.Press("SWAP THEM");
        player.Network.Advance(1);
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal(fresh.id, UserSession.Instance.SquadFor(StadiumType.eIndoor)[2]);
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void What_the_next_level_brings_is_shown_before_it_is_paid_for()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, legend.maxUnits);
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
        player.Press("next level");
        player.See($"{legend.mCharacterName}, LEVEL 2");
        Assert.Equal(1, legend.level);
        player.Press("upgrade now");
        player.See("LEVEL 2!");
        Assert.Equal(2, legend.level);
    }

    private void Drag(string legend, string onto)
    {
        player.Game.Enter();
        var (from, to) = (player.Game.See(Legend(legend).mCharacterName), player.Game.See(Legend(onto).mCharacterName));
        player.Game.Drag(from.Middle, to.Middle);
        player.Network.Advance(1);
        player.Game.Enter();
    }

    [Fact]
    public void What_was_arranged_on_another_device_since_counts_more()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.ToArray();
        var elsewhere = UserSession.Instance.Deck.Clone();
        player.Press("SQUAD");
        player.Network.Advance(2);
        player.Network.Instead = static call => call.Address.Contains("update_deck") ? throw new HttpRequestException("The line is cut.") : null;
        Drag(squad[0], onto: squad[1]);
        // It is sent again a few times, after waits that nobody knows.
        player.Network.Advance(10);
        player.Network.Instead = null;
        var arranged = UserSession.PresetOf(elsewhere, StadiumType.eOutdoor).Squad;
        (arranged[2], arranged[3]) = (arranged[3], arranged[2]);
        var told = NetworkService.ApiService.UpdateDeckAsync(elsewhere, static _ => { });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted) && told.Result);
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        Assert.Equal([squad[0], squad[1], squad[3], squad[2], .. squad[4..]], UserSession.Instance.Squad);
    }

    [Fact]
    public void What_is_arranged_on_another_device_while_the_cards_lie_there_stays_arranged()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.Network.Advance(2);
        var squad = UserSession.Instance.Squad.ToArray();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call =>
        {
            var theirs = call.Player.PrivateData.Deck.Outdoor[0].Squad;
            return (theirs[0], theirs[1]) = (theirs[1], theirs[0]);
        });
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        Drag(squad[2], onto: squad[3]);
        Assert.Equal([squad[1], squad[0], squad[3], squad[2], .. squad[4..]], UserSession.Instance.Squad);
    }

    [Fact]
    public void Whoever_came_last_waits_beside_the_squad_until_the_player_has_been_there()
    {
        player.ComeIntoLobby();
        foreach (var isBatsman in new[] { true, false })
        {
            DataContainer.Instance.allCharactersDataHolderObj.SetNew(Win(isBatsman).id, true);
            player.Network.Advance(2);
        }
        player.Press("INVENTORY");
        player.Press("back");
        player.See("newcomer");
        Assert.Contains(DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each =>
            each is { isNew: true, isbatsman: false }).mCharacterName, ((Button)player.Game.See("newcomer")).Text);
        // Somebody joins while he is at home.
        var last = Win(isBatsman: true);
        Showcase.Open([new(RewardType.character, last.id, 1, IsNew: true)]);
        DataContainer.Instance.allCharactersDataHolderObj.SetNew(last.id, true);
        player.Collect();
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("newcomer") && ((Button)player.Game.See("newcomer")).Text.Contains(last.mCharacterName), 20));
        player.Press("newcomer");
        player.See("BACK TO THE SQUAD");
        player.Press("SQUAD");
        player.Press("back");
        player.See("PLAY");
        player.Network.Advance(2);
        Assert.False(player.Sees("newcomer"));
    }

    [Fact]
    public void Arrow_keys_and_Enter_are_enough_to_bring_somebody_into_the_squad()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        var before = Legend(UserSession.Instance.Squad[1]);
        player.Press("SQUAD");
        player.Network.Advance(1);
        Choose(fresh.mCharacterName);
        Choose("SWAP");
        // Escape takes back the question, and what can be done with a card, not the whole window.
        player.Game.Press(Key.Escape);
        player.Network.Advance(1);
        Choose(fresh.mCharacterName);
        player.Game.Press(Key.Escape);
        player.Network.Advance(1);
        Choose(fresh.mCharacterName);
        Choose("SWAP");
        Choose(before.mCharacterName);
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Squad[1] == fresh.id));
    }

    /// <summary>Goes there as somebody would who sees where the ring is.</summary>
    private void Choose(string words)
    {
        player.See(words);
        for (var steps = 0; steps < 20; steps++)
        {
            player.Game.Enter();
            var (ring, wanted) = (Game.All<Widget>().FirstOrDefault(static each => each.Name == "ring"), player.Game.See(words));
            var way = wanted.Middle - (ring?.Middle ?? default);
            if (ring != null && way.Length() < 4)
            {
                player.Game.Press(Key.Enter);
                player.Network.Advance(1);
                return;
            }
            player.Game.Press(MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X > 0 ? Key.Right : Key.Left : way.Y > 0 ? Key.Up : Key.Down);
            player.Network.Advance(0.5);
        }
        throw new TimeoutException($"The keys don't lead to \"{words}\".");
    }
}
