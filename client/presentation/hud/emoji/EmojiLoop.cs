using Quorvale.Engine;

namespace Quorvale;

/// <summary>Shows in a menu what an emoji does in a match, again and again.</summary>
public sealed class EmojiLoop : Widget
{
    /// <summary>One grows while the other fades: their place is never empty.</summary>
    private const float Together = 0.25f;

    private readonly string asset;

    public EmojiLoop(SceneObject parent, string asset) : base(parent, "emoji loop")
    {
        (this.asset, Place, TakesInput) = (asset, Place.Centre(), false);
        Play();
    }

    private void Play()
    {
        var emoji = new EmojiController(this, asset, isOwn: true, UIController.EmojiPlacementType.BelowHUD) { Place = Place.Centre(0, 0, 180, 180) };
        this.After(emoji.Life - Together, Play);
    }
}
