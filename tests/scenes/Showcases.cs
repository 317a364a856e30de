/*
 * Brings a new player to the lobby and opens there what SHOW asks for. Build starts the lobby
 * scene and adds a Guide, which clicks through the first screens until the lobby is the current
 * window. It then calls Open once, and after that either destroys itself or, with TAP, goes on
 * tapping through the rewards. FrameClock works apart from this and reports frames that cost its
 * thread too much processor time.
 */
using Quorvale.Backend;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The showcase of rewards, over the lobby of a new player. SHOW=kit (the default), legend, one by name who is new: "new Frio", bat, taunt, outfit,
/// coins, money, many, badge, anything by its kind, id and number: "chest_key - 2", a page of the wardrobe: page 0 to page 3, or any window for
/// somebody who has all legends: w:SquadWindow (n: for a newcomer), or one of them: w:Hercules; SAVE=FILE.png films it, a hand taps every TAP
/// seconds, and SLOW=12 tells of slow pictures.
/// </summary>
public sealed class Showcases : TestScene
{
    public override void Build()
    {
        new RichLobby().Build();
        var helper = new SceneObject("Guide");
        helper.Add<Guide>();
        if (Environment.GetEnvironmentVariable("SLOW") != null) helper.Add<FrameClock>();
        helper.Persist();
    }

    /// <summary>
    /// Turns SHOW into one call. The cases are tried from the top, so the fixed words and prefixes
    /// come before the general form of kind, id and number. A word that fits nowhere opens the kit,
    /// as if SHOW were missing.
    /// </summary>
    private static void Open()
    {
        Gain[] legends = [new(RewardType.character, "Revav", 12), new(RewardType.character, "Dorez", 4), new(RewardType.character, "Zezo", 1, IsNew: true)];
        // Other cases pick from this by place: the first two are coins and gems, the last is the
        // bat. Keep the order when adding to it.
        Gain[] kit = [new(RewardType.coins, "", 250), new(RewardType.gems, "", 8), .. legends, new(RewardType.bat, "63d0d7edf794be40401e96a9", 1, true)];
        switch (Environment.GetEnvironmentVariable("SHOW"))
        {
            // Takes exactly one character after the space; subtracting '0' turns '2' into the
            // number 2.
            case ['p', 'a', 'g', 'e', ' ', var page]:
                Doors.Open(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties(page - '0'));
                break;
            case ['w' or 'n', ':', .. var window] all:
                if (all[0] == 'w') _ = RichLobby.Helper.CallEverybody();
                // The window waits two seconds. The name is tried as a legend first and as a
                // window after that; one that is neither throws.
                new SceneObject("later").After(2, () =>
                {
                    if (Enum.TryParse<CharacterId>(window, out var who)
                        && DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(Legends.Get(who).id) is { } legend)
                        Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
                    else Doors.Open(Enum.Parse<UIController.UIWindowName>(window));
                });
                break;
            case "daily": Doors.Open(UIController.UIWindowName.DailyRewardsWindow); break;
            case "chest": Showcase.Explain("chest", "kit_legend_1", 1, "DAY 3 REWARD"); break;
            case "lobby": break;
            case "badge":
                var badges = DataContainer.Instance.trophyHolder.MilestoneList.Where(TrophyHolder.HasBadge).Take(3).ToArray();
                UIFrame.Instance!.ShowPanel(nameof(BadgeRewardScreen),
                    new BadgeRewardProperties(badges, kit, UIFrame.Instance.GetCurrentWindow()!.Root, static () => { }));
                break;
            case "legend": Showcase.Open([legends[2]]); break;
            case ['n', 'e', 'w', ' ', .. var who]: Showcase.Open([new(RewardType.character, who, 1, IsNew: true)]); break;
            case "bat": Showcase.Open([kit[^1]]); break;
            case "taunt": Showcase.Open([new(RewardType.taunt, "taunt_disco", 1, true)]); break;
            case "outfit":
                Showcase.Open([new(RewardType.costume_bundle,
                    DataContainer.Instance.inventoryBundlesHolder.InventoryBundlesObjectList.First(static each => each.Tag == "Costume").BundleId)]);
                break;
            case "boosters":
                // The counts alternate between 1 and 2, so single and several boosters are both
                // seen.
                Showcase.Open([.. UserSession.Instance.Goods.GetMyConsumableList().Take(4)
                    .Select(static (each, i) => new Gain(RewardType.consumable, each.Id, 1 + i % 2))]);
                break;
            case "money": Showcase.Open(kit[..2]); break;
            case "coins": Showcase.Open([kit[0]]); break;
            case "many": Showcase.Open([.. kit, .. kit, .. kit, .. kit, .. kit]); break;
            // Needs exactly three parts: "chest_key - 2" gives the kind chest_key, the id "-" and
            // the count 2.
            case { } thing when thing.Split(' ') is [var type, var id, var count]: Showcase.Open([GainWords.Of(type, id, int.Parse(count))]); break;
            default: Showcase.Open(kit, DataContainer.Instance.chestHolder.Chests.Find(static each => each.Name == "LEGEND")); break;
        }
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
    }

