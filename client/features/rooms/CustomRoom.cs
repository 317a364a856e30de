/*
 * Lets the player open a private room on a chosen ground or enter one by a five-character code.
 * Both ways end in Wait, which hands the room to the match flow and opens the waiting window.
 * CreateRoom and JoinRoom share isBusy, so one request runs at a time and further clicks are
 * dropped. Failures come back through ShowError, and a null reply ends the path there.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where friends meet: one opens a room on a ground of his choice and passes its code on, the other one comes in by the code.</summary>
public sealed partial class CustomRoom : AWindowController
{
    private const int CodeLength = 5, HighestToss = 99, RoomIsFull = 2, Gone = 404, ErrorTime = 5;
    private const string OpensRoom = "ri";

    private int currentIndex;
    private bool isBusy;

    private static ApiService Api => NetworkService.ApiService;
    private static List<TourData> Tours => DataContainer.Instance.toursData.ToursDataList;
    private static MatchFlow Flow => Game.Current.Find<MatchFlow>()!;

    private StadiumType Type => gameType.Chosen == 0 ? StadiumType.eOutdoor : StadiumType.eIndoor;
    /// <summary>
    /// The enum's value is the index into stadia, so the order of the two must agree.
    /// </summary>
    private TourData.Stadium Ground => Tours[currentIndex].stadia[(int)Type];

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowCoin = false, mShowGems = false });
        errorMsg.Text = joinRoomCode.Text = "";
        isBusy = false;
        ShowGround(0);
    }

    private void ShowGround(int step)
    {
        // Adding the count keeps a step back in range: with 4 tours, index 0 and step -1 give (0 -
        // 1 + 4) % 4 = 3. Step 0 only redraws the current ground. The tour list must not be empty,
        // as its count is the divisor.
        currentIndex = (currentIndex + step + Tours.Count) % Tours.Count;
        picture.Picture = "ground_" + Ground.image;
        city.Text = Ground.city.ToUpperInvariant();
    }

    private async Task CreateRoom()
    {
        if (isBusy) return;
        isBusy = true;
        // Held in a local, so the ground sent and the ground waited for stay the same even if the
        // player pages on during the request.
        var ground = Ground.image;
        var toss = Game.Current.Chance.Int(1, HighestToss);
        var reply = await Api.GenerateInviteCodeAsync(OpensRoom, Type == StadiumType.eOutdoor ? "Outdoor" : "Indoor", ground, nameof(MatchDayMode.eDayMode), toss, levelCap: 0,
            _ => ShowError(InternetChecker.connected ? "PLEASE TRY AGAIN." : "CHECK INTERNET CONNECTION"));
        if (reply != null) Wait(reply.Code, ground, isOwn: true);
        isBusy = false;
    }

    private async Task JoinRoom()
    {
        var code = joinRoomCode.Text.ToUpperInvariant();
        // The length is checked before isBusy, so a wrong code is answered even while a request is
        // running.
        if (code.Length != CodeLength) ShowError("ENTER VALID ROOM CODE");
        else if (!isBusy)
        {
            isBusy = true;
            // Whoever only looks takes nobody's place.
            if (await Ask(code, enters: false) is { } room)
            {
                if (room.RoomUserCount >= RoomIsFull) ShowError("ROOM IS FULL");
                else if (await Ask(code, enters: true) is { } entered)
                {
                    // Here 2 is allowed, where the look before refused it: a room seen with 1 user
                    // is full once this player is in. A count of 3 can arise when somebody else
                    // enters between the two calls.
                    if (entered.RoomUserCount > RoomIsFull) ShowError("ROOM IS FULL");
                    else Wait(entered.Code, entered.StadiumName, isOwn: false);
                }
            }
            isBusy = false;
        }
    }

    private Task<AcceptRoomReply?> Ask(string code, bool enters) => Api.AcceptInviteCodeAsync(code, enters, error => ShowError(
        error.StatusCode == Gone ? "THE CUSTOM ROOM HAS EXPIRED" : InternetChecker.connected ? "SOMETHING WENT WRONG. PLEASE TRY AGAIN." : "CHECK INTERNET CONNECTION"));

    private void Wait(string code, string ground, bool isOwn)
    {
        // The reply can come after the player has closed or left the window; then no match is
        // begun.
        if (IsDestroyed || !IsVisible) return;
        Flow.BeginRoomMatch(code, ground, isOwn);
        // The picture's name carries the prefix, while the match flow gets the bare ground name.
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.CustomMatchMaking, new CustomMatchMakingProperty("ground_" + ground, !isOwn));
    }

    private void ShowError(string msg)
    {
        if (IsDestroyed) return;
        // Drops what an earlier message left running on the label, so that its clearing does not
        // wipe the new text too soon.
        errorMsg.CancelTweens();
        errorMsg.Text = msg;
        errorMsg.Punch(1.08f, 0.2f);
        errorMsg.After(ErrorTime, () => errorMsg.Text = "");
    }
}
