using Quorvale.Backend.Tables;

namespace Quorvale.Tests.Backend;

public sealed class TableTests
{
    [Fact]
    public void AnIdThatDoesNotExistIsNamedWithItsFileAndField()
    {
        Assert.Equal("daily.json: day 3: there is no chest 'kit_of_nobody'", Mistake(data =>
        {
            var reward = data.Daily.DailyReward[2].RewardItem[0];
            (reward.RewardType, reward.RewardItem) = ("chest", "kit_of_nobody");
        }));
        Assert.Equal("newplayer.json: squad[5]: there is no 'Nobody'", Mistake(data => data.NewPlayer.Squad[5] = "Nobody"));
    }

    private static string Mistake(Action<StaticData> make)
    {
        var data = new StaticData();
        make(data);
        return Assert.Throws<TableException>(new IdCheck(data).Run).Message;
    }
}
