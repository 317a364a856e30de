using Quorvale.Engine;

namespace Quorvale;

// Whoever has opened many kits has many legends to raise: each of them leads on to the next.
public sealed partial class PlayerInfoWindow
{
    private PlayerIconCard? nextUp;

    private static bool CanRise(CharacterFixedData legend) => legend.IsUpgradable && Me.Coins >= legend.nextLevelData?.Coins;

    /// <summary>Whose cards and coins are there as well. Those who play come first.</summary>
    private CharacterFixedData? NextUp => DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(each =>
        each.enabled && each != Legend && CanRise(each))
        .OrderByDescending(static each => each.isInSquad).ThenByDescending(static each => each.characterRarity).FirstOrDefault();

    private void ShowNextUp(bool mayRise)
    {
        nextUp.OrNull()?.Destroy();
        nextUp = null;
        if (!mayRise || NextUp is not { } next) return;
        nextUp = new PlayerIconCard(stand, next, TurnTo) { Place = Place.TopRight(0, 150), Name = "next upgrade" };
        new FlagMark(nextUp, "UPGRADE") { Place = Place.Top(-20), Role = Role.Gain };
        if (!CanRise(Legend)) nextUp.Add<Breathing>();
    }
}
