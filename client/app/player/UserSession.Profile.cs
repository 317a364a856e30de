using Api;
using Quorvale.Engine;

using Quorvale.Analytics;

namespace Quorvale;

// Who the player is, and how he played so far.
public sealed partial class UserSession
{
    private string chosenBadgeId = "";

    public string UserId
    {
        get => myUser.Id;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            myUser.Id = value;
            AnalyticsService.Instance.SetUserId(value);
            Save();
        }
    }

    public string Username
    {
        get => myUser.Username;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            myUser.Username = value;
            AnalyticsService.Instance.SetUsername(value);
            Save();
        }
    }

    /// <summary>The name of this device, kept with the player since his first start.</summary>
    public string DeviceId
    {
        get
        {
            if (myUser.DeviceId == "")
            {
                myUser.DeviceId = Device.Instance.Id;
                Save();
            }
            return myUser.DeviceId;
        }
    }

    public string FacebookId => myUser.FacebookId;
    public string GoogleId => myUser.GoogleId;
    public string PlayerVID => myUser.Vid;

    /// <summary>When he began, in seconds.</summary>
    public long Since => myUser.CreateTime?.Seconds ?? 0;

    /// <summary>With it and a password he comes in from any computer; empty while he has none.</summary>
    public string BoundName { get => myUser.EmailId; set => myUser.EmailId = value; }
    public int PlayerType { get => myUser.PlayerType; set => myUser.PlayerType = value; }

    public string userBadgeId
    {
        get => chosenBadgeId.Length > 0 ? chosenBadgeId : myUser.ProfileImage;
        set => myUser.ProfileImage = chosenBadgeId = value;
    }

    public List<TeamBadge> teamBadges => [.. myUser.VirtualGoods.TeamBadges];

    /// <summary>The legends whom he shows to others.</summary>
    public List<TopCharacter> Top5Character
    {
        get => [.. myUser.Inventory.TopCharacters];
        set
        {
            myUser.Inventory.TopCharacters.Clear();
            myUser.Inventory.TopCharacters.Add(value);
        }
    }

    public WildCardData? GetWildCardData => myUser.CloudData.WildCard;
    public List<Api.TourData> Tour => [.. myUser.CloudData.Tour];
    public Deck Deck { get => myUser.PrivateData.Deck; set => myUser.PrivateData.Deck = value; }
    public int SpinCount { get => myUser.CloudData.TotalSpinCount; set => myUser.CloudData.TotalSpinCount = value; }

    public int MatchWon => myUser.CloudData.GamesWon;
    public int TotalRuns => myUser.CloudData.TotalRun;
    public int WinStreak => myUser.CloudData.WinStreak;
    public int Wickets => myUser.CloudData.TotalWicketsTaken;

    /// <summary>Gems for the creation of a friendly room.</summary>
    public int friendlyMatchGemCost => DataContainer.Instance.GetConfigValue("friend_match", "create_room_deduct_gems", 1);

    /// <summary>Surveys by their ids, and whether their reward was claimed.</summary>
    public IDictionary<string, bool> GetSurveyClaimStatus() => myUser.GSurvey;

    /// <summary>Nobody who has never answered a survey has to look for it.</summary>
    public bool ShowSurveyAutomatic => myUser.GSurvey.Count == 0;

    public void UpdateUserName(string name) => myUser.Username = myUser.DisplayName = name;

    /// <summary>How far the player came in the first-time tutorial. 6 is its end, and nothing leads back from there.</summary>
    public int FtueProgress => myUser.Ftue.Progress;

    public void SetFtueProgress(int progress)
    {
        if (myUser.Ftue.Progress != 6) myUser.Ftue.Progress = progress;
    }

    /// <param name="squadFtueType">0 for the academy, 1 for the swipe, 2 for the upgrade.</param>
    public void SetSquadFtueProgress(int squadFtueType, int squadFtueValue)
    {
        switch (squadFtueType)
        {
            case 0: myUser.Ftue.Academy = squadFtueValue; break;
            case 1: myUser.Ftue.Swipe = squadFtueValue; break;
            case 2: myUser.Ftue.Upgrade = squadFtueValue; break;
        }
    }
}
