using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What only this game knows of a match that is over: how far it has brought the missions, and what the legends have done in it. It lies on the disk until
/// the backend has answered, and is told in its order under a number of its own: neither a lost line nor a closed game takes it away, and it counts once.
/// </summary>
public sealed class MatchReports
{
    internal const string Key = "MatchReportsToTell";

    private const float SecondsBetween = 5, LongestWait = 2;

    public static MatchReports Instance => Game.Service<MatchReports>();

    /// <summary>Ends when the backend knows all.</summary>
    public Task Told { get; private set; } = Task.CompletedTask;

    private static Report[] Waiting
    {
        get => PlayerPrefsHelper.Read<Report[]>(Key) ?? [];
        set => PlayerPrefsHelper.Keep(Key, value);
    }

    public void Tell(MissionAccomplishments missions) => Add(missions);
    public void Tell(UpdateCharacterStatsRequest legends) => Add(legends);

    /// <summary>The player is back, and what he has done last time may still be unknown. Whoever has a bad line doesn't wait for it.</summary>
    public Task CatchUp()
    {
        Begin();
        return Told.IsCompleted ? Told : Task.WhenAny(Told, Delay.RealSeconds(LongestWait));
    }

    private void Add(IMessage story)
    {
        Waiting = [.. Waiting, new Report(UserSession.Instance.UserId, $"{Guid.NewGuid():N}-report", story.Descriptor.Name, Json.Write(story))];
        Preferences.Save();
        Begin();
    }

    private void Begin()
    {
        if (Told.IsCompleted) Told = TellAll();
    }

    private static async Task TellAll()
    {
        // Somebody else who plays here has his own to tell.
        while (ApiService.Session != null && Array.Find(Waiting, static each => each.Player == UserSession.Instance.UserId) is { } next)
        {
            if (await IsSettled(next)) Waiting = [.. Waiting.Where(each => each.Number != next.Number)];
            else await Delay.RealSeconds(SecondsBetween);
        }
    }

    /// <returns>The backend has answered, be it that it does not want to know; or nobody can read any more what there was to tell.</returns>
    private static async Task<bool> IsSettled(Report report)
    {
        var (api, refusal) = (NetworkService.ApiService, 200L);
        if (report.About == UpdateCharacterStatsRequest.Descriptor.Name)
        {
            if (PlayerPrefsHelper.Message<UpdateCharacterStatsRequest>(report.Story) is { } legends)
                await api.UpdateCharacterStatsAsync(legends, error =>
                {
                    Log.Warn($"Player Legend Data sent failed: {error.Message}");
                    refusal = error.StatusCode;
                }, report.Number);
        }
        else if (PlayerPrefsHelper.Message<MissionAccomplishments>(report.Story) is { } missions)
            await api.MissionAccomplishmentSync(missions, error => refusal = error.StatusCode, report.Number);
        return refusal is >= 200 and <= 500 and not (401 or 408 or 429);
    }

    private sealed record Report(string Player, string Number, string About, string Story);
}
