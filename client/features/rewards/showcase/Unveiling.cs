using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the player has got, one thing after the other, as he leads on. It lives as long as he looks at it.</summary>
public sealed class Unveiling(GameRewardWindow window) : ShowcasePart(window)
{
    private const float OnTheWay = 5.5f;

    private readonly List<AssetHandle<Model>> models = [];

    /// <summary>New legends whom nobody has seen yet.</summary>
    private readonly List<Gain> unmet =
        [.. RewardOrder.Flat(window.Shown!.Gains).Where(static gain => gain.Type == RewardType.character && GainWords.StandsOnStage(gain))];

    /// <summary>What else he has got is his already, but it comes later.</summary>
    private readonly Dictionary<RewardType, int> toCome = [];

    private readonly KitOpening kits = new(window);
    private Routine? run;
    private bool isInHurry;

    /// <summary>More than one thing is to be seen.</summary>
    public bool IsMany { get; private set; }

    public void Begin() => run = Window.Run(Show(RewardOrder.Packed(Shown.Gains)));
    public void Stop() => run?.Stop();

    public void End()
    {
        Stop();
        foreach (var model in models) model.Release();
    }

    private IEnumerable<Wait> Show(List<Gain> gains)
    {
        LoadAhead(gains);
        // Coins and a gem or two are no reason to keep anybody: one look, and on he goes.
        if (gains.Count > 1 && gains.TrueForAll(static gain => gain.Type is RewardType.coins or RewardType.gems))
        {
            Window.RevealAllRewards();
            yield break;
        }
        var waiting = gains.Sum(static gain => RewardOrder.StepsOf(gain).Count);
        var (isAlone, isBrief) = (waiting == 1 && !isInHurry, Shown.IsBrief && !isInHurry);
        IsMany = waiting > 1 || isInHurry;
        toCome.Clear();
        foreach (var gain in RewardOrder.Flat(gains)) toCome[gain.Type] = toCome.GetValueOrDefault(gain.Type) + gain.Count;
        yield return Wait.NextFrame;
        var backs = gains.SelectMany(RewardOrder.StepsOf).Select(KitOpening.BackOf).ToArray();
        foreach (var gain in gains)
        {
            var (isKit, steps) = (gain.Type == RewardType.chest, RewardOrder.StepsOf(gain));
            Window.OfferToSkip(isBrief);
            if (isKit)
                foreach (var wait in kits.Unpack(gain)) yield return wait;
            if (isBrief)
            {
                Bag.HideAll();
                continue;
            }
            for (var i = 0; i < steps.Count; i++)
            {
                var thing = steps[i];
                unmet.Remove(thing);
                waiting--;
                Window.ShowLeft(backs[^waiting..]);
                if (isKit)
                    foreach (var wait in kits.Draw(thing, i + 1, i == steps.Count - 1)) yield return wait;
                Window.Present(thing, isKit);
                Window.OfferToSkip(waiting > 0);
                if (isAlone) Window.OfferUse(thing);
                Patience.Begin();
                foreach (var wait in Patience.UntilSeen()) yield return wait;
                Window.AskToGoOn(!isAlone);
                yield return Wait.Until(() => Patience.IsOver || isInHurry && Patience.Seconds > OnTheWay);
                Window.AskToGoOn(false);
                Cards.PutAway();
            }
            if (isKit) Bag.HideAll();
        }
        if (isAlone) Window.Leave();
        else if (isBrief) ShowAll();
        else Window.RevealAllRewards();
    }

    /// <summary>They load while one looks at the first things.</summary>
    private void LoadAhead(List<Gain> gains)
    {
        foreach (var thing in (ReadOnlySpan<string>)["coin", "gem"]) models.Add(Assets.Load<Model>(thing));
        var content = Game.Service<ContentStore>();
        foreach (var legend in RewardOrder.Flat(gains).Where(GainWords.StandsOnStage).Select(GainWords.LegendOf).OfType<CharacterFixedData>().Distinct())
            if (content.SizeLeft([CharacterLook.ContentOf(legend)]) == 0) models.Add(Assets.Load<Model>(legend.Model));
    }

    /// <summary>
    /// Past the best of the new legends, for nobody shall miss him by mistake. He goes by himself, and whoever presses again sees him on his card.
    /// </summary>
    public void ShowAll()
    {
        // The key stays in its place: a second press belongs to the first.
        if (isInHurry && Patience.Seconds < Patience.LeastLook) return;
        if (isInHurry || unmet.Count == 0)
        {
            Window.RevealAllRewards();
            return;
        }
        isInHurry = true;
        Stop();
        Cards.PutAway();
        Bag.HideAll();
        // Nobody is asked to go on before he has seen who it is.
        Window.AskToGoOn(false);
        run = Window.Run(Show([unmet[^1]]));
    }

    /// <summary>Of money and keys he sees what he had, and how it grows.</summary>
    public void Count(Gain gain)
    {
        var (pin, now, most) = gain.Type switch
        {
            RewardType.coins => ("coin", UserSession.Instance.Coins, ""), RewardType.gems => ("gem", UserSession.Instance.Gems, ""),
            RewardType.chest_key => ("key", UserSession.Instance.ChestKeys, GameRewardWindow.KeyLimit), _ => ("", 0, ""),
        };
        if (pin.Length > 0)
            Words.Count(pin, gain.Count, now - (toCome[gain.Type] = Math.Max(0, toCome.GetValueOrDefault(gain.Type) - gain.Count)), most);
    }
}
