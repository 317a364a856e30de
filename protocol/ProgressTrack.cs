namespace Api;

/// <summary>Where the level was reached whose reward is claimed.</summary>
public static class ProgressTrack
{
    public const int Academy = 1, TrophyRoad = 2;
}
