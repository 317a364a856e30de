using Api;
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

    [Fact]
    public void Cards_and_coins_raise_a_legend_and_the_academy_learns_from_it()
    {
        player.ComeIntoLobby();
        var legend = Legend(UserSession.Instance.Squad[0]);
        Give(legend.id, legend.maxUnits + 1);
        var (price, xp, cards) = (legend.nextLevelData!.Coins, legend.nextLevelData.Xp, legend.maxUnits);
        player.Press("SQUAD");
        player.Press(legend.mCharacterName);
        player.Press("upgrade");
        player.See("LEVEL 2!");
        Assert.Equal((2, 1000 - price, xp, 1), (legend.level, UserSession.Instance.Coins, UserSession.Instance.AcademyXp, legend.units));
        player.Press("upgrade");
        player.See($"WIN {legend.maxUnits - 1} MORE CARDS IN KITS");
        Assert.Equal(2, legend.level);
    }

    [Fact]
    public void Each_level_of_the_academy_pays_once()
    {
        player.ComeIntoLobby();
        Give(UserSession.Instance.Squad[0], 0, academy: 2);
        player.Press("academy");
        player.Press("claim academy");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Coins == 1100));
        player.Network.Advance(1);
        Assert.False(player.Sees("claim academy"));
        player.Restart();
        player.Press("academy");
        player.See("LEVEL 2");
        Assert.False(player.Sees("claim academy"));
        Assert.Equal(1100, UserSession.Instance.Coins);
    }

    [Fact]
    public void A_legend_from_the_pavilion_takes_the_place_of_one_of_his_kind()
    {
        player.ComeIntoLobby();
        var fresh = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each => each is { isbatsman: true, locked: true });
        Give(fresh.id, 1);
        var squad = UserSession.Instance.Squad.ToArray();
        player.Press("SQUAD");
        player.Press(fresh.mCharacterName);
        player.Press("into the squad");
        player.See($"FOR WHOM SHALL {fresh.mCharacterName} PLAY?");
        // A bowler can't make room for a batter.
        player.Press(Legend(squad[^1]).mCharacterName);
        player.Press(Legend(squad[1]).mCharacterName);
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Squad.Contains(fresh.id)));
        squad[1] = fresh.id;
        Assert.Equal(squad, UserSession.Instance.Squad);
        player.Restart();
        player.See("PLAY");
        Assert.Equal(squad, UserSession.Instance.Squad);
        Assert.Equal([], player.Complaints);
    }
}
