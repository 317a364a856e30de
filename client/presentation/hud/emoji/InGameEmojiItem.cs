/*
 * Paints an emoji on a key that can be pressed and hands each click to the action it was given.
 * InGameEmoji uses it both for the key that opens the tray and for the emojis in it.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A key with an emoji on it.</summary>
public sealed class InGameEmojiItem : Pressable
{
    private readonly string asset;
    private bool isMuted;

    /// <param name="asset">Its name in the catalogue.</param>
    public InGameEmojiItem(SceneObject parent, string name, string asset, Action clicked) : base(parent, name, Role.Plain)
    {
        this.asset = asset;
        Clicked += clicked;
    }

    /// <summary>Nobody hears it.</summary>
    public bool IsMuted { get => isMuted; set => Show(ref isMuted, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
    /// <summary>
    /// Holds what PaintFace draws from, the emoji and the mute sign, along with the state of the
    /// key.
    /// </summary>
    protected override object? Appearance => (asset, isMuted, State);
    protected override Vector2 Measure(float width) => new(112, 116);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // Goes through PictureOf, so a legend looks the same here as in its balloon.
        pen.Figure(EmojiController.PictureOf(asset), face.MidX, face.Bottom - face.Height * 0.1f, face.Height * 0.8f);
        if (isMuted) pen.Pin("mute", face.Right - face.Width * 0.25f, face.Bottom - face.Height * 0.25f, face.Width * 0.6f);
    }
}
