namespace Quorvale;

/// <summary>What the other side knows and has: the player reads it, and can be ready for it.</summary>
public sealed class RivalNews : MatchPart
{
    public RivalNews(PhysicsSceneManager match) : base(match) =>
        match.GamePlayStateChanged += (_, entered) => { if (entered == GamePlayState.eBowlingControlSelection) TellWhatBowlerHasHeard(); };

    /// <summary>The player knows his own; what the other side has brought for the innings he reads.</summary>
    public void TellWhatRivalBrings()
    {
        var boosters = Match.mConsumableManager;
        var brought = new List<RivalEffect>();
        if (Booster.All.TryGetValue(IsBatting ? boosters.GetCurrentBowlingConsumableType() : boosters.GetCurrentBattingConsumableType(), out var rival))
            brought.Add(new RivalEffect("Their booster", rival.Name, rival.Against));
        brought.AddRange(Match.gearBoostManager.OfRival.Select(boost => new RivalEffect(IsBatting ? "Their ball" : "Their bat", boost.Name, boost.Does)));
        mGamePlayUIController.TellRivalEffects("ALL INNINGS", "", brought);
    }

    /// <summary>He has seen it in a film; now he reads what it means for him.</summary>
    public void TellRivalAbility(CharacterFixedData rival)
    {
        if (rival.abilityDescription.Length > 0)
            mGamePlayUIController.TellRivalEffects("THIS BALL", AbilityEntry.All[rival.mAbilityType].Answer,
                new RivalEffect(rival.mCharacterName, rival.abilityName, rival.abilityDescription));
    }

    /// <summary>With the first ball of an innings the player learns what they say of him, and can be ready for it.</summary>
    private void TellWhatBowlerHasHeard()
    {
        if (IsBatting && Innings.ballCounter == 0 && Fixture.mCurrentMatchType == MatchType.eOnlineBotMatch && Fixture.FirstMatches == null
            && mBowlingBotSystem.Heard is { } balls && !mGamePlayUIController.inGameFeedBackPanel.IsActive)
            mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false,
                $"{CurrentBowler.GetCharacterData.mCharacterName.ToUpperInvariant()} HAS HEARD THAT YOU DON'T LIKE {balls}", 3);
    }
}
