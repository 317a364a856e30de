/*
 * Colours a label's links by three facts: which link is under the pointer, which is held pressed,
 * and which have been used. Press and release handlers and a comparison in each late update change
 * these facts, then call Paint for the links concerned. Paint reads the fields, so they must be
 * set before it runs.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Colours the links of a label as the pointer passes over them, presses them and has used them.</summary>
public sealed class TextHyperlinks : Component
{
    // Blue before, violet after: both of the game's own tones.
    private static SKColor hoveredColor => Theme.Current[Role.Own].Light;
    private static SKColor pressedColor => Theme.Current[Role.Own].Deep;
    private static SKColor usedColor => Theme.Current[Role.Violet].Deep;
    private static SKColor usedHoveredColor => Theme.Current[Role.Violet].Base;
    private static SKColor usedPressedColor => Theme.Current[Role.Ink].Base;

    private readonly HashSet<int> usedLinks = [];
    private int hoveredLinkIndex = -1, pressedLinkIndex = -1;

    public Label linkText => (Label)Object;

    /// <summary>With the number of the link, when it is pressed.</summary>
    public event Action<int>? LinkClicked;

    public int GetLinkIndex()
    {
        var canvases = Game.Service<Canvases>();
        return linkText.LinkAt(canvases.FromWindow(Game.Current.Host.Hover));
    }

    protected override void OnCreated()
    {
        linkText.CatchesPointer = true;
        linkText.Pressed += pointer =>
        {
            pressedLinkIndex = linkText.LinkAt(pointer.Position);
            if (pressedLinkIndex < 0) return;
            Paint(pressedLinkIndex);
            LinkClicked?.Invoke(pressedLinkIndex);
        };
        linkText.Released += pointer =>
        {
            var pressed = pressedLinkIndex;
            // Cleared before painting, or Paint would still show the link as pressed.
            pressedLinkIndex = -1;
            if (pressed < 0) return;
            // Pressed on link 2 and released on link 3, link 2 stays unused, though LinkClicked
            // was already raised at the press.
            if (linkText.LinkAt(pointer.Position) == pressed) usedLinks.Add(pressed);
            Paint(pressed);
        };
    }

    protected override void OnLateUpdate()
    {
        var now = GetLinkIndex();
        // Only a change repaints: from 1 to 2 both links, from 1 to -1 just link 1.
        if (now == hoveredLinkIndex) return;
        var before = hoveredLinkIndex;
        hoveredLinkIndex = now;
        if (before >= 0) Paint(before);
        if (now >= 0) Paint(now);
    }

    private void Paint(int link)
    {
        var (isOver, isPressed, isUsed) = (link == hoveredLinkIndex, link == pressedLinkIndex, usedLinks.Contains(link));
        // Pressed wins over hovered, and hovered over merely used.
        linkText.SetLinkColour(link,
            isPressed ? isUsed ? usedPressedColor : pressedColor : isOver ? isUsed ? usedHoveredColor : hoveredColor : isUsed ? usedColor : null);
    }
}
