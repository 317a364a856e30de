namespace Api;

/// <summary>What a letter is for.</summary>
public static class InboxMessageCategory
{
    public const int Info = 0, Reward = 1, Gift = 2, Survey = 3;
}
