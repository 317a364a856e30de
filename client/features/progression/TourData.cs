using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One tour: what it costs and gives, where it is played, and how far the player came in it.</summary>
public sealed class TourData
{
    private int userTrophy;

    /// <summary>All that the backend says of it: level caps, rewards, and the values that tune its matches.</summary>
    public Tours Told { get; }

    public int fee { get; }

    /// <summary>The most trophies that the player ever had must reach this.</summary>
    public int unlockCond { get; }

    public bool locked { get; set; }

    /// <summary>The tour window plays the unlocking of this tour.</summary>
    public bool animate { get; set; }

    public List<Stadium> stadia { get; }
    public TourFirstWinState tourFirstWinState { get; set; }

    internal TourData(Tours tour, UserSession player)
    {
        Told = tour;
        foreach (var entry in tour.Condition?.MatchEntry ?? [])
        {
            if (entry is { Id: "COIN", Type: "COIN" }) fee = Math.Max(0, entry.Unit);
            if (entry.Id == "UNLOCK") unlockCond = entry.Unit;
        }
        locked = player.MaxTrophy < unlockCond;
        stadia = [.. Usual.Select((usual, place) => new Stadium(tour.Mode.ElementAtOrDefault(place) ?? new Mode(), usual))];
        TakeUp(player.Tour);
    }

    internal void TakeUp(IReadOnlyList<Api.TourData> played)
    {
        var progress = played.FirstOrDefault(each => each.Id == tourId);
        (UserTrophy, tourFirstWinState) = (progress?.Trophy ?? 0, (TourFirstWinState)(progress?.MatchState ?? 0));
    }

    public enum TourFirstWinState { None, Match_Loss, Match_Win }

    public string tourName => Told.Name;
    public string tourId => Told.TourId;
    public string logo => Told.LogoImg;
    public int winTrophy => Told.Condition?.WinTrophy ?? 0;
    public int loseTrophy => Told.Condition?.LossTrophy ?? 0;
    public int maxTrophy => Math.Max(0, Told.Condition?.MaxTrophy ?? 0);
    public int prize => fee * 2;

    public IReadOnlyList<GlobalRewardsType> tourCompletionRewards => [.. Told.TourCompletionRewards.Take(3)];

    /// <summary>In the lower tours a lost match costs nothing until the player has won there.</summary>
    public bool HasShield => !locked && UserTrophy <= 0 && tourFirstWinState != TourFirstWinState.Match_Win
        && DataContainer.Instance.toursData.ToursDataList.IndexOf(this) <= RemoteConfigService.Instance.RemoteConfigData.shieldMaxTourNumber;

    /// <summary>All its trophies are won. From then on none are lost there, either.</summary>
    public bool IsComplete => maxTrophy > 0 && UserTrophy >= maxTrophy;

    /// <summary>What a defeat takes from so many coins: the fee, but never the last coins for a match in the first tour.</summary>
    public int LossFrom(int coins) => Math.Clamp(coins - DataContainer.Instance.toursData.ToursDataList[0].fee, 0, fee);

    /// <summary>The player's trophies in this tour, never more than it gives.</summary>
    public int UserTrophy { get => userTrophy; set => userTrophy = Math.Clamp(value, 0, maxTrophy); }

    /// <summary>A hall and a field, for a tour whose grounds this version does not know.</summary>
    private static readonly StadiumName[] Usual = [StadiumName.Indoor_Kolkata, StadiumName.Outdoor_Mumbai];

    /// <summary>A ground of the tour, and how likely its pitch helps whom, in percent.</summary>
    public sealed class Stadium(Mode mode, StadiumName usual)
    {
        public string name => mode.ModeName;
        public string city => mode.ModeDesc;
        public string image { get; } = Enum.TryParse<StadiumName>(mode.StadiumImg, out _) ? mode.StadiumImg : usual.ToString();
        public int BattingPitchProb => mode.BattingPitchProb;
        public int FastPitchProb => mode.FastPitchProb;
        public int SpinPitchProb => mode.SpinPitchProb;
    }
}
