/*
 * Keeps the player's balances in myUser and mirrors them in observables. A getter reads the
 * record; a setter writes the record first and then passes the same number to the observable. A
 * number written straight into myUser therefore reaches no listener until a setter or TellBalances
 * runs. TellBalances has to follow whenever myUser is replaced, because the observables still hold
 * the old record's numbers.
 */
namespace Quorvale;

// What the player owns in numbers. Screens listen to the observables, which are -1 until the first word of the backend.
public sealed partial class UserSession
{
    public Observable<int> TrophyObservable { get; } = new(-1);
    public Observable<int> MaxTrophyObservable { get; } = new(-1);
    public Observable<int> AcademyXpObservable { get; } = new(-1);
    public Observable<int> AcademyLevelObservable { get; } = new(-1);
    public Observable<int> AcademyLevelClaimedObservable { get; } = new(-1);
    public Observable<int> CoinsObservable { get; } = new(-1);
    public Observable<int> KeyObservable { get; } = new(-1);
    public Observable<int> GemsObservable { get; } = new(-1);

    public int Trophy
    {
        get => myUser.CloudData.Trophy;
        set => TrophyObservable.Value = myUser.CloudData.Trophy = value;
    }

    public int MaxTrophy
    {
        get => myUser.CloudData.MaxTrophy;
        set => MaxTrophyObservable.Value = myUser.CloudData.MaxTrophy = value;
    }

    public int AcademyXp
    {
        get => myUser.CloudData.AcademyXp;
        set => AcademyXpObservable.Value = myUser.CloudData.AcademyXp = value;
    }

    public int AcademyLevel
    {
        get => myUser.CloudData.AcademyLevel;
        set => AcademyLevelObservable.Value = myUser.CloudData.AcademyLevel = value;
    }

    /// <summary>The reward of the first level needs no claim.</summary>
    public int AcademyLevelClaimed
    {
        get => myUser.CloudData.AcademyRClaim;
        // Setting 0 stores and publishes 1, while 4 stays 4. The getter doesn't convert, so a
        // record that arrives with 0 reads as 0 until TellBalances sends it through here.
        set => AcademyLevelClaimedObservable.Value = myUser.CloudData.AcademyRClaim = value == 0 ? 1 : value;
    }

    public int Coins
    {
        get => myUser.Currencies.Coins;
        set => CoinsObservable.Value = myUser.Currencies.Coins = value;
    }

    public int Gems
    {
        get => Math.Max(myUser.Currencies.Gems, 0);
        // Floors at zero before storing: with 30 gems, Gems -= 50 comes to -20, and both record
        // and observable get 0.
        set => GemsObservable.Value = myUser.Currencies.Gems = Math.Max(value, 0);
    }

    public int ChestKeys
    {
        get => myUser.Currencies.ChestKeys;
        set => KeyObservable.Value = myUser.Currencies.ChestKeys = value;
    }

    /// <summary>The record is a new one.</summary>
    private void TellBalances()
    {
        // Assigning a property to itself isn't idle: the getter reads the new record and the
        // setter publishes it.
        AcademyXp = AcademyXp;
        AcademyLevel = AcademyLevel;
        AcademyLevelClaimed = AcademyLevelClaimed;
        CoinsObservable.Value = myUser.Currencies.Coins;
        GemsObservable.Value = myUser.Currencies.Gems;
        KeyObservable.Value = myUser.Currencies.ChestKeys;
        Trophy = Trophy;
        MaxTrophy = MaxTrophy;
    }
}
