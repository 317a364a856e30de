using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Where a message may stand for a moment and cover no tab, no button, no headline, no popup and no other message, nor anything that one may be
/// reading: as far up as there is room, and rather in the middle. What comes below it meanwhile makes it step aside.
/// </summary>
public sealed class MessageSpot(SceneObject parent, string name) : Widget(parent, name)
{
    private const float Highest = 132, Lowest = 24, Step = 24, Margin = 12, SecondsToLook = 0.35f, SecondsToStep = 0.15f;

    /// <summary>What is taller is a card or a whole scene: its head is what one reads, and enough of the rest is left to see and to touch.</summary>
    private const float TallestButton = 240, HeadOfCard = 80;

    /// <summary>What it costs to cover something. Two messages in one place are none, and a tab is the way to a whole page: rather a button is covered.</summary>
    private const float Message = 100, Tab = 12, Word = 4, Line = 2, Picture = 1;

    /// <summary>So much better must another place be, or it isn't worth the way there. Rather beside the middle than lower: there are faces.</summary>
    private const float Aside = 0.3f, Farther = 0.2f, Lower = 0.08f, WorthTheWay = 3;

    /// <summary>Shares of the way from the middle to the edge. Between the words of a line and its switch there may be room, too.</summary>
    private static readonly float[] Ways = [0, 0.25f, -0.25f, 0.5f, -0.5f, 0.75f, -0.75f, 1, -1];

    private readonly record struct Thing(Vector2 Middle, Vector2 Size, float Cost);

    private Vector2 size;

    /// <summary>Of the message, on the canvas.</summary>
    private Vector2 Centre => CentreAt(At.X, -At.Y);

    private Vector2 CentreAt(float aside, float top)
    {
        var units = Game.Service<Canvases>().Units;
        return new(units.X / 2 + aside, units.Y - top - size.Y / 2);
    }

    /// <param name="size">Of the message, which hangs here in the middle.</param>
    /// <returns>How far below the upper edge of the screen it begins.</returns>
    public float Find(Vector2 size)
    {
        this.CancelTweens();
        (this.size, Opacity) = (size, 1);
        var (aside, top) = Best(ThingsBelow());
        Place = Place.Top(top, x: aside);
        LookAgainSoon();
        return top;
    }

    private void LookAgainSoon() => this.After(SecondsToLook, StepAside).InRealTime();

    /// <summary>A popup or another page may have come below a message that hangs already.</summary>
    private void StepAside()
    {
        if (!IsActive) return;
        var things = ThingsBelow();
        var (aside, top) = Best(things);
        if (CostAt(things, Centre) >= CostAt(things, CentreAt(aside, top)) + WorthTheWay)
        {
            // On the way there it would cover what it steps aside for.
            (At, Opacity) = (new(aside, -top), 0);
            this.FadeTo(1, SecondsToStep).InRealTime();
        }
        LookAgainSoon();
    }

    private (float Aside, float Top) Best(List<Thing> things)
    {
        var units = Game.Service<Canvases>().Units;
        var side = MathF.Max(0, (units.X - size.X) / 2 - Theme.Current.Canvas.Side);
        var (best, least) = ((0f, Highest), float.MaxValue);
        foreach (var way in Ways)
            for (var top = Highest; top <= units.Y - size.Y - Lowest; top += Step)
                if (CostAt(things, CentreAt(way * side, top)) + (way == 0 ? 0 : Aside + Farther * MathF.Abs(way))
                    + (top - Highest) / Step * Lower is var cost && cost < least)
                    (best, least) = ((way * side, top), cost);
        return best;
    }

    private float CostAt(List<Thing> things, Vector2 middle)
    {
        var cost = 0f;
        foreach (var thing in things)
            if (MathF.Abs(thing.Middle.X - middle.X) < (thing.Size.X + size.X) / 2 + Margin
                && MathF.Abs(thing.Middle.Y - middle.Y) < (thing.Size.Y + size.Y) / 2 + Margin)
                cost += thing.Cost;
        return cost;
    }

    private List<Thing> ThingsBelow()
    {
        var canvases = Game.Service<Canvases>();
        var things = new List<Thing>();
        foreach (var widget in Game.All<Widget>())
            switch (widget)
            {
                case MessageSpot other:
                    if (other != this && other.size.Y > 0) things.Add(new(other.Centre, other.size, Message));
                    break;
                case VanishingPopupItem hint:
                    things.Add(new(hint.Centre, new(hint.Width, hint.Height), Message));
                    break;
                case TabStrip tabs:
                    things.Add(new(tabs.Row.Middle, new(tabs.Row.Width, tabs.Row.Height), Tab));
                    break;
                case PopupFrame or TitlePlate or Cheer:
                    things.Add(new(widget.Middle, new(widget.Width, widget.Height), Word));
                    break;
                case Label { Text.Length: > 0 } label when IsRead(label, canvases.WidgetAt(label.Middle)):
                    things.Add(new(label.Middle, new(label.Width, label.Height),
                        label.Style is Style.Title or Style.Hero or Style.Cheer || label.Outline > 0 ? Word : Line));
                    break;
                case SettingItems line when IsRead(line, canvases.WidgetAt(line.Middle)):
                    things.Add(new(line.Middle - new Vector2((line.Width - line.WordsTo) / 2, 0), new(line.WordsTo, line.Height - 2 * Margin), Line));
                    break;
                case { IsClickable: true } and not Veil when ReferenceEquals(canvases.WidgetAt(widget.Middle), widget):
                    var (middle, whole) = (widget.Middle, new Vector2(widget.Width, widget.Height));
                    if (whole.Y <= TallestButton) things.Add(new(middle, whole, Word));
                    else
                    {
                        things.Add(new(middle, whole, Picture));
                        things.Add(new(middle + new Vector2(0, (whole.Y - HeadOfCard) / 2), whole with { Y = HeadOfCard }, Word));
                    }
                    break;
            }
        return things;
    }

    /// <summary>Not what lies in the dark, or behind another page; and a message does not make way for its own words.</summary>
    private static bool IsRead(Widget words, Widget? there) =>
        there is not Veil && (there == null || ReferenceEquals(there.GetAbove<IUIScreenController>(), words.GetAbove<IUIScreenController>()))
        && words.GetAbove<MessageSpot>() == null;
}
