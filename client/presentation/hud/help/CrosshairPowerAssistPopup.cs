using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Shows a newcomer whose hits are weak what makes them hard: the nearer the ball is to the middle of his scope, the better.</summary>
public sealed class CrosshairPowerAssistPopup : AWindowController<CrosshairPowerAssistPopupProperty>
{
    /// <summary>Left alone it goes by itself, and the match goes on.</summary>
    private const float Longest = 12;

    private const float Radius = 150, Farthest = 230, SecondsOfWay = 1.6f;

    private Scope scope = null!;

    protected override void Build()
    {
        BePopup();
        _ = new Veil(Root);
        var popup = new PopupFrame(Root, "HOW HARD?", 1100, 640);
        scope = new Scope(popup, Radius, tellsByBar: true) { Place = Place.Centre(-280, -30), Name = "scope that explains", IsReading = true };
        _ = new Label(popup, "The nearer the red ball is to the middle of your scope, the harder you hit it.", Style.Body)
        {
            Place = Place.Centre(230, 60, 460, 220), Wrap = true,
        };
        _ = new Button(popup, "GOT IT", OnClickGotItBtn, Role.Primary) { Place = Place.Centre(230, -170, 320, 0) };
    }

    protected override void OnPropertiesSet()
    {
        Root.CancelTweens();
        Root.After(Longest, OnClickGotItBtn).InRealTime();
        Lead(1);
    }

    /// <summary>The ball wanders into the middle, rests there, and out again.</summary>
    private void Lead(float from) => Root.Tween(from, 1 - from, SecondsOfWay, Show).InRealTime().With(Eases.SineInOut)
        .Then(() => Root.After(0.7f, () => Lead(1 - from)).InRealTime());

    private void Show(float away)
    {
        scope.Dot.At = new Vector2(0.8f, -0.6f) * away * Farthest;
        var off = away * Farthest / Radius;
        scope.Aim(off <= 1.2f, off > 0.9f ? 1 : 0, off < 0.2f ? 100 : float.Lerp(99, 41, (off - 0.2f) / 0.7f));
    }

    private void OnClickGotItBtn()
    {
        if (UIFrame.Instance.OrNull()?.GetCurrentWindow()?.ScreenId != ScreenId) return;
        var then = Properties?.CloseCallback;
        UI_Close();
        then?.Invoke();
    }
}
