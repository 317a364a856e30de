using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A small line at the lower edge while this device waits for the other one or for the backend, and says so. What
/// comes in time is waited for without a word.
/// </summary>
public sealed class SyncLoadingController : Panel
{
    public enum ShowWaitingFor
    {
        eNone, eTossDecision, eOpponentSelectingBatsman, eOpponentSelectingBowler, eWaitingForBattingData, eWaitingForOpponentBallloopFinish, eItemPurchasing,
    }

    private const float mRotateSpeed = -100, Unnoticed = 1.2f;

    private readonly Icon LoadingCircleImg;
    private readonly Label mMsgText;
    private ShowWaitingFor mCurrentWaitingFor;
    private float mTotalTimeToSync, mMaxSyncTimeAllow = 40;
    private bool mIsUpdateTimer;
    private Action? mTimeOurCallBack;

    public SyncLoadingController(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Name = "waiting";
        Place = Place.Bottom(28, 460, 76);
        Opacity = 0;
        LoadingCircleImg = new Icon(this, "clock", 50) { Place = Place.Left(48).About(0.5f, 0.5f) };
        mMsgText = new Label(this, "", Style.Label, Colour.White) { Place = Place.Centre(26, 0, 380) };
        Add<Watch>(watch => watch.Look = Look);
        Game.Current.Provide(this);
    }

    /// <summary>None where no match is played.</summary>
    public static SyncLoadingController? Instance => Game.Current.Find<SyncLoadingController>().OrNull();

    /// <param name="aMaxTimeOutTime">Seconds by everybody's clock, also while the match stands still.</param>
    /// <param name="aTimeOutCallBack">Hears that they are over.</param>
    public void EnableSyncLoading(bool aIsEnable, ShowWaitingFor aWaitingFor = ShowWaitingFor.eNone,
        float aMaxTimeOutTime = 40, Action? aTimeOutCallBack = null)
    {
        (mCurrentWaitingFor, mIsUpdateTimer, mTotalTimeToSync) = (aWaitingFor, aIsEnable, 0);
        (mMaxSyncTimeAllow, mTimeOurCallBack) = (aMaxTimeOutTime, aIsEnable ? aTimeOutCallBack : null);
        mMsgText.Text = aWaitingFor switch
        {
            ShowWaitingFor.eWaitingForBattingData or ShowWaitingFor.eWaitingForOpponentBallloopFinish => "WAITING FOR OPPONENT",
            ShowWaitingFor.eItemPurchasing => "SYNCING",
            _ => "",
        };
        Opacity = 0;
    }

    /// <summary>Says whenever the other device owes something.</summary>
    public void Follow(MatchExchange exchange) => Add<Watch>(watch => watch.Look = () =>
    {
        var reason = Time.IsHeld ? ShowWaitingFor.eNone : exchange.WaitsFor;
        if (reason == mCurrentWaitingFor || mCurrentWaitingFor == ShowWaitingFor.eItemPurchasing) return;
        // The backend knows whether there is still somebody to wait for.
        EnableSyncLoading(reason != ShowWaitingFor.eNone, reason, reason == ShowWaitingFor.eWaitingForBattingData ? 15 : 20,
            static () => InterruptHandling.Instance?.AskHowItStands());
    });

    private void Look()
    {
        if (!mIsUpdateTimer) return;
        mTotalTimeToSync += Time.RealDelta;
        LoadingCircleImg.Turn += mRotateSpeed * Time.Delta;
        if (mMsgText.Text != "" && (mTotalTimeToSync > Unnoticed || mCurrentWaitingFor == ShowWaitingFor.eItemPurchasing)) Opacity = 1;
        if (mTotalTimeToSync <= mMaxSyncTimeAllow) return;
        (mIsUpdateTimer, mTotalTimeToSync) = (false, 0);
        mTimeOurCallBack?.Invoke();
    }

    private sealed class Watch : Component
    {
        public Action Look { get; set; } = static () => { };
        protected override void OnUpdate() => Look();
    }
}
