/*
 * Opens the emoji talk on top of a batting scene, so that emojis from both sides can be tried
 * without a match partner. Build first lets HandBatting set up play, then adds the UIController
 * and the backend tables, and only then starts InGameEmoji. Keys sits on the talk's own object and
 * reads the pressed keys at each update.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>Both sides speak, everywhere where they may: F1 to F4 choose the place. P explains the scope.</summary>
public sealed class Talking : HandBatting
{
    public override void Build()
    {
        base.Build();
        new SceneObject(nameof(UIController)).Add<UIController>();
        BackendTables.TellOfEmojis();
        BackendTables.TellOfTaunts();
        var talk = InGameEmoji.InitInGameEmoji(MatchType.eOnlineBotMatch, isAgainstPlayer: false)!;
        talk.ActivateInGameEmoji(true);
        talk.Object.Add<Keys>();
    }

    private sealed class Keys : Component
    {
        protected override void OnUpdate()
        {
            var keys = Game.Current.Host.KeysPressed;
            if (keys.Contains(Key.P)) Game.First<UIController>()!.ShowCrosshairPowerAssistPopup(null);
            // F1 to F4 follow one another in Key, so F3 is i = 2 and becomes the placement of
            // value 2.
            for (var i = 0; i < 4; i++)
                if (keys.Contains(Key.F1 + i)) Say((UIController.EmojiPlacementType)i);
        }

        private static void Say(UIController.EmojiPlacementType where)
        {
            var talk = InGameEmoji.Current!;
            talk.Placement = where;
            talk.ActivateInGameEmoji(true);
            foreach (var isOwn in new[] { true, false })
                _ = new EmojiController((SceneObject)talk.Object.FindBelow("sent emojis")!, "Emoji_Smiley_Hi", isOwn, where);
        }
    }
}
