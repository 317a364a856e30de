/*
 * Plays the squad page as somebody would who presses, drags, holds and uses the keys, and compares
 * the squad in UserSession with the expected one. Each test comes into the lobby first, and many
 * then copy the squad into an array, on which the expected changes are made by hand. Win brings a
 * new legend, Drag moves one card onto another, and Choose finds its way with the arrow keys.
 * Network.Advance lets time pass between the steps. The tests count on batters at indices 0 to 3
 * and on bowlers at index 5 and at the end.
 */
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SquadTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static CharacterFixedData Legend(string id) => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id)!;

    /// <summary>Somebody whom the player doesn't have yet comes to him.</summary>
    private CharacterFixedData Win(bool isBatsman)
    {
        // He is picked while still locked, before his card is given. First throws if nobody of
        // this kind is locked any more.
        var fresh = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each => each.isbatsman == isBatsman && each.locked);
        player.GiveCards(fresh.id, 1);
        return fresh;
    }

    /// <summary>
    /// A second card arrives between SWAP and the choice of who leaves. The question must stay with
    /// the legend it was asked for, whatever the new card does to the order in the pavilion.
    /// </summary>
    [Fact]
    public void Who_looks_for_a_place_is_still_asked_about_when_the_cards_lie_otherwise()
    {
        player.ComeIntoLobby();
        var strangers = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each =>
            each is { enabled: true, isbatsman: true, locked: true }).OrderBy(static each => each.characterRarity).ToArray();
        // The two ends of the order by rarity. There must be at least two locked batters, or both
        // names would mean the same legend and the test would prove nothing.
        var (asking, rarer) = (strangers[0], strangers[^1]);
        player.GiveCards(asking.id, 1);
        player.Press("SQUAD");
        player.Press(asking.mCharacterName);
        player.Press("SWAP");
        player.GiveCards(rarer.id, 1);
        player.Press(Legend(UserSession.Instance.Squad[1]).mCharacterName);
        player.Network.Advance(1);
        Assert.Equal(asking.id, UserSession.Instance.Squad[1]);
    }

    [Fact]
    public void A_legend_from_the_pavilion_takes_the_place_of_one_of_his_kind()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        // ToArray keeps both squads as they were before the swap, so that one assignment below is
        // enough to make the expected outdoor squad.
        var squad = UserSession.Instance.Squad.ToArray();
        var indoors = UserSession.Instance.SquadFor(StadiumType.eIndoor).ToArray();
        player.Press("SQUAD");
        player.Press(fresh.mCharacterName);
        player.Press("SWAP");
        player.See("Select a Batsman to replace");
        // A bowler can't make room for a batter.
        player.Press(Legend(squad[^1]).mCharacterName);
        // The press on the bowler must have left the question open, or this one would only select
        // a card and the swap would not happen.
        player.Press(Legend(squad[1]).mCharacterName);
        squad[1] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        // The halls have a squad of their own.
        Assert.Equal(indoors, TeamDataHolder.OfPlayer(StadiumType.eIndoor).characterSharedDataList.Select(static each => Legends.Get(each.mCharacterId).id));
        // After a restart the squad has to come from what was saved, no longer from the memory of
        // the page.
        player.Restart();
        player.See("PLAY");
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal([], player.Complaints);
    }

    /// <summary>
    /// While a batter is being replaced, the new bowler is out of sight and the new batter can be
    /// weighed against the one who leaves. Once the question is refused, the bowler is back.
    /// </summary>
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
        // The pointer only rests on the card and presses nothing. The card's middle is a place on
        // the canvas and has to be turned into one in the window, which is what the host expects.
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
        // One of each kind is marked as new, so that two cards stand in front and a change in
        // their order would show.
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

        // Sorted by SiblingIndex, so that the result tells how the cards lie beside each other and
        // not in which order Game.All happens to find them.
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
        // The gap exists only on the page. The session keeps the full squad until somebody fills
        // the empty spot, so nothing incomplete is stored in between.
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.Press(fresh.mCharacterName);
        squad[1] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.Network.Advance(1);
        // Who is asked for on his page has his place at once, too.
        var back = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each =>
            each is { isbatsman: true, locked: false } && !squad.Contains(each.id));
        TakeOut(squad[1]);
        // His page is opened directly. A touch on his card would put him into the empty spot at
        // once, as it did with the new legend above, and his page would not be tried.
        Game.All<SquadManager>().Single().PlayerInfoButtonClicked(back);
        player.Press("into the squad");
        player.Network.Advance(1);
        squad[1] = back.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        TakeOut(squad[0]);
        // Refusing the question puts the one taken out back into his place. Only therefore does
        // the arrow lead to the lobby afterwards, instead of asking for the empty slots to be
        // filled.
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
        // With hardly a card in view the comparisons below would say little, so the narrow
        // pavilion has to show at least four.
        Assert.True(before > 3, $"{before} cards");
        player.Press("slide");
        player.Network.Advance(1);
        Assert.True(InView() > before, $"{InView()} cards in the wide pavilion, {before} before");
        player.Press("slide");
        player.Network.Advance(1);
        Assert.Equal(before, InView());

        // A card counts when its middle lies inside the scroll view around it. One that is cut off
        // at the edge therefore counts as long as more than about half of it shows.
        static int InView() => Game.All<PlayerCard>()
            .Count(static card => card is { IsActive: true, m_placement: ePlacement.Pavillion } && card.GetAbove<ScrollView>()!.Covers(card.Middle));
    }

    [Fact]
    public void The_figures_tell_whom_a_player_leaves_in_his_squad()
    {
        player.ComeIntoLobby();
        // Telemetry is refused so that the rows stay in Pending, where the checks below can read
        // them. Other calls get their usual answers.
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
        // The first arrow back left the comparison; this one leaves the squad page, and the deck
        // is looked for after that.
        player.Press("back");
        // Each entry is the id, an underscore and the level, joined by commas: "a" at level 1 and
        // "b" at level 3 give "a_1,b_3". It is the outdoor squad, although the indoor tab was the
        // last one open.
        var squad = string.Join(',', UserSession.Instance.Deck.Outdoor[0].Squad.Select(id => $"{id}_{Legend(id).level}"));
        Assert.Contains(CustomAnalyticsService.Instance.Pending, row => row.Contains($"\"outdoor_deck\":\"{squad}\"", StringComparison.Ordinal));
    }

    [Fact]
    public void The_arrow_back_leads_out_of_a_popup_before_it_leads_out_of_the_page()
    {
        player.ComeIntoLobby();
        // The page is opened straight from the lobby, without the squad page in between. That is
        // why the last arrow back must end at PLAY.
        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(Legend(UserSession.Instance.Squad[0])));
        player.Press("class");
        player.See("BATTER CLASSES");
        player.Press("back");
        // The popup gets a second to go away before it is checked that its words are gone.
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
        // The two change places and nobody is pushed along: a, b, c becomes c, b, a. Had the card
        // been inserted instead, b would have moved as well.
        Drag(squad[0], onto: squad[2]);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], UserSession.Instance.Squad);
        // Nobody bats in a bowler's place.
        Drag(squad[1], onto: squad[5]);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], UserSession.Instance.Squad);
    }

    /// <summary>
    /// The page shows an exchange while the card is still held, but the session learns of it only
    /// when the card is let go over a place. OnBoard reads the one, UserSession the other.
    /// </summary>
    [Fact]
    public void A_card_makes_way_for_one_that_is_held_over_it_and_comes_back_when_the_hand_goes_on()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.Network.Advance(2);
        var squad = UserSession.Instance.Squad.ToArray();
        // The places are measured once, before a card moves. Later the cards lie elsewhere, and
        // looking them up again by name would lead the hand to the wrong spot.
        var places = squad.Select(id => player.Game.See(Legend(id).mCharacterName).Middle).ToArray();
        Hold(places[0], TouchPhase.Began);
        Hold(places[1], TouchPhase.Moved);
        // Held over the second place, a, b, c shows as b, a, c. Over the third it must be c, b, a:
        // b has gone home first. If the exchanges were piled up, it would be b, c, a.
        Assert.Equal([squad[1], squad[0], .. squad[2..]], OnBoard());
        Hold(places[2], TouchPhase.Moved);
        Assert.Equal([squad[2], squad[1], squad[0], .. squad[3..]], OnBoard());
        // He is only on his way there.
        Assert.Equal(squad, UserSession.Instance.Squad);
        // He is let go at the far side, away from the places measured above, so the exchange on
        // show is taken back and nothing is stored.
        Hold(new(4, places[0].Y), TouchPhase.Ended);
        Assert.Equal(squad, OnBoard());
        Assert.Equal(squad, UserSession.Instance.Squad);

        // The calls have to follow one touch in order: Began, then Moved, then Ended. After each
        // there is half a second for the cards to make way.
        void Hold(System.Numerics.Vector2 at, TouchPhase phase)
        {
            ((HeadlessHost)player.Game.Host).Point(Game.Service<Canvases>().ToWindow(at), phase);
            player.Network.Advance(0.5);
            player.Game.Enter();
        }

        static string[] OnBoard() => [.. Game.All<SquadManager>().Single().Squad.Select(static each => each.id)];
    }

    /// <summary>
    /// A cut line and a refusal are different things. When the line is cut, the player's wish
    /// stands, outlasts a restart and is sent after a later one. When the backend answers with 400,
    /// the wish is undone and the player reads why.
    /// </summary>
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
        // The line has to be whole again before the restart, because it is at the next start that
        // the waiting squad is sent.
        player.Network.Instead = null;
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        // Now the backend knows it, and so does every other device.
        Assert.Equal("", Preferences.GetText("SquadToSave"));
        // forceUpdate asks for the profile anew, so that the squad compared below is the one the
        // backend holds and not merely the session's.
        var profile = NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        Assert.True(player.Network.AdvanceUntil(() => profile.IsCompleted));
        Assert.Equal(wanted, UserSession.PresetOf(profile.Result!.User.PrivateData.Deck, StadiumType.eOutdoor).Squad);

        player.Press("SQUAD");
        player.Network.Advance(2);
        player.Network.Instead =
            static call => call.Address.Contains("update_deck") ? new HttpAnswer(400, "{\"message\":\"THE SQUAD IS INCOMPLETE\",\"code\":3}") : null;
        Drag(squad[2], onto: squad[3]);
        player.See("THE SQUAD IS INCOMPLETE");
        // The exchange from the first half was accepted and remains; only the refused one of the
        // third and fourth card is gone. So the same expected squad serves again.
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
        // The fresh legend is a bowler and needs a bowler's place, hence index 5. The drag makes
        // the outdoor squad differ from the indoor one, so that there is something to copy.
        Drag(fresh.id, onto: squad[5]);
        player.Press("copy squad");
        player.See("DO YOU WANT TO COPY THESE CHANGES TO THE INDOOR SQUAD?");
        player.Press("YES");
        player.See("INDOOR SQUAD UPDATED");
        Assert.Equal(UserSession.Instance.Squad, UserSession.Instance.SquadFor(StadiumType.eIndoor));
        // Two squads that had never changed would be equal, too. This shows that the drag worked
        // before the copy.
        Assert.Equal(fresh.id, UserSession.Instance.Squad[5]);
        // He plays there now: whether he should is no question any more.
        Assert.False(player.Sees("INDOORS, TOO"));
    }

    [Fact]
    public void Whoever_joins_one_squad_joins_the_other_with_one_more_press()
    {
        player.ComeIntoLobby();
        var fresh = Win(isBatsman: true);
        // Each call makes a new array, so the copy in before can be changed below without touching
        // the session.
        string[] Indoors() => [.. UserSession.Instance.SquadFor(StadiumType.eIndoor)];
        var before = Indoors();
        player.Press("SQUAD");
        player.Network.Advance(2);
        // The drag happens outdoors, but the place is named after the indoor squad. This works
        // because a new player has the same legend at index 2 in both.
        Drag(fresh.id, onto: before[2]);
        Assert.Equal(before, Indoors());
        player.Press("INDOORS, TOO");
        player.See("INDOOR SQUAD UPDATED");
        before[2] = fresh.id;
        Assert.Equal(before, Indoors());
        Assert.False(player.Sees("INDOORS, TOO"));
    }

    /// <summary>
    /// The comparison offers the exchange only when it would change the squad of the tab from which
    /// it was opened. Outdoors, then outdoors with both already in, then indoors: the offer has to
    /// come, stay away and come again.
    /// </summary>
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
        // Both are in the outdoor squad by now, the fresh one at index 3 and this one at index 2,
        // so SWAP THEM must be missing.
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
        // The exchange in the halls must not reach the outdoor squad, which still has the fresh
        // legend at index 3, while indoors he stands at index 2.
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal(fresh.id, UserSession.Instance.SquadFor(StadiumType.eIndoor)[2]);
        Assert.Equal([], player.Complaints);
    }

    /// <summary>
    /// Both cards must be in sight, since they are found by name and dragged from middle to middle.
    /// It doesn't tell whether the drop was accepted; the caller has to compare the squads
    /// afterwards.
    /// </summary>
    private void Drag(string legend, string onto)
    {
        player.Game.Enter();
        var (from, to) = (player.Game.See(Legend(legend).mCharacterName), player.Game.See(Legend(onto).mCharacterName));
        player.Game.Drag(from.Middle, to.Middle);
        player.Network.Advance(1);
        player.Game.Enter();
    }

    /// <summary>
    /// A change that could not be sent waits on this device, and meanwhile the deck is changed
    /// through another one. At the next start the backend's later arrangement wins, and the waiting
    /// change is given up.
    /// </summary>
    [Fact]
    public void What_was_arranged_on_another_device_since_counts_more()
    {
        player.ComeIntoLobby();
        var squad = UserSession.Instance.Squad.ToArray();
        // Cloned before the drag, so it holds the squad that another device would still know and
        // none of the change made here.
        var elsewhere = UserSession.Instance.Deck.Clone();
        player.Press("SQUAD");
        player.Network.Advance(2);
        player.Network.Instead = static call => call.Address.Contains("update_deck") ? throw new HttpRequestException("The line is cut.") : null;
        Drag(squad[0], onto: squad[1]);
        // It is sent again a few times, after waits that nobody knows.
        player.Network.Advance(10);
        player.Network.Instead = null;
        // The preset belongs to the cloned deck, so exchanging two entries in it changes the very
        // deck that is sent below.
        var arranged = UserSession.PresetOf(elsewhere, StadiumType.eOutdoor).Squad;
        (arranged[2], arranged[3]) = (arranged[3], arranged[2]);
        var told = NetworkService.ApiService.UpdateDeckAsync(elsewhere, static _ => { });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted) && told.Result);
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        // Here a, b, c, d became b, a, c, d; the other device made a, b, d, c of it. The latter is
        // expected whole, not a mixture such as b, a, d, c.
        Assert.Equal([squad[0], squad[1], squad[3], squad[2], .. squad[4..]], UserSession.Instance.Squad);
    }

    /// <summary>
    /// Unlike in the test before, both changes must stand here: the page is open when the session
    /// reads the new deck, and the next drag has to build on that one, not on the squad it was
    /// opened with.
    /// </summary>
    [Fact]
    public void What_is_arranged_on_another_device_while_the_cards_lie_there_stays_arranged()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.Network.Advance(2);
        var squad = UserSession.Instance.Squad.ToArray();
        // The deck is changed in the backend itself, past the client, which learns of it only
        // through the Refresh below.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call =>
        {
            var theirs = call.Player.PrivateData.Deck.Outdoor[0].Squad;
            return (theirs[0], theirs[1]) = (theirs[1], theirs[0]);
        });
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        Drag(squad[2], onto: squad[3]);
        // The backend turned a, b, c, d into b, a, c, d, and the drag makes b, a, d, c of that. If
        // the page had kept its old squad, the result would be a, b, d, c.
        Assert.Equal([squad[1], squad[0], squad[3], squad[2], .. squad[4..]], UserSession.Instance.Squad);
    }

    [Fact]
    public void Whoever_came_last_waits_beside_the_squad_until_the_player_has_been_there()
    {
        player.ComeIntoLobby();
        // The bowler comes two seconds after the batter, which makes him the last. That is why the
        // button is expected to carry a bowler's name below.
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
        // The button may still show the bowler for a while, so both its presence and the new name
        // are waited for.
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("newcomer") && ((Button)player.Game.See("newcomer")).Text.Contains(last.mCharacterName), 20));
        player.Press("newcomer");
        player.See("BACK TO THE SQUAD");
        player.Press("SQUAD");
        // Having been on the squad page is what takes the button away; nobody has to be put into
        // the squad for that.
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
        // Looked up before the swap, because the last choice needs the name of the one who leaves,
        // and index 1 will belong to somebody else afterwards.
        var before = Legend(UserSession.Instance.Squad[1]);
        player.Press("SQUAD");
        player.Network.Advance(1);
        Choose(fresh.mCharacterName);
        Choose("SWAP");
        // Escape takes back the question, and what can be done with a card, not the whole window.
        player.Game.Press(Key.Escape);
        // The first Escape comes while the swap is being asked about, the second while a card is
        // merely chosen. After each the fresh card must be reachable again, which it would not be
        // if the page had closed.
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
        // The card and the ring are looked up anew at each step, because both may have moved since
        // the last key. Twenty steps are the limit, so that a ring that goes in circles ends in an
        // exception and not in an endless loop.
        for (var steps = 0; steps < 20; steps++)
        {
            player.Game.Enter();
            var (ring, wanted) = (Game.All<Widget>().FirstOrDefault(static each => each.Name == "ring"), player.Game.See(words));
            // As long as there is no ring, the way is reckoned from the origin. A key is then
            // pressed all the same, but never Enter, since the check below asks for a ring.
            var way = wanted.Middle - (ring?.Middle ?? default);
            if (ring != null && way.Length() < 4)
            {
                player.Game.Press(Key.Enter);
                player.Network.Advance(1);
                return;
            }
            // The longer side of the way decides. With 30 to the right and 80 down, that is (30,
            // -80), Down is pressed; Y grows upwards here. When both sides are equal, it goes up
            // or down.
            player.Game.Press(MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X > 0 ? Key.Right : Key.Left : way.Y > 0 ? Key.Up : Key.Down);
            player.Network.Advance(0.5);
        }
        throw new TimeoutException($"The keys don't lead to \"{words}\".");
    }
}
