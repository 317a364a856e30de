/*
 * Asks the native side for the player's friends, first as groups by platform and then in detail
 * for chosen ids. Both requests store their completion and return; the text of the answer reaches
 * it later through the matching public method. The two kinds have separate fields, so they may
 * wait side by side, but two of one kind may not.
 */
using ONDEX.Internal;

namespace ONDEX;

public sealed class GetFriendsGroupResult : BaseResult
{
    public List<FriendsGroup> data = [];
}

/// <summary>The player's friends of one platform.</summary>
public sealed class FriendsGroup
{
    public int platform;
    public List<string> friends = [], uids = [];
}

public sealed class GetFriendsInfoResult : BaseResult
{
    public List<FriendsInfo> data = [];
    public string desc = "";
}

public sealed class FriendsInfo
{
    public int platform;
    public string uid = "", openId = "", nickname = "", icon = "";
    public int gender;
}

public interface IONDEXFriends
{
    void LoadInGameFriendGroups(Action<GetFriendsGroupResult>? completion);
    void LoadFriendsInfo(string[] friendIds, Action<GetFriendsInfoResult>? completion);
}

/// <summary>Who of the player's friends plays, too.</summary>
public sealed class ONDEXFriends : IONDEXFriends
{
    private const string Feature = "features.FriendsFeature";

    private Action<GetFriendsGroupResult>? _loadFriendGroups;
    private Action<GetFriendsInfoResult>? _loadFriendsInfo;

    public void LoadInGameFriendGroups(Action<GetFriendsGroupResult>? completion)
    {
        _loadFriendGroups = completion;
        NativeSide.Current.Call(Feature, "loadInGameFriendGroups");
    }

    public void LoadFriendsInfo(string[] friendIds, Action<GetFriendsInfoResult>? completion)
    {
        _loadFriendsInfo = completion;
        // The brackets keep the ids together as one argument. A string[] also passes for an
        // object[], so without them two ids would go out as two arguments.
        NativeSide.Current.Call(Feature, "loadFriendsInfo", [friendIds]);
    }

    public void OnLoadAppFriendGroups(string msg) => _loadFriendGroups.Hear(msg);
    public void OnLoadGroupFriendsInfo(string msg) => _loadFriendsInfo.Hear(msg);
}
