using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>How far the player came in the lessons, as the backend keeps it.</summary>
public sealed class LessonProgress(UserSession player)
{
    /// <summary>What the coach of the squad has to tell.</summary>
    public const int Academy = 0, Swipe = 1, Upgrade = 2;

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

    public async Task<UpdateSquadFtueReply?> UpdateSquadFtueAsync(int squadFtueType, int squadFtueValue, OnError? onError = null)
    {
        switch (squadFtueType)
        {
            case Academy: Kept.Academy = squadFtueValue; break;
            case Swipe: Kept.Swipe = squadFtueValue; break;
            case Upgrade: Kept.Upgrade = squadFtueValue; break;
        }
        if (!InternetChecker.connected) return null;
        return await Api.UpdateSquadFtueAsync(new UpdateSquadFtueRequest { Swipe = Kept.Swipe, Upgrade = Kept.Upgrade, Academy = Kept.Academy }, onError);
    }
}
