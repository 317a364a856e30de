namespace Quorvale;

public sealed class FriendsGroup
{
    public AccountPlatform platform;
    public List<string> friends = [], uids = [];
}

public sealed class GetFriendsGroupResult : BaseResult
{
    public List<FriendsGroup> data = [];
}

public sealed class FriendsInfo
{
    public AccountPlatform platform;
    public string uid = "", openId = "", nickname = "", icon = "";
    public int gender;
}

public sealed class GetFriendsInfoResult : BaseResult
{
    public List<FriendsInfo> data = [];
    public string desc = "";
}

/// <summary>Friends that somebody has on the machine's own networks. Those of the game stand in <see cref="Friendship"/>.</summary>
public sealed class ONDEXFriends
{
    internal readonly Waiting<GetFriendsGroupResult> Groups = new();
    internal readonly Waiting<GetFriendsInfoResult> Infos = new();

    public void LoadInGameFriendGroups(Action<GetFriendsGroupResult> completion) => Groups.For(completion);
    public void LoadFriendsInfo(string[] friendIds, Action<GetFriendsInfoResult> completion) => Infos.For(completion);
}
