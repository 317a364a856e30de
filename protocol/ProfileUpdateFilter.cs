namespace Api;

/// <summary>Which part of his record a player changes. Everything else in the request is passed over.</summary>
public static class ProfileUpdateFilter
{
    public const int Name = 0, TopCharacters = 1, TeamBadges = 3, Worn = 4;
}
