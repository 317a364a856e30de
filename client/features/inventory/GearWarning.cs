using static Quorvale.UIController;

namespace Quorvale;

/// <summary>Tells a player before a match that his own bat or ball has run out: he may want another one than everybody's.</summary>
public static class GearWarning
{
    private static string RunOut(bool bat, bool ball) => bat && ball ? "YOUR BAT AND BALL HAVE RUN OUT" : $"YOUR {(bat ? "BAT" : "BALL")} HAS RUN OUT";

    /// <summary>Takes away what has run out, and says so.</summary>
    public static (bool Bat, bool Ball) PutAway()
    {
        var (bat, ball) = UserSession.Instance.Gear.RemoveGearFromInventoryAuto();
        if (bat || ball) GenericToastMsg.Instance.ShowToast(ToastIcon.None, RunOut(bat, ball));
        return (bat, ball);
    }

    /// <param name="isMaster">He asks for the match; else he answers.</param>
    /// <param name="choose">What follows if he would rather not play like this.</param>
    public static void Before(bool isRematch, bool isMaster, Action goOn, Action<ModelMeshType>? choose = null)
    {
        var me = UserSession.Instance;
        var (bat, ball) = (me.Gear.TakeRunOut(ModelMeshType.eBat), me.Gear.TakeRunOut(ModelMeshType.eBall));
        if (bat == null && ball == null)
        {
            goOn();
            return;
        }
        var what = ball == null ? GenericErrorPopupType.BatExpireWarning
            : bat == null ? GenericErrorPopupType.BallExpireWarning
            : GenericErrorPopupType.GearExpireWarning;
        UIFrame.Instance!.ShowPanel(UIPanelName.GenericErrorPanel,
            new GenericErrorProperties(what, [.. new[] { bat, ball }.OfType<string>()], isRematch, isMaster,
            goOn, null, choose == null ? null : ("INVENTORY", () => choose(bat == null ? ModelMeshType.eBall : ModelMeshType.eBat))));
    }
}
