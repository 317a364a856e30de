using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;
using static Quorvale.SoundLibary;

namespace Quorvale;

// How a kit opens: something in it knocks, the more often the better it is; it bursts; and card after card comes out with its back to the
// player. Whoever has no patience taps through it.
public partial class GameRewardWindow
{
    private const float Landing = 0.5f, KeyTurn = 0.7f, Knock = 0.4f, Rage = 0.62f, Burst = 0.45f, Rise = 0.26f, Turn = 0.1f, Suspense = 0.3f, Roll = 0.95f;
    private const int Notes = 8, NewLegend = 3;

    /// <summary>What light falls on a thing: plain, rare, epic, and a legend whom nobody knows yet.</summary>
    private static readonly Role[] Lights = [Role.Own, Role.Rare, Role.Epic, Role.Sun];

    private static int WorthOf(Gain gain) =>
        gain is { Type: RewardType.character, IsNew: true } ? NewLegend : gain.Type == RewardType.bundle ? 0 : (int)GainWords.RarityOf(gain);

    private static Role BackOf(Gain gain) => gain.Type switch
    {
        RewardType.coins => Role.Mango,
        RewardType.gems => Role.Mint,
        RewardType.chest_key => Role.Sky,
        _ => Lights[WorthOf(gain)],
    };

    private IEnumerable<Wait> Unpack(Gain kit)
    {
        var chest = Data.GetChest(kit.Id);
        var best = kit.Inside.Count == 0 ? 0 : kit.Inside.Max(WorthOf);
        Clear();
        Write(chest?.TourDisplayName.ToUpperInvariant() ?? "", GainWords.NameOf(kit), chest == null ? "" : KitContents.InWords(chest) + LeagueBonus(chest));
        Light(Lights[0]);
        rays.Opacity = 0.25f;
        bag.Land(KitHolder.ColourOf(chest), Theme.Current[Lights[0]].Light);
        (isTouched, since) = (false, Time.RealNow);
        foreach (var wait in Within(Landing)) yield return wait;
        if (shown!.WithKey)
        {
            TurnKey();
            foreach (var wait in Within(KeyTurn)) yield return wait;
        }
        for (var i = 0; i < best; i++)
        {
            var light = Theme.Current[Lights[i + 1]].Light;
            bag.Knock(i + 1, light);
            SoundManager.Instance.PlayBeside($"KitKnock{i + 1}");
            Light(Lights[i + 1], Knock, from: Pen.Mix(Theme.Current[Lights[i + 1]].Light, SKColors.White, 0.4f));
            Beat(0.4f + 0.2f * i, 1.1f + 0.1f * i);
            foreach (var wait in Within(Knock)) yield return wait;
        }
        SoundManager.Instance.PlaySFXSound(ChestHolder.GetKitSound(chest?.Name.ToUpperInvariant() ?? ""));
        bag.Shake(Rage, 0.7f + 0.25f * best);
        rays.ScaleTo(1.5f, Rage);
        foreach (var wait in Within(Rage)) yield return wait;
        SoundManager.Instance.PlayBeside($"KitKnock{best + 1}");
        bag.Open(best, Theme.Current[Lights[best]].Light);
        Light(Lights[best], 0.4f, from: SKColors.White);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        rays.Opacity = 1;
        rays.ScaleTo(1, Burst).With(Eases.BackOut);
        foreach (var wait in Within(Burst)) yield return wait;
    }

    private void Beat(float light, float size)
    {
        rays.Opacity = light;
        rays.Scale = 1;
        rays.Tween(Knock, t => rays.Scale = 1 + (size - 1) * MathF.Sin(t * MathF.PI));
    }

    /// <summary>Players of the better leagues find more cards in the kits that they win on their tours.</summary>
    private static string LeagueBonus(Api.Chest kit) => kit.TourTag.Length > 0
        && LeagueApiFetch.Instance is { getCurrentLeagueInfo.UserRecords: [var own, ..] } fetch
        && fetch.ExtraPercentageOfCards((Leagues)own.LeagueTier) is > 0 and var extra
        ? $"\n+{extra:0}% CARDS FROM YOUR LEAGUE" : "";

    /// <summary>A key flies to the bag and turns, and is gone.</summary>
    private void TurnKey()
    {
        var key = new Icon(party, "key", 230) { Place = Place.Centre(Aside, -170) };
        key.Tween(KeyTurn * 0.5f, t => key.At = new Vector2(Aside - 620 * (1 - t), -170 - 240 * (1 - t))).With(Eases.CubicOut);
        key.Tween(KeyTurn * 0.35f, t => key.Turn = -90 * t).With(Eases.BackOut).After(KeyTurn * 0.5f)
            .Then(() => SoundManager.Instance.PlaySFXSound(UIInteractionSounds.Selection));
        key.FadeTo(0, KeyTurn * 0.15f).After(KeyTurn * 0.85f).Then(key.Destroy);
    }

    /// <summary>The next card flies up, and one sees only its back. A rare one lets him wait, and the best, which comes last, the longest.</summary>
    /// <param name="number">Which one it is: each sounds a step higher.</param>
    private IEnumerable<Wait> Draw(Gain thing, int number, bool isLast)
    {
        Clear();
        var (worth, seconds) = (WorthOf(thing), 0f);
        isTouched = false;
        // A second click that was meant for the card before doesn't spoil the moment.
        if (worth > 0) since = Time.RealNow;
        bag.SetActive(true);
        bag.GiveOut();
        SoundManager.Instance.PlayBeside($"KitCard{Math.Min(number, Notes)}");
        cardHolder.Place = leaving.Place = Place.Centre(Aside, CardHeight);
        var back = new CardBack(cardHolder, BackOf(thing)) { Place = Place.Centre(), TakesInput = false };
        back.Tween(Rise, t => (back.At, back.Scale) = (new Vector2(0, -420 * (1 - t) + 90 * MathF.Sin(t * MathF.PI)), CardScale * (0.15f + 0.85f * t)))
            .With(Eases.CubicOut);
        if (worth > 0)
        {
            seconds = isLast ? Roll : Suspense;
            // The lights go down, and rise with the drums.
            Light(Lights[worth], Rise + seconds, from: Theme.Current[Lights[worth]].Deep);
            if (isLast) SoundManager.Instance.PlayBeside("KitRoll");
            back.Tween(seconds, t =>
            {
                back.Turn = (1 + 3 * t) * MathF.Sin(t * seconds * 60);
                back.Scale = CardScale * (1 + 0.12f * t * t);
            }).After(Rise);
            rays.ScaleTo(1.3f, Rise + seconds);
        }
        foreach (var wait in Within(Rise + seconds)) yield return wait;
        back.CancelTweens();
        var (size, angle) = (back.Scale, MathF.IEEERemainder(back.Turn, 360));
        // Seen from its edge a card is thin.
        back.Tween(Turn, t => (back.LocalScale, back.Turn) = (new Vector3(size * MathF.Cos(t * MathF.PI / 2), size, 1), angle * (1 - t)));
        foreach (var wait in Within(Turn)) yield return wait;
        if (worth > 0) (room.Tint, rays.Tint) = (SKColors.White, SKColors.White);
    }
}
