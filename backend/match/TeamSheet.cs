using Api;

namespace Quorvale.Backend;

/// <summary>Holds the side that a game tells of against what its player has: legends, their levels and clothes, gear and boosters.</summary>
internal static class TeamSheet
{
    /// <summary>Writes down what is true. False where the legends themselves are not his, or no side at all: with those he cannot take the field.</summary>
    public static bool Correct(Call call, string player, TeamData told, bool isFriendly)
    {
        if (call.Find(player) is not { } user) return false;
        var side = told.CharacterDataList.Select(each => call.Data.Legends.ById.GetValueOrDefault(each.CharacterId)).ToArray();
        if (!Squads.IsComplete(side) || side.Any(legend => user.Legend(legend!.Key) == null)) return false;
        foreach (var (each, legend) in told.CharacterDataList.Zip(side)) each.Level = Math.Clamp(each.Level, 1, user.Legend(legend!.Key)!.Level);
        told.UserAcademyLevel = user.CloudData.AcademyLevel;
        TakeOff(told.MeshData, user.VirtualGoods.TeamGears.Select(static owned => owned.Id));
        TakeOff(told.CharacterDataList.SelectMany(static each => each.MeshData), user.VirtualGoods.Costumes.Select(static owned => owned.Id));
        told.BattingConsumable = Held(told.BattingConsumable);
        told.BowlingConsumable = Held(told.BowlingConsumable);
        return true;

        static void TakeOff(IEnumerable<MeshData> worn, IEnumerable<string> owned)
        {
            var own = owned.ToHashSet();
            foreach (var part in worn)
                if (!part.CostumeIdList.All(own.Contains)) part.CostumeIdList.Clear();
        }

        // Between friends there is nothing to win, and so nothing to use up.
        int Held(int booster) => !isFriendly && user.VirtualGoods.Consumables.Any(owned => owned.Type == booster && owned.Units > 0) ? booster : 0;
    }
}
