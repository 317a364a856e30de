using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Bats, balls and other gear. Some of it is the player's for a time only.</summary>
public sealed class OwnGear(UserSession player)
{
    private const string DefaultBat = "gear_bat_default", DefaultBall = "gear_ball_default";

    private static readonly TimeSpan ShortTime = TimeSpan.FromMinutes(59);

    private readonly Dictionary<ModelMeshType, string> runOut = [];
    private readonly HashSet<(string Id, long Until)> warnedOf = [];

    private IList<TeamGear> All => player.myUser.VirtualGoods.TeamGears;

    /// <summary>The preference that holds the chosen item of a kind.</summary>
    public static string GearKey(ModelMeshType part) => $"Gear_{part}";

    /// <summary>The look of the bat or ball that the player has chosen: gear_bat_candy.</summary>
    public static string ChosenGearLook(ModelMeshType part) =>
        Catalogue(Preferences.GetText(GearKey(part)))?.AssetUrl ?? (part == ModelMeshType.eBat ? DefaultBat : DefaultBall);

    public TeamGear? GetTeamGear(string id) => All.FirstOrDefault(gear => gear.Id == id);

    public bool isGearExpired(string id) => GetTeamGear(id) is { } gear && IsExpired(gear);

    /// <summary>Takes away gear whose time is over, and puts the bat and ball that everybody owns in the place of a chosen one that is gone.</summary>
    public (bool BatReplaced, bool BallReplaced) RemoveGearFromInventoryAuto()
    {
        foreach (var gear in All.Where(IsExpired).ToArray()) All.Remove(gear);
        return (Repair(ModelMeshType.eBat), Repair(ModelMeshType.eBall));
    }

    /// <summary>After a match: takes the newest record, and the gear away whose time ran out meanwhile.</summary>
    public async Task RemoveGearFromInventoryAutoMatchEnd(Action? action)
    {
        await player.Refresh();
        RemoveGearFromInventoryAuto();
        action?.Invoke();
    }

    /// <summary>The default bat or ball, if the player owns it; it ought to be so always.</summary>
    public string GetDefaultGearId(ModelMeshType part)
    {
        var asset = part == ModelMeshType.eBat ? DefaultBat : DefaultBall;
        return All.FirstOrDefault(gear => Catalogue(gear.Id)?.AssetUrl == asset)?.Id
            ?? (part == ModelMeshType.eBat ? Constants.DefaultGearId_Bat : Constants.DefaultGearId_Ball);
    }

    /// <summary>The bat or ball that ran out, if the player still has nothing better than everybody's in its place. He is told once.</summary>
    public string? TakeRunOut(ModelMeshType part) =>
        runOut.Remove(part, out var gone) && Preferences.GetText(GearKey(part)) == GetDefaultGearId(part) ? gone : null;

    /// <summary>The time of this bat or ball is nearly over. The player is told once, however many matches he plays with it until then.</summary>
    public bool TakeWarning(TeamGear gear) =>
        TimeUtils.GetTimeRemaining(gear.ExpireTime) is var left && left > TimeSpan.Zero && left < ShortTime && warnedOf.Add((gear.Id, gear.ExpireTime));

    private bool Repair(ModelMeshType part)
    {
        var chosen = Preferences.GetText(GearKey(part));
        if (chosen != "" && GetTeamGear(chosen) != null) return false;
        if (Catalogue(chosen) is { ExpireTimeType: not "N" }) runOut[part] = chosen;
        Trunk.Instance.Choose(GearKey(part), GetDefaultGearId(part));
        return true;
    }

    /// <summary>Gear that the catalogue does not know stays: better too long than lost.</summary>
    private static bool IsExpired(TeamGear gear) =>
        Catalogue(gear.Id) is { } entry && entry.ExpireTimeType != "N" && TimeUtils.GetTimeRemaining(gear.ExpireTime) == TimeSpan.Zero;

    private static GlobalInventoryObject? Catalogue(string id) =>
        DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id);
}
