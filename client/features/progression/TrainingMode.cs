using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Beside the tours: the first match is worth gems. Whoever has played it takes them here, once.</summary>
public sealed class TrainingMode : Panel
{
    private const string Shown = "TrainingCardCount";
    private const float SecondsToCount = 0.8f;

    /// <summary>Beside the button, where the hand leaves the words of its neighbour to be read.</summary>
    private static readonly System.Numerics.Vector2 BelowBoosters = new(174, -18);

    private readonly Label matchCompleteText, matchCountText;
    private readonly Bar matchPlayedProgress;
    private readonly Button playbutton;
    private readonly HandAnimTutorial tutorialHandAnim;
    private readonly Action play;

    private static UserSession Me => UserSession.Instance;

    /// <summary>The gems wait for him.</summary>
    public static bool ClaimState => Me.MatchPlayed >= AppConfig.MaxMatchCount && Me.Claims.tourRewardClaim != 1;

    /// <param name="window">Over which a hand may point at it.</param>
    /// <param name="play">Begins the match.</param>
    public TrainingMode(SceneObject? parent, SceneObject window, Action play) : base(parent, PanelKind.Float)
    {
        this.play = play;
        Name = "training";
        Radius = Theme.Current.Radius.L;
        matchCompleteText = new Label(this, "", Style.Tag, Colour.White) { Place = Place.TopLeft(24, 4, 300, 56), Wrap = true, Align = Align.Left };
        matchPlayedProgress = new Bar(this) { Place = Place.Top(63, 300, 28), Most = AppConfig.MaxMatchCount };
        matchCountText = new Label(matchPlayedProgress, "", Style.Tag, Colour.White) { Place = Place.Centre(), Outline = 3 };
        playbutton = new Button(this, "", OnClickPlayBtn) { Place = Place.Bottom(8, 308, 64), Style = Style.Tag, Name = "training match" };
        tutorialHandAnim = new HandAnimTutorial(window, 84) { KeepsBeside = true };
    }

    /// <summary>Shows what he has played since the last look.</summary>
    public void SetCardData()
    {
        // A friendly is not counted.
        SetActive(Me.Claims.tourRewardClaim != 1 && !MatchKinds.IsFriendlyDue);
        tutorialHandAnim.StopAnim();
        if (!ActiveSelf) return;
        matchCompleteText.Text = MatchKinds.MatchesUntilPlayers == AppConfig.MaxMatchCount ? "PLAY TRAINING MATCH TO UNLOCK PVP" : "1ST TOUR MATCH";
        (playbutton.Text, playbutton.Role, playbutton.IsEnabled) = ($"PLAY AND GET {{gem}} {AppConfig.TrainingRewardGems}", Engine.Role.Secondary, true);
        var (before, now) = (Math.Min(Preferences.GetInt(Shown), AppConfig.MaxMatchCount), Math.Min(Me.MatchPlayed, AppConfig.MaxMatchCount));
        this.Tween(before, now, SecondsToCount, Show).Then(() =>
        {
            Preferences.Set(Shown, now);
            if (!ClaimState) return;
            (playbutton.Text, playbutton.Role) = ($"CLAIM {AppConfig.TrainingRewardGems} {{gem}}", Engine.Role.Gain);
            tutorialHandAnim.Show(playbutton, HandAnimTutorial.HandAnimType.Hand_Tap, start: BelowBoosters);
        });
        Show(before);
    }

    private void Show(float played)
    {
        matchPlayedProgress.Value = played;
        matchCountText.Text = $"MATCH {(int)MathF.Round(played)}/{AppConfig.MaxMatchCount}";
    }

    private async void OnClickPlayBtn()
    {
        if (!ClaimState)
        {
            play();
            return;
        }
        playbutton.IsEnabled = false;
        tutorialHandAnim.StopAnim();
        var gains = await Me.Claims.ClaimTraining(null);
        if (IsDestroyed) return;
        // Gems are only counted: they need no page of their own.
        if (gains is { Count: > 0 })
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ShopPurchaseSuccessPopup,
                new ShopPurchaseSuccessPopupProperties(gains, "Gems_Pack_2", null, null));
        SetCardData();
    }
}
