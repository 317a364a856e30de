/*
 * Fills the lobby with made-up friends who live in the same process as the backend and talk to its
 * Server directly. Circle clicks through the first windows until the lobby appears, makes one
 * Somebody for each name, and then runs Accept, which befriends them, loads the friends list and
 * brings them online. Each Somebody signs in with an account of his own and is also a
 * PresenceLine, so the server can send him messages. From then on C and G make them act towards
 * the player.
 */
using Api;
using Google.Protobuf;
using Quorvale.Backend;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The lobby of somebody with many friends: some are here, some play, some have gone. They accept every challenge. C lets one of them
/// challenge the player, G sends gifts. FRIENDS=2 leaves him so few. WIDE=200 finds him so many more friends, all with the widest
/// names, and gives him such a name himself.
/// </summary>
public class ManyFriends : RichLobby
{
    /// <summary>
    /// The place in this list decides the part each one plays: 0 is the challenger behind C, 2 says
    /// he is in a match, 4 comes and goes again, and those after 4 never come online.
    /// </summary>
    private static readonly string[] Names = ["Rohan", "The Longest Name 18", "Maya K", "Cover Kings", "Late Cutters", "Ada", "Brave Rovers 7", "Noor"];

    public override void Build()
    {
        base.Build();
        var circle = new SceneObject("Circle");
        circle.Add<Circle>();
        circle.Persist();
    }

    private sealed class Circle : Component
    {
        private readonly List<Somebody> all = [];
        private bool hasArrived;

        /// <summary>What stands between him and the lobby, the first time.</summary>
        private static readonly string[] Doorsteps = ["CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM"];

        protected override void OnUpdate()
        {
            Doorstep.Agree();
            // Once true this stays true, so words such as CONTINUE are no longer clicked when they
            // turn up in later windows.
            hasArrived |= UIFrame.Instance?.GetCurrentWindow() is LobbyWindow;
            if (!hasArrived
                && Doorsteps.LastOrDefault(static each => Game.Current.Reaches(each) && Game.Current.See(each) is Pressable { IsEnabled: true }) is { } step)
                ((Pressable)Game.Current.See(step)).Click();
            // The list is filled within this same update, so its count keeps this from happening
            // twice.
            if (all.Count == 0 && hasArrived && Game.First<Helper>() is { } helper)
            {
                for (var i = 0; i < Names.Length; i++)
                    all.Add(new Somebody(helper.Server.Result.Server, Names[i], i, UserSession.Instance.PlayerVID, UserSession.Instance.UserId));
                _ = Accept();
            }
            if (Game.Current.Host.KeysPressed.Contains(Key.C)) all[0].Say("PARTY_INVITE");
            if (Game.Current.Host.KeysPressed.Contains(Key.G)) all.ForEach(static each => each.SendGift());
        }

        private async Task Accept()
        {
            var few = int.TryParse(Environment.GetEnvironmentVariable("FRIENDS"), out var count) ? count : 6;
            // The first friend is always accepted, and last, because C needs him. FRIENDS=2 takes
            // one from the rest and then him; the usual 6 takes the places 1 to 5 and then him.
            // More than the eight names changes nothing.
            foreach (var each in all.Skip(1).Take(few - 1).Append(all[0])) await NetworkService.ApiService.AcceptFriend(each.Id, null);
            if (int.TryParse(Environment.GetEnvironmentVariable("WIDE"), out var more)) await FindWideOnes(more);
            await DataContainer.Instance.friendsData.GetFriendsList();
            // They come online only after the friends list has been loaded, so that their states
            // meet a list that already knows them.
            all.ForEach(static each => each.Come());
            for (var i = 0; i < 2; i++) RememberMatch(all[i + 1], i);
        }
    }

