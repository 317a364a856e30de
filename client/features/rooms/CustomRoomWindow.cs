using Quorvale.Engine;

namespace Quorvale;

/// <param name="roomCode">The room to which a link leads.</param>
public sealed class CustomRoomWindowPropeties(string roomCode) : WindowProperties
{
    public string roomCode { get; } = roomCode;
}

/// <summary>Where friends meet: one opens a room on a ground of his choice and passes its code on, the other one comes in by the code.</summary>
[OpensAs(nameof(UIController.UIWindowName.CustomRoom))]
public sealed partial class CustomRoomWindow : AWindowController<CustomRoomWindowPropeties>
{
    private const int ErrorTime = 5;

    private bool isBusy;

    private StadiumType Type => gameType.Chosen == 0 ? StadiumType.eOutdoor : StadiumType.eIndoor;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowCoin = false });
        if (Game.First<UIController>() is { } ui) ui.BackButtonClicked = UI_Close;
        errorMsg.Text = joinRoomCode.Text = "";
        isBusy = false;
        OfferRoom();
        if (!ComesBack) gameType.Chosen = 0;
        grounds.Show(Type, ComesBack ? grounds.Selected : 0);
        if (Properties?.roomCode is not { } code) return;
        // Whoever comes back from there is not led in again.
        Properties = null;
        AutoJoinRoom(code);
    }

    public override void UI_Close()
    {
        AnalyticsDetail.RoomsClosed();
        base.UI_Close();
    }

    protected override void WhileHiding()
    {
        if (Game.First<UIController>() is { } ui && ui.BackButtonClicked == UI_Close) ui.BackButtonClicked = null;
    }

    private void OfferRoom() => create.Text = $"CREATE ROOM {{gem}} {RoomDoor.Price}";

    /// <summary>Goes into the room of a friend's link.</summary>
    public void AutoJoinRoom(string code)
    {
        joinRoomCode.Text = code;
        _ = JoinRoom();
    }

    /// <summary>Friends send the code alone, or a link.</summary>
    private void OnClickPaste()
    {
        var text = Game.Current.Host.Clipboard;
        var code = (ProcessDeepLinkService.CodeIn(text, ProcessDeepLinkService.RoomInvite) ?? text).Trim();
        if (code.Length > RoomDoor.CodeLength) ShowError("ENTER VALID ROOM CODE");
        else joinRoomCode.Text = code;
    }

    private async Task CreateRoom()
    {
        if (isBusy) return;
        isBusy = true;
        var ground = grounds.Ground;
        if (await GetGround(ground.image))
        {
            create.Text = "CREATING ROOM...";
            if (await RoomDoor.Open(ground, Type, levelCap: 0, Trouble.Tell) != null) Wait(ground.image);
            if (!IsDestroyed) OfferRoom();
        }
        isBusy = false;
    }

    private async Task JoinRoom()
    {
        var code = joinRoomCode.Text;
        if (code.Length != RoomDoor.CodeLength) ShowError("ENTER VALID ROOM CODE");
        else if (!isBusy)
        {
            isBusy = true;
            if (await RoomDoor.Enter(code, ShowError, getGround: GetGround) is { } ground) Wait(ground);
            isBusy = false;
        }
    }

    private async Task<bool> GetGround(string name)
    {
        if (!await RoomDoor.GetGround(name, download)) return false;
        grounds.Show(Type, grounds.Selected);
        return true;
    }

    /// <summary>Whoever has gone elsewhere meanwhile is not led back.</summary>
    private void Wait(string ground)
    {
        if (!HasTurnedAway) RoomDoor.Wait(ground);
        else Game.Current.Find<MatchFlow>()!.Start.LeaveRoom();
    }

    private void ShowError(string msg)
    {
        if (IsDestroyed) return;
        errorMsg.CancelTweens();
        errorMsg.Text = msg;
        errorMsg.Punch(1.08f, 0.2f);
        errorMsg.After(ErrorTime, () => errorMsg.Text = "");
        // The right code takes the place of the wrong one.
        if (joinRoomCode.Text.Length > 0) joinRoomCode.Choose();
    }
}