    /// <summary>Tells of each picture that took this thread too long.</summary>
    private sealed class FrameClock : Component
    {
        /// <summary>
        /// Without a readable number the limit is too high to be reached, and nothing is told.
        /// </summary>
        private static readonly double Least = double.TryParse(Environment.GetEnvironmentVariable("SLOW"), out var least) ? least : double.MaxValue;
        /// <summary>
        /// Processor time and compile time at the last update, both in milliseconds; only the
        /// differences are reported.
        /// </summary>
        private double last, before;

        protected override void OnUpdate()
        {
            // What others do on the machine is not ours.
            var now = double.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], System.Globalization.CultureInfo.InvariantCulture) / 1e6;
            // The first number in schedstat is the thread's time on the processor in nanoseconds,
            // made milliseconds above. Time spent waiting does not count. The file exists on Linux
            // only.
            var (compiled, gone) = (System.Runtime.JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, now - last);
            // On the first update there is nothing to compare with, as last is still 0.
            if (last > 0 && gone > Least)
                Console.WriteLine(FormattableString.Invariant($"{Time.RealNow:0.00} s: {gone:0.0} ms, {compiled - before:0.0} of them the compiler's"));
            (last, before) = (now, compiled);
        }
    }

    /// <summary>Goes through the first screens as a guest.</summary>
    private sealed class Guide : Component
    {
        /// <summary>
        /// The earliest time of the next step: nothing is done in the first two seconds, then a
        /// step comes every 0.8 seconds until the lobby is there.
        /// </summary>
        private double next = 2;
        private bool isOpen;

        protected override void OnUpdate()
        {
            if (Time.RealNow < next) return;
            next = Time.RealNow + 0.8;
            if (isOpen)
            {
                // Without TAP the work is done once the showcase is open. With it, the line below
                // replaces the usual 0.8 seconds by the gap asked for.
                if (!float.TryParse(Environment.GetEnvironmentVariable("TAP"), out var gap)) Destroy();
                else if (Game.Current.Sees("next reward")) Game.Current.See("next reward").Click();
                next = Time.RealNow + gap;
                return;
            }
            if (UIFrame.Instance?.GetCurrentWindow() is LobbyWindow)
            {
                Console.WriteLine(FormattableString.Invariant($"{Time.RealNow:0.00} s: opens"));
                Open();
                isOpen = true;
                // Together with the 0.8 from above, the first tap comes 2.8 seconds after opening.
                next += 2;
                return;
            }
            Doorstep.Agree();
            foreach (var words in (ReadOnlySpan<string>)["CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM"])
                if (Game.Current.Sees(words)) Game.Current.See(words).Click();
        }
    }
}
