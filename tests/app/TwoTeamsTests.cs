/*
 * Checks that each team keeps its own things when players change teams, carry one to another
 * device, visit a friend's house or play on two devices at once. A second player is built on the
 * first one's network, so both talk to the same backend but have a game each. UserSession,
 * DataContainer and the other statics speak for the game that is entered, so ids are kept in
 * locals before another player acts, and tests enter a game before they read from it. Changing
 * teams or houses takes effect with a Restart, which the tests carry out themselves.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TwoTeamsTests
{
    [Fact]
    public void A_password_lets_another_team_play_here_and_takes_nobodys_place()
    {
        using var kings = new Newcomer();
        kings.ComeIntoLobby();
        var theirs = UserSession.Instance.UserId;
        // The two teams wear different emojis, 2 here and 1 for the guest, so that later not only
        // the id but also the belongings show who is playing.
        WearFirst(kings, 2);
        var linked = ONDEXManager.Instance.LinkAccount("kings", "googly googly");
        Assert.True(kings.Network.AdvanceUntil(() => linked.IsCompleted) && linked.Result);

        var guest = new Newcomer(kings.Network, seed: 2);
        guest.ComeIntoLobby();
        var mine = UserSession.Instance.UserId;
        WearFirst(guest, 1);
        Assert.NotEqual(theirs, mine);
        var begins = 0;
        // Only counts the requests; the restart itself is done below by the test.
        AppService.Instance.RestartRequested += () => begins++;
        OpenAccount();
        guest.Press("LOG IN");
        guest.Game.Type("Name or e-mail", "Kings");
        Give("wrong wrong");
        guest.See("NAME OR PASSWORD IS WRONG");
        // A wrong password neither asks for a restart nor takes the guest's own team from him.
        Assert.Equal((0, mine), (begins, UserSession.Instance.UserId));
        Give("googly googly");
        Assert.True(guest.Network.AdvanceUntil(() => begins > 0, 10));

        guest.Restart();
        guest.See("PLAY");
        // Id and emoji are both those of the kings, although the emoji was chosen on another
        // device.
        Assert.Equal((theirs, Emojis[2]), (UserSession.Instance.UserId, Worn));
        OpenAccount();
        guest.Press("LOG OUT");
        guest.See("LOG OUT?");
        // Taken before he logs out, so that the old token can be tried against the backend
        // afterwards.
        var login = UserSession.Instance.Session!.AuthToken;
        guest.Press("YES");
        guest.Network.Advance(1);
        // Nobody comes in with what is left of it.
        Assert.Equal(401, guest.Network.Backend.Answer(Routes.GetPlayerDetails.Method, Routes.GetPlayerDetails.Path, "", "Bearer " + login, "").Status);
        guest.Restart();
        guest.See("START PLAYING");
        guest.Network.Advance(3);
        // The squad that played here last waits at full strength.
        Assert.Equal(7, Game.All<Character>().Count());
        guest.Press("START PLAYING");
        guest.See("PLAY");
        // No password was typed since he logged out: the device still knows the guest's own team
        // and returns to it with its emoji.
        Assert.Equal((mine, Emojis[1]), (UserSession.Instance.UserId, Worn));

        void OpenAccount()
        {
            guest.Press("menu");
            guest.Press("ACCOUNT");
        }

        void Give(string word)
        {
            guest.See("CHANGE TEAMS");
            guest.Game.Type("Password", word);
            guest.Game.Press("give password");
        }
    }

    [Fact]
    public void A_code_takes_a_team_along_to_another_computer_of_the_house()
    {
        using var kings = new Newcomer();
        kings.ComeIntoLobby();
        var theirs = UserSession.Instance.UserId;
        // Set for the kings' game before the account is opened, and again below for the other
        // player's.
        AppConfig.Servers.HasOpenHouse = true;
        OpenAccount(kings);
        kings.Press("GET CODE");
        kings.See("TAKE YOUR TEAM ALONG");
        kings.Press("COPY IT");
        kings.Network.Advance(1);
        // Read while the kings' game is the one in use, before the other player begins.
        var code = Device.Instance.Clipboard;
        Assert.Equal(10, code.Length);

        var other = new Newcomer(kings.Network, seed: 2);
        other.ComeIntoLobby();
        Assert.NotEqual(theirs, UserSession.Instance.UserId);
        AppConfig.Servers.HasOpenHouse = true;
        OpenAccount(other);
        other.Press("TYPE CODE");
        // Ten letters like a real code, so it is refused for what it says and not for its length.
        Give("WRONGWRONG");
        other.See("THIS CODE IS WRONG OR TOO OLD");
        Give(code);
        other.Network.Advance(2);
        // The code is accepted in the running game, but the team is looked for only after a
        // restart.
        other.Restart();
        other.See("PLAY");
        Assert.Equal(theirs, UserSession.Instance.UserId);

        void Give(string word)
        {
            other.Game.Type("team code", word);
            other.Game.Press("give team code");
            // Gives the answer time to arrive before the caller looks at the screen or restarts.
            other.Network.Advance(1);
        }

        static void OpenAccount(Newcomer player)
        {
            player.Press("menu");
            player.Press("ACCOUNT");
        }
    }

    /// <summary>In a friend's house he has another squad, other trophies and other news.</summary>
    [Fact]
    public void Whoever_visits_a_friend_finds_what_he_had_seen_when_he_is_home_again()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        var (home, legends) = (UserSession.Instance.UserId, DataContainer.Instance.allCharactersDataHolderObj);
        legends.SetNew(legends.CharacterFixedDataList.First(static each => each.locked).id, true);
        (string, int)[] known = [("TrophyRoadSeen", 400), (Constants.PlayerPrefNames.LbRankChangeBy, 3), (Constants.PlayerPrefNames.CurrentLeagueNumber, 12)];
        // Values a new team would not have by itself, so finding them at the friend's, or missing
        // them at home, shows that the two were mixed.
        foreach (var (what, value) in known) Preferences.Set(what, value);
        GoToFriend(player);
        Assert.NotEqual(home, UserSession.Instance.UserId);
        Assert.Equal(0, DataContainer.Instance.allCharactersDataHolderObj.GetNewPlayerCount);
        // At the friend's none of the three may shine through.
        Assert.All(known, static each => Assert.NotEqual(each.Item2, Preferences.GetInt(each.Item1)));
        // Not even if he takes leave of his team there for good.
        player.Press("menu");
        player.Press("ACCOUNT");
        player.Press("DELETE");
        player.Press("DELETE ALL");
        // Deleting the team there also ends the visit; the restart after it then leads home.
        Assert.True(player.Network.AdvanceUntil(static () => AppConfig.Servers.Visited == null, 20));
        player.Restart();
        player.See("PLAY");
        Assert.Equal(home, UserSession.Instance.UserId);
        // What was deleted at the friend's must not have touched what is kept for home.
        Assert.All(known, static each => Assert.Equal(each.Item2, Preferences.GetInt(each.Item1)));
    }

    /// <summary>What he has won there he does not have at home.</summary>
    [Fact]
    public void Whoever_dresses_his_squad_at_a_friends_wears_his_own_things_at_home()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        // The same legend is dressed in both places: with the last shirt but one at home and the
        // last one at the friend's. If the two were mixed, it would show.
        var legend = UserSession.Instance.Squad[0];
        Wardrobe().PutOn(Enum.Parse<CharacterId>(legend), ModelMeshType.eUpperbody, Shirts()[^2]);
        // Lets the shirt reach the backend. The emoji below is put on without such a pause, so the
        // two take different ways home.
        player.Network.Advance(3);
        // Of this his backend has not heard when he leaves.
        ItemSlots.Put(ModelMeshType.eEmojis, 0, Emojis[2]);
        var (emojis, shirt) = (Worn, Shirt());
        GoToFriend(player);
        // Both must differ there; one of them being the same is enough to fail.
        Assert.False(emojis == Worn || shirt == Shirt());
        Wardrobe().PutOn(Enum.Parse<CharacterId>(legend), ModelMeshType.eUpperbody, Shirts()[^1]);
        ItemSlots.Put(ModelMeshType.eEmojis, 0, Emojis[5]);
        // A plain restart leads home, since GoToFriend names the friend's house only for the game
        // it has begun.
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(3);
        Assert.Equal((emojis, shirt), (Worn, Shirt()));
        // The emoji he left with unsent has reached his own backend by now, and the friend's emoji
        // has not taken its place.
        Assert.Equal(emojis, player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.Worn["Slot_eEmojis_0"]));

        // Looked up anew at each call, because a holder kept from before a restart would belong to
        // the game that has ended.
        CharacterCoustumeIdHolder Wardrobe() => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(legend)!.characterCoustumeIdHolder;
        List<string> Shirts() => Wardrobe().totalCostumes.Find(static slot => slot.MeshType == ModelMeshType.eUpperbody)!.CoustumeIdList;
        string Shirt() => Wardrobe().GetCurrentCostumesBasedOnPreset().Find(static slot => slot.MeshType == ModelMeshType.eUpperbody)!.CoustumeIdList[0];
    }

    /// <summary>He has come to play with his friend, and has no team of his own yet. When his game ends in a match, the friend waits only half a minute.</summary>
    [Fact]
    public void Whoever_comes_back_to_a_friends_game_is_asked_nothing()
    {
        using var player = new Newcomer();
        // He goes as far as the login but never presses START PLAYING, so no team exists when the
        // game is restarted.
        player.Press("CONTINUE");
        player.See("START PLAYING");
        player.Restart();
        AppConfig.Servers.Visited = new Neighbour(new House("a house", "PIP", 1, 2, 3, []), "127.0.0.1");
        // Nothing is pressed after the restart, so the choice of a side must come up by itself,
        // and within 15.
        player.See("CRICKET FAN", 15);
    }

    [Fact]
    public void What_a_player_does_on_one_device_shows_on_his_other_one()
    {
        using var here = new Newcomer();
        here.ComeIntoLobby();
        var linked = ONDEXManager.Instance.LinkAccount("kings", "googly googly");
        Assert.True(here.Network.AdvanceUntil(() => linked.IsCompleted) && linked.Result);
        var there = new Newcomer(here.Network, seed: 2);
        there.Press("CONTINUE");
        there.Press("LOG IN WITH PASSWORD");
        there.Game.Type("Name or e-mail", "Kings");
        there.Game.Type("Password", "googly googly");
        there.Game.Press("give password");
        there.See("PLAY");
        there.Network.Advance(3);

        // The second device was used last, so this is its session, and the changes below are sent
        // from there.
        var me = UserSession.Instance;
        // The reply is not waited for, as what counts is the other device's screen: it must show
        // the new number within 3 without a touch.
        _ = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, 77_777, 1, me.Trophy, 1);
        Assert.True(here.Network.AdvanceUntil(() => here.Sees("77,777"), 3));
        // While one of them sleeps he goes on at the other.
        here.Game.Enter();
        here.Game.Pause(true);
        there.Game.Enter();
        _ = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, 88_888, 1, me.Trophy, 1);
        // The change happens while the first device is paused. It has to catch up after waking,
        // with nothing sent to it a second time.
        here.Network.Advance(5);
        here.Game.Enter();
        here.Game.Pause(false);
        Assert.True(here.Network.AdvanceUntil(() => here.Sees("88,888"), 6));

        here.Game.Enter();
        // The window is open before the spin is used elsewhere, so it has to change while he looks
        // at it.
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        here.See("1 SPIN LEFT");
        there.Game.Enter();
        _ = NetworkService.ApiService.ClaimSpinWheelReward();
        _ = NetworkService.ApiService.SetUserName("ROYAL KINGS");
        here.See("0 SPINS LEFT", 6);
        here.See("ROYAL KINGS", 6);

        // He changes the order of his emojis there, and a shirt, and goes on here with what he sees.
        there.Game.Enter();
        var (first, second) = (Worn, ItemSlots.In(ModelMeshType.eEmojis, 1));
        // Putting on an emoji that another slot already holds swaps the two: A, B becomes B, A,
        // which is what the first device must show below.
        ItemSlots.Put(ModelMeshType.eEmojis, 0, second);
        var legend = UserSession.Instance.Squad[0];
        var shirt = Shirts()[^1];
        Wardrobe().PutOn(Enum.Parse<CharacterId>(legend), ModelMeshType.eUpperbody, shirt);
        here.Network.Advance(5);
        // Without this the helpers would read the second device, where the change was made, and
        // prove nothing.
        here.Game.Enter();
        Assert.Equal((second, first), (Worn, ItemSlots.In(ModelMeshType.eEmojis, 1)));
        Assert.Equal(shirt, Wardrobe().GetCurrentCostumesBasedOnPreset().Find(static slot => slot.MeshType == ModelMeshType.eUpperbody)!.CoustumeIdList[0]);

        CharacterCoustumeIdHolder Wardrobe() => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(legend)!.characterCoustumeIdHolder;
        List<string> Shirts() => Wardrobe().totalCostumes.Find(static slot => slot.MeshType == ModelMeshType.eUpperbody)!.CoustumeIdList;
    }

    private static List<string> Emojis => DataContainer.Instance.globalInventoryHolder.GetEmojisDataList[0].CoustumeIdList;
    private static string Worn => ItemSlots.In(ModelMeshType.eEmojis, 0);

    /// <summary>What a team has chosen to take along belongs to it, wherever it plays.</summary>
    private static void WearFirst(Newcomer player, int emoji)
    {
        ItemSlots.Put(ModelMeshType.eEmojis, 0, Emojis[emoji]);
        // Time for the choice to reach the backend, from where another device can get it.
        player.Network.Advance(3);
    }

    /// <summary>At his house nobody knows the player yet.</summary>
    private static void GoToFriend(Newcomer player)
    {
        // The restart comes first, because the visit is set for the new game; it is set before the
        // network advances, so the start already goes to the friend's house.
        player.Restart();
        AppConfig.Servers.Visited = new Neighbour(new House("a house", "PIP", 1, 2, 3, []), "127.0.0.1");
        player.See("CRICKET FAN");
        player.Network.Advance(3);
        player.Press("CRICKET FAN");
        player.Press("CONFIRM");
        player.See("PLAY");
    }
}
