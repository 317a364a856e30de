using Quorvale.Engine;

namespace Quorvale;

/// <summary>Shows in a menu what an emoji does in a match, again and again.</summary>
public sealed class EmojiLoop : Widget
{
    private const float Pause = 0.1f;

    private readonly string asset;

    public EmojiLoop(SceneObject parent, string asset) : base(parent, "emoji loop")
    {
        (this.asset, Place, TakesInput) = (asset, Place.Centre(), false);
        Play();
    }

    private void Play()
    {
        var emoji = new EmojiController(this, asset, isOwn: true, UIController.EmojiPlacementType.BelowHUD) { Place = Place.Centre(0, 0, 180, 180) };
        this.After(emoji.Life + Pause, Play);
    }
}