    /// <summary>They have played each other already.</summary>
    private static void RememberMatch(Somebody friend, int number)
    {
        // The two matches end 5000 and 10000 seconds ago, so they have different times in the
        // history.
        var (me, ended) = (UserSession.Instance, DateTimeOffset.UtcNow.ToUnixTimeSeconds() - 5000 * (number + 1));
        var legends = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
        // Seven legends from the given place on, with levels 2, 5, 8, 2, 5, 8, 2, as i * 3 is
        // taken modulo 9 before 2 is added.
        PlayedCharData[] Squad(int from) =>
            [.. legends.Skip(from).Take(7).Select(static (each, i) => new PlayedCharData { Id = each.id, Level = 2 + i * 3 % 9 })];
        // The player makes 34 both times: match 0 is won against 28, match 1 lost against 38, in
        // keeping with IsWinner.
        var match = new MatchHistory
        {
            UserId = me.UserId, Name = me.Username, TeamBadge = me.userBadgeId, Stadium = number == 0 ? "Outdoor_Jamaica" : "Indoor_Kolkata",
            IsWinner = number == 0, Timestamp = ended, Runs = 34, Wickets = 2, Overs = 2, TotalTrophies = 240, PlayedChars = { Squad(0) },
            BatGearId = Gear("gear_bat_golden"), BallGearId = Gear("gear_ball_default"),
            Opponent = new HistoryData { UserId = friend.Id, Name = friend.Name, Runs = 28 + 10 * number, Wickets = 4, Overs = 1.5f,
                TotalTrophies = 310, PlayedChars = { Squad(9 + number) }, BatGearId = Gear("gear_bat_ice"), BallGearId = Gear("gear_ball_magma") },
        };

        // Finds the id of a piece of gear by the name of its look; First throws if no gear has it.
        static string Gear(string look) => DataContainer.Instance.globalInventoryHolder.GetGearDataList
            .SelectMany(static kind => kind.CoustumeIdList).First(id => DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id)!.AssetUrl == look);
        Game.First<Helper>()!.Server.Result.Server.Do(me.UserId, call =>
        {
            // Written straight into the store. Padded with zeros, the keys sort as text in order
            // of time, and the number tells apart matches that end in the same second.
            call.Store.Put(me.UserId, "friendly", $"{ended:D12}{number:D8}", match);
            return true;
        });
    }

    private static async Task FindWideOnes(int count)
    {
        var (me, server) = (UserSession.Instance, Game.First<Helper>()!.Server.Result.Server);
        // Counting from 100 keeps the names distinct and equally long for up to 900 friends. These
        // are not put into the circle's list, so they never come online.
        for (var i = 0; i < count; i++)
            await NetworkService.ApiService.AcceptFriend(new Somebody(server, $"WWWWWWWWWWWWWWWWW{i + 100}", 9, me.PlayerVID, me.UserId).Id, null);
        const string own = "MMMMMMMMMMMMMMMMMMMM";
        // The name is changed on this side only once the backend has taken it.
        if (await NetworkService.ApiService.SetUserName(own, limit: 4, onError: static _ => { }) is { Success: true }) me.UpdateUserName(own);
    }

    /// <summary>A player without a game: he answers, and that is all.</summary>
    private sealed class Somebody : PresenceLine
    {
        private readonly Server server;
        private readonly string token, other;
        private readonly int number;

        public Somebody(Server server, string name, int number, string vid, string other)
        {
            (this.server, this.number, this.other, Name) = (server, number, other, name);
            // The order matters: Ask uses the basic credentials while the token is empty, and the
            // session token afterwards. So he signs in first, under a fresh id each time, then
            // learns his user id, takes his name and asks the player to be his friend.
            token = "";
            token = Json.Read<Session>(Ask(Routes.AuthenticateDevice,
                new AuthenticateDeviceRequest { Id = Guid.NewGuid().ToString(), Create = true, Vars = { ["DeviceOS"] = "test" } })).Token;
            // Only the path before the question mark is used, without any user id, so the token
            // has to say whose details are meant.
            Id = Json.Read<GetPlayerDetailsReply>(server.Answer("GET",
                Routes.GetPlayerDetails.Address("", false).Split('?')[0], "", "Bearer " + token).Body).User.Id;
            Ask(Routes.SetUsername, new UpdateUserNameRequest { UserName = name });
            Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { vid } });
        }

        public string Id { get; }
        public string Name { get; }

        public void Come()
        {
            // Those who stay away are still friends, just never seen online.
            if (number > 4) return;
            server.Presence.Opened(this);
            Tell(new TcpRequest { Action = NetworkAction.Auth, UserAuth = new UserAuthServer { Token = token } });
            Tell(new TcpRequest { Action = NetworkAction.OnlineFriendStatusNotify });
            Say("PLAYER_STATE", ("PlayerState", number == 2 ? "IN_A_MATCH" : "LOBBY"),
                ("PlayerStateTime", $"{DateTimeOffset.UtcNow.ToUnixTimeSeconds() - 200}"));
            // He leaves only after having told his state, so the server has known him online
            // before he is gone.
            if (number == 4) server.Presence.Closed(this);
        }

        public void SendGift() => Ask(Routes.SendGift, new SendGiftRequest { Id = other, GId = DataContainer.Instance.friendsData.giftConfigData[0].Id });

        public void Say(string type, params (string Key, string Value)[] more)
        {
            var packet = new ActionPacket { O = { ["EventType"] = type } };
            foreach (var (key, value) in more) packet.O[key] = value;
            Tell(new TcpRequest { Action = NetworkAction.Action1Packet, ToUserId = other, Envelope = new TcpEnvelope { ActionPkt = packet } });
        }

        /// <summary>
        /// Called by the server with whatever is meant for him. Only a PARTY_INVITE gets an answer,
        /// an acceptance after three seconds; everything else is dropped.
        /// </summary>
        public override void Send(byte[] message)
        {
            if (TcpEnvelope.Parser.ParseFrom(message).ActionPkt is not { } heard) return;
            if (heard.O.GetValueOrDefault("EventType") == "PARTY_INVITE") _ = Later(() => Say("CHALLENGE", ("SubEventType", "ACCEPT")));
        }

        public override void Close() { }

        private static async Task Later(Action action)
        {
            await Task.Delay(3000);
            action();
        }

        private void Tell(TcpRequest request) => server.Presence.Receive(this, request.ToByteArray());

        /// <summary>
        /// Puts a request to the server by a plain method call and returns the body of the reply as
        /// text, which callers may ignore.
        /// </summary>
        private string Ask<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request) where TRequest : IMessage<TRequest>, new()
            where TReply : IMessage<TReply>, new() =>
            server.Answer("POST", route.Address(), "",
                token == "" ? "Basic " + Convert.ToBase64String("scene:"u8) : "Bearer " + token, Json.Write(request)).Body;
    }
}
