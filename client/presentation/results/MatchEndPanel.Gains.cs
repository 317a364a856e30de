using Quorvale.Engine;

namespace Quorvale;

// What it has brought both sides, and who has done most for it.
public sealed partial class MatchEndPanel
{
    private void ShowGains(FinalScore result)
    {
        var deeds = Deed.Of(Game.Service<Scoreboard>().myTeamStats).ToList();
        if (!isCustomRoom && Tour != null && Game.Current.Find<MatchFlow>() is not { IsForNothing: true })
        {
            Count("cup", result.TrophiesBefore, Me.Trophy);
            // He has paid to play: what he wins is the whole prize that was promised. What comes back was not lost.
            if (!IsFeeBack(result)) Count("coin", result.CoinsBefore - (result.Won && Me.Coins > result.CoinsBefore ? Tour.fee : 0), Me.Coins);
            if (KitNews(result) is { } kit) Tell(kit);
            if (LacksSlot(result)) AnalyticsDetail.WarningPopupEvent("4", "Already have 4 Chests");
            // What a match has brought is followed by the one who did most for it.
            deeds.Sort(static (one, other) => other.Worth.CompareTo(one.Worth));
        }
        // Where nothing is to be won, a match has heroes all the same.
        foreach (var deed in deeds.Take(Most - gains.Children.Count)) Tell(deed);
        if (gains.Children.Count == 0) Tell(new("like", "GOOD\nGAME"));
        Fit(gains, OurWidth, 118);
        for (var i = 0; i < gains.Children.Count; i++)
        {
            var tile = (Widget)gains.Children[i];
            tile.Scale = 0;
            tile.ScaleTo(1, 0.3f).With(Eases.BackOut).After(SecondsToGains + i * 0.15f);
        }

        void Tell(Deed deed) => _ = new GainTile(gains, deed.Pin, deed.Words);

        void Count(string pin, int before, int now)
        {
            var tile = new GainTile(gains, pin, Numbers.Grouped(before), Change(now - before));
            if (now == before) return;
            tile.Tween(SecondsToCount, share => tile.Amount = Numbers.Grouped(before + (int)((now - before) * share))).After(SecondsToGains + 0.5f);
            if (pin == "coin") SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CurrencyAddOnTophud, delay: SecondsToGains + 0.5f);
        }
    }

    /// <summary>Until his first victory in this tour.</summary>
    private static bool IsFeeBack(FinalScore result) => !result.Won && Tour is { tourFirstWinState: TourData.TourFirstWinState.Match_Loss };

    /// <summary>What the match means for his kits, or for the fee that he has lost.</summary>
    private static Deed? KitNews(FinalScore result)
    {
        if (Me.Earnings.mChestIdInCaseOfWin != "" && DataContainer.Instance.chestHolder.GetChest(Me.Earnings.mChestIdInCaseOfWin) is { } kit)
            return new(KitHolder.PinOf(kit), "WINNING\nKIT");
        if (IsFeeBack(result)) return new("shield", $"{Numbers.Grouped(LostFee.Of(Tour!))} COINS\nCOME BACK");
        return LacksSlot(result) ? new("bag", "KIT SLOT\nFULL!") : null;
    }

    /// <summary>Tiles fill the pad, however many there are.</summary>
    private static void Fit(Row row, float width, float height)
    {
        var wide = (width - 64 - Between * (row.Children.Count - 1)) / row.Children.Count;
        foreach (var tile in row.Children.Cast<Widget>()) tile.Size = new(wide, height);
    }

    /// <summary>They have had their heroes, too.</summary>
    private void ShowTheirDeeds(Scoreboard book)
    {
        Deed[] deeds = [.. Deed.Of(book.oppnTeamStats, hasStar: false).Take(2)];
        if (deeds.Length == 0) return;
        var row = new Row(new Panel(this) { Place = In(east, Place.Top(Pads, TheirWidth, 172)) }) { Place = Place.Top(58), Gap = Between };
        foreach (var deed in deeds) _ = new GainTile(row, deed.Pin, deed.Words);
        Fit(row, TheirWidth, 88);
    }

    /// <summary>What the match has taken from them or brought them, and a way to meet them again.</summary>
    private void ShowTheirGains(FinalScore result)
    {
        // Nobody loses more than he has.
        var change = Tour == null || Game.Current.Find<MatchFlow>() is { IsForNothing: true } ? 0
            // A draw is the same for both.
            : IsDraw ? Me.Trophy - result.TrophiesBefore
            : result.Won
            ? -Math.Min(Tour.loseTrophy, Me.OpponentUser?.CloudData?.Trophy ?? Tour.loseTrophy) : Tour.winTrophy;
        // Below the place where it was played.
        if (change != 0)
            _ = new DeltaMark(this, $"{(change > 0 ? "+" : "")}{change} {{cup}}", change > 0) { Place = In(east, Place.Top(Plates + 24, 112, 48, 310)) };
        if (Me.OpponentUser is not { Vid.Length: > 0 } rival || Friendship.IsKnown(rival.Id)) return;
        KeyButton ask = null!;
        ask = new KeyButton(this, "friends", () => _ = OnClickAddFriend(), Role.Secondary)
        {
            Name = "add friend", Place = In(east, Place.Top(Plates + 6, x: -300)),
        };

        async Task OnClickAddFriend()
        {
            ask.SetActive(false);
            var isAsked = await Friendship.Ask(rival.Vid, "FRIEND REQUEST SENT");
            // Where the line failed, he may try again.
            if (!isAsked && !IsDestroyed) ask.SetActive(true);
        }
    }

    private static string Change(int by) => by == 0 ? "" : by > 0 ? $"+{Numbers.Grouped(by)}" : $"-{Numbers.Grouped(-by)}";
}
