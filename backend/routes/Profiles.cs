/*
 * Answers the requests in which a player reads or changes their own record, and gives out a
 * reduced copy when another player's is asked for. The handlers work on call.Player in place and
 * throw a Refusal when a request breaks a rule. Set and SetName both end in Rename, so a name
 * meets the same checks on either route, and Delete goes through Forget. AddPlayer ties these
 * handlers, and those of several other classes, to their routes while the RouteBook is built.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>Names, badges, squads and everything else that players change about themselves.</summary>
internal static class Profiles
{
    public static GetPlayerDetailsReply Get(Call call, Asked asked)
    {
        // A missing uid reads as "", so it means the caller, just as the caller's own id does.
        var id = asked["uid"];
        if (id != "" && id != call.PlayerId)
        {
            // Rivals gets the first look at the id. Only when it gives null is the id looked up
            // among the players, and only then can it be refused as unknown.
            if (Rivals.Profile(call, id) is { } team) return new GetPlayerDetailsReply { User = team };
            var other = call.Find(id) ?? throw Refusal.Unknown("player");
            // Somebody looks at the profile; else a match only wants to know whom it meets.
            if (asked.Flag("o_p_v")) other.CloudData.ProfileView++;
            return new GetPlayerDetailsReply { User = Public(other) };
        }
        // From here on the caller's own record is changed, not a copy: reading the own profile
        // also drops expired gear, settles room prices and mends clocks before the reply is built.
        DropExpiredGear(call);
        RoomPrice.GiveBack(call, call.Player);
        call.Player.MendClocks(call.Now);
        call.Player.BeginWeek(call);
        call.Player.EmailId = Passwords.NameOf(call, call.PlayerId);
        // The division drops the part of the day that has passed, so LoginTill is the next
        // midnight UTC in Unix seconds. A Now of 100000 gives (1 + 1) * 86400 = 172800; exactly at
        // midnight it lies a whole day ahead.
        return new GetPlayerDetailsReply { User = call.Player, LoginTill = (call.Now / 86400 + 1) * 86400 };
    }

    // Two outfits of six parts for each legend, and some room for bats, balls, taunts and emojis.
    private const int MostPlaces = 600, LongestPlace = 40;

    /// <summary>What others may see of a player.</summary>
    public static User Public(User user)
    {
        // The blanking below must hit a copy, or looking at a player would wipe that player's own
        // record.
        var shown = user.Clone();
        (shown.PrivateData, shown.Currencies, shown.GoogleId, shown.FacebookId, shown.EmailId, shown.Ftue) = (null, null, "", "", "", null);
        shown.Worn.Clear();
        // A new VirtualGoods with just the selected badges leaves costumes, gear and the rest
        // behind. The badges are taken from the user, not from the clone, so whoever changes them
        // in the result changes the record as well.
        shown.VirtualGoods = new VirtualGoods { TeamBadges = { user.VirtualGoods.TeamBadges.Where(badge => badge.IsSelected) } };
        return shown;
    }

    /// <summary>One part of the own record.</summary>
    public static SetPlayerDetailsReply Set(Call call, SetPlayerDetailsRequest request)
    {
        var user = call.Player;
        // Filter alone decides which part of the request is read; whatever else it carries is
        // ignored.
        switch (request.Filter)
        {
            case ProfileUpdateFilter.Name:
                // A rude or taken name comes back as Success = false, while a malformed one throws
                // inside Rename.
                return new SetPlayerDetailsReply { Success = Rename(call, request.User?.Username ?? "") };
            case ProfileUpdateFilter.TopCharacters:
                var shown = request.User?.Inventory?.TopCharacters.Select(top => top.Id).ToArray() ?? [];
                // One to five different legends, all owned. The check stands before Clear, so a
                // refused choice leaves the old one as it was; an absent list counts as empty and
                // is refused.
                if (shown.Length is 0 or > 5 || shown.Distinct().Count() != shown.Length || shown.Any(id => user.Legend(id) == null))
                    throw Refusal.Unknown("legend");
                user.Inventory.TopCharacters.Clear();
                // The level is read from the player's own legend, so whatever level the request
                // states has no effect.
                user.Inventory.TopCharacters.Add(shown.Select(id => new TopCharacter { Id = id, Level = user.Legend(id)!.Level }));
                break;
            case ProfileUpdateFilter.TeamBadges:
                // Only the first badge in the request counts. Without one, chosen is null, matches
                // no owned badge and is refused below; a player who owns no badges is refused too,
                // as All is true for an empty list.
                var chosen = request.User?.VirtualGoods?.TeamBadges.FirstOrDefault()?.Id;
                if (user.VirtualGoods.TeamBadges.All(badge => badge.Id != chosen)) throw Refusal.Unknown("badge");
                // One pass selects the chosen badge and clears the others, which Public relies on
                // when it picks the badge to show.
                foreach (var badge in user.VirtualGoods.TeamBadges) badge.IsSelected = badge.Id == chosen;
                user.ProfileImage = chosen;
                break;
            case ProfileUpdateFilter.Worn:
                foreach (var (place, item) in request.User?.Worn ?? [])
                {
                    if (place.Length > LongestPlace || !place.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
                        throw Refusal.Unknown("place");
                    // A number says which of several outfits is worn.
                    if (item.Length > 1 && !call.Data.Catalogue.Items.ContainsKey(item)) throw Refusal.Unknown("item");
                    // The limit stops new places only. With 600 places in use, an item in one of
                    // them can still be changed, but a 601st place is refused.
                    if (user.Worn.Count >= MostPlaces && !user.Worn.ContainsKey(place)) throw new Refusal(400, "THE WARDROBE IS FULL");
                    user.Worn[place] = item;
                }
                break;
            default:
                throw new Refusal(400, "THIS CANNOT BE CHANGED");
        }
        return new SetPlayerDetailsReply { Success = true };
    }

    /// <summary>
    /// When Rename returns false, the reply suggests free names. The wanted number is forced into 1
    /// to 4, so a Limit of 0 asks for one and 9 asks for four. A malformed name throws first and
    /// gets no suggestions.
    /// </summary>
    public static UpdateUserNameReply SetName(Call call, UpdateUserNameRequest request) => Rename(call, request.UserName)
        ? new UpdateUserNameReply { Success = true }
        : new UpdateUserNameReply { Success = false, NamesList = { NewPlayers.FreeNames(call, Math.Clamp(request.Limit, 1, 4)) } };

    public static UpdatePlayerTypeReply SetType(Call call, UpdatePlayerTypeRequest request)
    {
        if (request.PlayerType is < 1 or > 10) throw new Refusal(400, "THERE IS NO SUCH CHOICE");
        return new UpdatePlayerTypeReply { PlayerType = call.Player.PlayerType = request.PlayerType };
    }

    /// <summary>
    /// The step that Tutorial rewards with the training kit.
    /// </summary>
    private const int TrainingDone = 3;

    /// <summary>The tutorial goes forwards only. Whoever has finished his training gets a kit, once.</summary>
    public static UpdateFtueReply Tutorial(Call call, UpdateFtueRequest request)
    {
        if (request.FtueProgress is < 0 or > 6) throw new Refusal(400, "THERE IS NO SUCH STEP");
        var ftue = call.Player.Ftue;
        // This has to run before the next line stores the new step, because the kit depends on the
        // old one. A report of 3 with 2 stored gives the kit; the same report again finds 3 stored
        // and gives null with slot 0.
        var (kit, slot) = request.FtueProgress == TrainingDone && ftue.Progress < TrainingDone ? Kits.GiveTrainingKit(call) : (null, 0);
        // The higher step wins, and the reply carries what was stored: a report of 2 after 5
        // answers 5.
        return new UpdateFtueReply { FtueProgress = ftue.Progress = Math.Max(ftue.Progress, request.FtueProgress), Chest = kit, Index = slot };
    }

    public static UpdateSquadFtueReply SquadTutorial(Call call, UpdateSquadFtueRequest request)
    {
        // Unlike the tutorial steps, these values may also go down, and one out of range is pulled
        // into 0 to 2 instead of being refused. The reply shows what was kept.
        var hints = call.Player.Ftue;
        (hints.Swipe, hints.Upgrade, hints.Academy) = (Math.Clamp(request.Swipe, 0, 2), Math.Clamp(request.Upgrade, 0, 2), Math.Clamp(request.Academy, 0, 2));
        return new UpdateSquadFtueReply { Swipe = hints.Swipe, Upgrade = hints.Upgrade, Academy = hints.Academy };
    }

    /// <summary>Deletes the own account, whatever id the request names.</summary>
    public static DeleteUserReply Delete(Call call, DeleteUserRequest request)
    {
        // The id in the request serves as a confirmation: if it is not the caller's, nothing is
        // deleted.
        if (request.UserId != call.PlayerId) throw new Refusal(403, "ONLY YOUR OWN ACCOUNT CAN BE DELETED");
        Forget(call, call.PlayerId);
        return new DeleteUserReply { Success = true };
    }

    /// <summary>Nothing is left of him, in his friends' lists either. They see him no longer, wherever his team still lies open.</summary>
    public static void Forget(Call call, string player)
    {
        // Friends are dealt with first, while the store still has the player's data. Presence is
        // handed to Afterwards rather than told at once.
        Friends.Leave(call, player);
        call.Store.DropPlayer(player);
        call.Forget(player);
        call.Afterwards(() => call.Server.Presence.Forget(player));
    }

    public static UpdateCheatReply Cheat(Call call, UpdateCheatRequest request)
    {
        if (!call.Server.Settings.DeveloperTools) throw new Refusal(403, "ONLY FOR DEVELOPERS");
        var user = call.Player;
        foreach (var wish in request.Characters)
        {
            if (!call.Data.Legends.ByKey.ContainsKey(wish.Id)) throw Refusal.Unknown("legend");
            // A legend not owned yet is granted first, so that the lookup on the next line finds
            // it.
            if (user.Legend(wish.Id) == null) new Rewards(call, user).Legend(wish.Id, 0);
            var legend = user.Legend(wish.Id)!;
            // The level is held between 1 and the highest this legend has; negative units become
            // 0.
            user.SetLevel(legend, Math.Clamp(wish.Level, 1, call.Data.Legends.HighestLevel(wish.Id)));
            legend.Units = Math.Max(0, wish.Units);
        }
        // For these four values zero or less means "leave it as it is", so none of them can be set
        // to 0 here.
        if (request.Gems > 0) user.Currencies.Gems = request.Gems;
        if (request.Coins > 0) user.Currencies.Coins = request.Coins;
        if (request.AcademyLevel > 0) user.CloudData.AcademyLevel = Math.Min(request.AcademyLevel, call.Data.Academy.Academy.Count);
        // AddTrophies takes a change, not a total, so the difference is passed: with 300 trophies,
        // a wish of 1000 passes 700 and a wish of 200 passes -100.
        if (request.Trophy > 0) user.AddTrophies(request.Trophy - user.CloudData.Trophy);
        // Tour is a count: the first so many tours in the list get the trophies that
        // Progress.TourCompletion asks for. Zero or less touches none.
        foreach (var tour in call.Data.Tours.All.Take(request.Tour)) user.Tour(tour.TourId).Trophy = tour.Condition.MaxTrophy;
        return new UpdateCheatReply { Success = true };
    }

    /// <summary>
    /// Tells two failures apart: a malformed name throws, while a rude or taken one returns false
    /// so that the caller can offer others.
    /// </summary>
    private static bool Rename(Call call, string wish)
    {
        var user = call.Player;
        if (Names.Clean(wish) is not { } name) throw new Refusal(400, "A NAME HAS 3 TO 20 LETTERS OR DIGITS");
        // A name that already belongs to this player passes, so the same name can be written in
        // another way.
        if (NameLetters.AreRude(name) || Names.OwnerOf(call, name) is { } owner && owner != user.Id) return false;
        // The old name is freed before the new one is given. The other way round, a new name that
        // counts as the same as the old would be lost again.
        Names.Free(call, user.Username, user.Id);
        Names.Give(call, name, user.Id);
        user.Username = user.DisplayName = name;
        return true;
    }

    private static void DropExpiredGear(Call call)
    {
        var gears = call.Player.VirtualGoods.TeamGears;
        // Gear goes only if its time is up, the catalogue knows it and its type is not "N";
        // unknown ids stay. ToArray fixes the list first, since removing while walking it would
        // skip entries or fail.
        foreach (var gear in gears.Where(gear => gear.ExpireTime <= call.Now && call.Data.Catalogue.Items.TryGetValue(gear.Id, out var item)
            && item.ExpireTimeType != "N").ToArray())
            gears.Remove(gear);
    }
}

internal sealed partial class RouteBook
{
    /// <summary>
    /// Runs inside the constructor, before it looks up an answer for each route. A route registered
    /// twice would make the dictionary throw there.
    /// </summary>
    private void AddPlayer()
    {
        On(Routes.GetGivenAnswer, GivenAnswers.Tell);
        On(Routes.GetPlayerDetails, Profiles.Get);
        // An empty UserId means the caller. Only CloudData is sent, and unlike Get this counts no
        // profile view.
        On(Routes.GetPlayerProperties, (call, request) => new GetPlayerPropertiesReply
        {
            CloudData = (request.UserId == "" ? call.Player : call.Find(request.UserId) ?? throw Refusal.Unknown("player")).CloudData,
        });
        On(Routes.SetPlayerDetails, Profiles.Set);
        On(Routes.SetUsername, Profiles.SetName);
        On(Routes.UpdatePlayerType, Profiles.SetType);
        On(Routes.UpdateFtue, Profiles.Tutorial);
        On(Routes.UpdateSquadFtue, Profiles.SquadTutorial);
        On(Routes.DeleteUser, Profiles.Delete);
        On(Routes.UpdateCheat, Profiles.Cheat);
        On(Routes.UpdateDeck, Squads.Arrange);
        On(Routes.UnlockDeck, Squads.Unlock);
        On(Routes.GetCostumeTauntGearUserData, Squads.Wardrobe);
        On(Routes.RegisterFcm, Notices.Register);
        On(Routes.GetAchievementProgression, Achievements.List);
        On(Routes.UpdateUserAchievement, Achievements.Update);
        On(Routes.UpgradeCharacter, Squads.Upgrade);
        On(Routes.UseWildCard, Squads.UseWildCards);
        On(Routes.AddInventoryItems, Squads.FirstLegends);
        On(Routes.DeductUserConsumables, Squads.UseBoosters);
    }
}
