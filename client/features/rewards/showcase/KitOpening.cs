using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// How a kit opens: something in it knocks, the more often the better it is; it bursts; and card after card comes out with its back to the
/// player. Whoever has no patience taps through it.
/// </summary>
public sealed class KitOpening(GameRewardWindow window) : ShowcasePart(window)
{
    public const float Landing = 0.5f, Rage = 0.62f;

    private const float KeyTurn = 0.7f, Knock = 0.4f, Burst = 0.45f, Rise = 0.26f, Turn = 0.1f, Suspense = 0.3f, Roll = 0.95f;
    private const int Notes = 8, NewLegend = 3;

    /// <summary>What light falls on a thing: plain, rare, epic, and a legend whom nobody knows yet.</summary>
    private static readonly Role[] Lights = [Role.Own, Role.Rare, Role.Epic, Role.Sun];

    public static int WorthOf(Gain gain) =>
        gain is { Type: RewardType.character, IsNew: true } ? NewLegend : gain.Type == RewardType.bundle ? 0 : (int)GainWords.RarityOf(gain);

    public static Role BackOf(Gain gain) => gain.Type switch
    {
        RewardType.coins => Role.Mango,
        RewardType.gems => Role.Mint,
        RewardType.chest_key => Role.Sky,
        _ => Lights[WorthOf(gain)],
    };

    public IEnumerable<Wait> Unpack(Gain kit)
    {
        var chest = DataContainer.Instance.chestHolder.GetChest(kit.Id);
        var best = kit.Inside.Count == 0 ? 0 : kit.Inside.Max(WorthOf);
        Window.Clear();
        Words.Write(KitHolder.TourOf(chest), GainWords.NameOf(kit),
            chest == null ? "" : KitContents.InWords(chest) + LeagueBonus(chest));
        Light.Fall(Lights[0]);
        Light.Dim();
        Bag.Land(KitHolder.ColourOf(chest), Theme.Current[Lights[0]].Light);
        Patience.Begin();
        foreach (var wait in Patience.Within(Landing)) yield return wait;
        if (Shown.WithKey)
        {
            TurnKey();
            foreach (var wait in Patience.Within(KeyTurn)) yield return wait;
        }
        for (var i = 0; i < best; i++)
        {
            var light = Theme.Current[Lights[i + 1]].Light;
            Bag.Knock(i + 1, light);
            SoundManager.Instance.PlayBeside($"KitKnock{i + 1}");
            Light.Fall(Lights[i + 1], Knock, from: Pen.Mix(light, SKColors.White, 0.4f));
            Light.Beat(0.4f + 0.2f * i, 1.1f + 0.1f * i, Knock);
            foreach (var wait in Patience.Within(Knock)) yield return wait;
        }
        SoundManager.Instance.PlaySFXSound(ChestHolder.GetKitSound(chest?.Name.ToUpperInvariant() ?? ""));
        Bag.Shake(Rage, 0.7f + 0.25f * best);
        Light.Swell(1.5f, Rage);
        foreach (var wait in Patience.Within(Rage)) yield return wait;
        SoundManager.Instance.PlayBeside($"KitKnock{best + 1}");
        Bag.Open(best, Theme.Current[Lights[best]].Light);
        Light.Fall(Lights[best], 0.4f, from: SKColors.White);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        Light.Burst(Burst);
        foreach (var wait in Patience.Within(Burst)) yield return wait;
    }

    /// <summary>Players of the better leagues find more cards in the kits that they win on their tours.</summary>
    private static string LeagueBonus(Api.Chest kit) => kit.TourTag.Length > 0
        && LeagueApiFetch.Instance is { getCurrentLeagueInfo.UserRecords: [var own, ..] } fetch
        && fetch.ExtraPercentageOfCards((Leagues)own.LeagueTier) is > 0 and var extra
        ? $"\n+{extra:0}% CARDS FROM YOUR LEAGUE" : "";

    /// <summary>A key flies to the bag and turns, and is gone.</summary>
    private void TurnKey()
    {
        const float aside = GameRewardWindow.Aside;
        var key = new Icon(Party, "key", 230) { Place = Place.Centre(aside, -170) };
        key.Tween(KeyTurn * 0.5f, t => key.At = new Vector2(aside - 620 * (1 - t), -170 - 240 * (1 - t))).With(Eases.CubicOut);
        key.Tween(KeyTurn * 0.35f, t => key.Turn = -90 * t).With(Eases.BackOut).After(KeyTurn * 0.5f)
            .Then(() => SoundManager.Instance.PlaySFXSound(UIInteractionSounds.Selection));
        key.FadeTo(0, KeyTurn * 0.15f).After(KeyTurn * 0.85f).Then(key.Destroy);
    }

    /// <summary>The next card flies up, and one sees only its back. A rare one lets him wait, and the best, which comes last, the longest.</summary>
    /// <param name="number">Which one it is: each sounds a step higher.</param>
    public IEnumerable<Wait> Draw(Gain thing, int number, bool isLast)
    {
        Window.Clear();
        var (worth, seconds) = (WorthOf(thing), 0f);
        Patience.Forget();
        // A second click that was meant for the card before doesn't spoil the moment.
        if (worth > 0) Patience.Stay();
        Bag.SetActive(true);
        Bag.GiveOut();
        SoundManager.Instance.PlayBeside($"KitCard{Math.Min(number, Notes)}");
        var back = Cards.ThrowBack(BackOf(thing));
        back.Tween(Rise, t => (back.At, back.Scale) =
            (new Vector2(0, -420 * (1 - t) + 90 * MathF.Sin(t * MathF.PI)), ShowcaseCards.Scale * (0.15f + 0.85f * t))).With(Eases.CubicOut);
        if (worth > 0)
        {
            seconds = isLast ? Roll : Suspense;
            // The lights go down, and rise with the drums.
            Light.Fall(Lights[worth], Rise + seconds, from: Theme.Current[Lights[worth]].Deep);
            if (isLast) SoundManager.Instance.PlayBeside("KitRoll");
            back.Tween(seconds, t =>
            {
                back.Turn = (1 + 3 * t) * MathF.Sin(t * seconds * 60);
                back.Scale = ShowcaseCards.Scale * (1 + 0.12f * t * t);
            }).After(Rise);
            Light.Swell(1.3f, Rise + seconds);
        }
        foreach (var wait in Patience.Within(Rise + seconds)) yield return wait;
        back.CancelTweens();
        var (size, angle) = (back.Scale, MathF.IEEERemainder(back.Turn, 360));
        // Seen from its edge a card is thin.
        back.Tween(Turn, t => (back.LocalScale, back.Turn) = (new Vector3(size * MathF.Cos(t * MathF.PI / 2), size, 1), angle * (1 - t)));
        foreach (var wait in Patience.Within(Turn)) yield return wait;
        if (worth > 0) Light.Flash();
    }
}
