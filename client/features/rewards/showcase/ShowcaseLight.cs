using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Room and rays are painted once, in white; their colour is light, and costs nothing.</summary>
public sealed class ShowcaseLight(Widget root)
{
    private readonly Room room = new(root, Role.Paper) { Light = 0.5f + GameRewardWindow.Aside / 1920 };
    private readonly Sunburst rays = new(root, 1700, Role.Paper) { Place = Place.Centre(GameRewardWindow.Aside, 40) };

    public void Fall(Role role, float seconds = 0.25f, SKColor? from = null)
    {
        // A fast bowler's ball is told in orange letters, and he may stand before orange.
        var depth = role == Role.Rare ? 0.3f : 0;
        var (tone, wall, ray) = (Theme.Current[role], from ?? room.Tint, from ?? rays.Tint);
        room.CancelTweens();
        room.Tween(seconds,
            t => (room.Tint, rays.Tint) = (Pen.Mix(wall, Pen.Mix(tone.Base, tone.Deep, depth), t), Pen.Mix(ray, Pen.Mix(tone.Light, tone.Base, depth), t)));
    }

    /// <summary>The brighter, the rarer the thing is.</summary>
    public void Burst(CharacterRarity rarity)
    {
        rays.Opacity = 0.6f + 0.2f * (int)rarity;
        rays.Scale = 0.7f;
        rays.ScaleTo(1, 0.4f).With(Eases.BackOut);
    }

    public void Burst(float seconds)
    {
        rays.Opacity = 1;
        rays.ScaleTo(1, seconds).With(Eases.BackOut);
    }

    public void Dim() => rays.Opacity = 0.25f;
    public void Swell(float size, float seconds) => rays.ScaleTo(size, seconds);
    public void Flash() => (room.Tint, rays.Tint) = (SKColors.White, SKColors.White);

    public void Beat(float light, float size, float seconds)
    {
        rays.Opacity = light;
        rays.Scale = 1;
        rays.Tween(seconds, t => rays.Scale = 1 + (size - 1) * MathF.Sin(t * MathF.PI));
    }
}
