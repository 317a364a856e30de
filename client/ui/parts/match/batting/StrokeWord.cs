using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What went wrong with a stroke, in one word where the eye is in that moment.</summary>
public sealed class StrokeWord : Label
{
    public StrokeWord(SceneObject? parent) : base(parent, "", Style.Title, Colour.White)
    {
        (Place, Outline, Drop, Name) = (Place.BottomLeft().About(0.5f, 0.5f), 6, 5, "what kind of hit");
        SetActive(false);
    }

    /// <summary>Only the edge of the bat has met the ball.</summary>
    public void TellEdge(BatsmanOutput output, Vector2 at)
    {
        (Pivot, Tint, At) = (new Vector2(0.5f), SKColors.White, at);
        Flash(output == BatsmanOutput.eOutsideEdge ? "OUTSIDE EDGE" : "INSIDE EDGE");
    }

    /// <summary>The ball is still to pass the bat: the word for it stands beside its way, away from the batter, and at once.</summary>
    public void TellMiss(BatsmanOutput output, Vector2 beside, bool isLefty)
    {
        if (output is not (BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss)) return;
        var isEarly = output == BatsmanOutput.eEarlyMiss;
        (Pivot, Tint, At) = (new Vector2(isLefty ? 1 : 0, 0.5f), Theme.Current[isEarly ? Role.Mango : Role.Cherry].Light, beside);
        Flash(isEarly ? "TOO EARLY" : "TOO LATE");
    }

    private void Flash(string words)
    {
        const float stays = 0.45f;
        this.CancelTweens();
        SetActive(true);
        (Text, Opacity, Scale) = (words, 1, 0.4f);
        this.ScaleTo(1, 0.2f).With(Eases.BackOut).Then(() => FadeTo(0, 0.3f).After(stays).Then(() => SetActive(false)));
    }
}
