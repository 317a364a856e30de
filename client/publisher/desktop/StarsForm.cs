/*
 * Opens the store's page where there is one, and otherwise shows a form of its own with five
 * stars. Either way the outcome is sent as OnInAppReviewResult: from Call when the page opens,
 * from Close when the form ends.
 */
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks for one to five stars. They go to the player's own server, which adds them up; where the game is sold, its page opens.</summary>
internal sealed class StarsForm : INativeClass
{
    private const int Most = 5;
    private const float Star = 130;

    public object? Call(string method, object?[] with)
    {
        var store = RemoteConfigService.Instance.RemoteConfigData.StoreUrl;
        // The form also steps in when the browser can't open the page. An opened page counts as
        // success at once, whatever the player does there.
        if (!AppConfig.IsAnybodyAt(store) || !Browser.OpenURL(store)) Ask();
        else ONDEXHandler.Send("OnInAppReviewResult", new BaseResult());
        return null;
    }

    private static void Ask()
    {
        var canvas = new Canvas("Review", Overlays.Form);
        canvas.Persist();
        new Veil(canvas);
        var frame = new PopupFrame(canvas, "HOW DO YOU LIKE IT?", 920, 760, () => Close(ErrorCode.UserCancelled));
        new PopupHead(frame, Role.Sun, 300).ShowMyTeam();
        new Label(frame, "One star: it needs work. Five: you tell your friends.", Style.Body, Colour.Quiet) { Place = Place.Top(336, 800, 40) };
        var chosen = 0;
        // Disabled until Choose has run, so the 0 in chosen is never sent.
        var send = new Button(frame, "SEND", () =>
        {
            AnalyticsDetail.WarningPopupEvent(AnalyticsDetail.Review, chosen.ToString());
            GenericToastMsg.Instance.ShowToast(ToastIcon.None, "THANK YOU");
            Close(ErrorCode.Success);
        }, Role.Gain) { Place = Place.Bottom(48, 340), Name = "send stars", IsEnabled = false };
        var stars = new KeyButton[Most];
        for (var i = 0; i < Most; i++)
        {
            // Each button needs its own copy: the lambdas would share i, which is 5 once the loop
            // is over. With Star at 130 the offsets run -308, -154, 0, 154, 308, which centres the
            // row on the third star.
            var count = i + 1;
            stars[i] = new KeyButton(frame, "star", () => Choose(count))
            {
                Name = $"{count} stars", Place = Place.Top(402, Star, Star, (i - Most / 2) * (Star + 24)),
            };
        }

        void Close(ErrorCode how)
        {
            canvas.Destroy();
            ONDEXHandler.Send("OnInAppReviewResult", new BaseResult { resultCode = how });
        }

        void Choose(int count)
        {
            (chosen, send.IsEnabled) = (count, true);
            // Repaints all five, so going from four stars down to two dims the third and fourth
            // again.
            for (var i = 0; i < Most; i++) stars[i].Role = i < count ? Role.Sun : Role.Plain;
        }
    }
}
