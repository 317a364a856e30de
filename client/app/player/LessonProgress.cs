using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>How far the player came in the lessons, as the backend keeps it.</summary>
public sealed class LessonProgress(UserSession player)
{
    private static ApiService Api => NetworkService.ApiService;
    private Ftue Kept => player.myUser.Ftue;

    /// <summary>6 is the end of the first lessons, and nothing leads back from there.</summary>
    public int FtueProgress => Kept.Progress;

    public void SetFtueProgress(int progress)
    {
        if (Kept.Progress != 6) Kept.Progress = progress;
    }

    /// <summary>At its third step the tutorial gives a kit.</summary>
    public async Task<UpdateFtueReply?> UpdateFtueAsync(int progress)
    {
        var reply = await Api.UpdateFtueAsync(progress);
        var slots = player.myUser.PrivateData.Chests;
        if (progress == 3 && reply is { Chest: { } kit, Index: >= 0 and var slot } && slot < slots.Count) slots[slot] = kit;
        return reply;
    }

    /// <param name="squadFtueType">0 for the academy, 1 for the swipe, 2 for the upgrade.</param>
    public async Task<UpdateSquadFtueReply?> UpdateSquadFtueAsync(int squadFtueType, int squadFtueValue, OnError? onError = null)
    {
        switch (squadFtueType)
        {
            case 0: Kept.Academy = squadFtueValue; break;
            case 1: Kept.Swipe = squadFtueValue; break;
            case 2: Kept.Upgrade = squadFtueValue; break;
        }
        if (!InternetChecker.connected) return null;
        return await Api.UpdateSquadFtueAsync(new UpdateSquadFtueRequest { Swipe = Kept.Swipe, Upgrade = Kept.Upgrade, Academy = Kept.Academy }, onError);
    }
}
