namespace Quorvale;

/// <summary>The showcase for something that the player might win: what it is, what it does, and how one gets it.</summary>
public class RewardInfoWindow : GameRewardWindow;

/// <summary>For a gift of the week.</summary>
public sealed class DailyRewardInfoWindow : RewardInfoWindow;

/// <summary>For what waits at a milestone of the missions.</summary>
public sealed class MissionInfoWindow : RewardInfoWindow;
