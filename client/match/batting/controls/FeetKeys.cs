using Quorvale.Engine;

namespace Quorvale;

/// <summary>The keys of the striker's feet: along his crease, down the pitch to meet the ball earlier, and back. A bowler's ball can keep him where he is.</summary>
public sealed class FeetKeys
{
    private const float CreaseEdge = 0.5f;

    private readonly PhysicsSceneManager match;
    private readonly Row row;
    private readonly (PlayKey Key, string Sign)[] all;
    private int step, steppedByKey;

    /// <summary>He goes down the pitch or comes back: until he stands again, no other step is possible.</summary>
    private bool isOnHisWay;

    public FeetKeys(Row row, PhysicsSceneManager match)
    {
        (this.row, this.match) = (row, match);
        Left = new PlayKey(row, "left", "STEP", new("Q", "LB")) { IsWordless = true };
        Right = new PlayKey(row, "right", "STEP", new("E", "RB")) { IsWordless = true };
        DownPitch = new Row(row, "keys down the pitch");
        Forward = new PlayKey(DownPitch, "forward", "FORWARD", new("W", "UP"), () => GoDownPitch(2));
        Back = new PlayKey(DownPitch, "down", "BACK", new("S", "DOWN"), () => GoDownPitch(-2));
        all = [(Left, "left"), (Right, "right"), (Forward, "forward"), (Back, "down")];
        Left.Pressed += _ => Step(-1);
        Left.Released += _ => Stop();
        Right.Pressed += _ => Step(1);
        Right.Released += _ => Stop();
    }

    public PlayKey Left { get; }
    public PlayKey Right { get; }
    public PlayKey Forward { get; }
    public PlayKey Back { get; }

    /// <summary>Forward and back. Beside a stick they have a place of their own.</summary>
    public Row DownPitch { get; }

    private bool CanStep => match.AtWork.Striker.CanStep;

    public void BeginBall()
    {
        SetActiveStrikerMoveBtn(1, CanStep && !match.IsTutorial);
        SetActiveStrikerMoveBtn(-1, CanStep && !match.IsTutorial);
        Stand(isOut: false);
    }

    /// <param name="direction">1 to the right, -1 to the left.</param>
    public void SetActiveStrikerMoveBtn(int direction, bool on)
    {
        if (!on && step == direction) Stop();
        (direction > 0 ? Right : Left).IsEnabled = on;
    }

    /// <summary>What keeps him where he is lies on the keys as a lock.</summary>
    public void Bind()
    {
        foreach (var (key, sign) in all)
        {
            key.Sign = CanStep ? sign : "lock";
            if (!CanStep) key.IsEnabled = false;
        }
        if (!CanStep) Stop();
    }

    public void Hide()
    {
        foreach (var (key, _) in all) key.SetActive(false);
    }

    /// <summary>Once a frame: at the end of his crease there is no farther step.</summary>
    public void KeepInCrease()
    {
        if (isOnHisWay || !CanStep) return;
        var x = match.mBatsmanManager.GetStrikerBatsmanPos.X;
        if (Right.IsEnabled != x < CreaseEdge - 0.01f) SetActiveStrikerMoveBtn(1, x < CreaseEdge - 0.01f);
        if (Left.IsEnabled != x > 0.01f - CreaseEdge) SetActiveStrikerMoveBtn(-1, x > 0.01f - CreaseEdge);
    }

    /// <summary>He stands again. One key at a time: down the pitch, or back.</summary>
    public void Stand(bool isOut)
    {
        isOnHisWay = false;
        Forward.SetActive(!isOut);
        Back.SetActive(isOut);
        Forward.IsEnabled = Back.IsEnabled = CanStep && !match.IsTutorial;
    }

    public void Listen(IReadOnlySet<Key> held, IReadOnlySet<Key> pressed)
    {
        var way = !row.IsActive ? 0 : (held.Contains(Key.E) ? 1 : 0) - (held.Contains(Key.Q) ? 1 : 0);
        if (way != steppedByKey)
        {
            steppedByKey = way;
            if (way == 0) Stop();
            else if ((way > 0 ? Right : Left).IsActive) Step(way);
        }
        if (Forward.IsActive && (pressed.Contains(Key.W) || pressed.Contains(Key.Up))) Forward.Click();
        else if (Back.IsActive && (pressed.Contains(Key.S) || pressed.Contains(Key.Down))) Back.Click();
    }

    private void Step(int direction)
    {
        if (!(direction > 0 ? Right : Left).IsEnabled) return;
        step = direction;
        match.mGamePlayUIController.NewKeys.Use("step");
        match.Footwork.OnStrikerMoveState(direction);
    }

    private void Stop()
    {
        if (step == 0) return;
        step = 0;
        match.Footwork.OnStrikerMoveState(0);
    }

    private void GoDownPitch(int direction)
    {
        if (!(direction > 0 ? Forward : Back).IsEnabled || isOnHisWay || !match.mBatsmanManager.IsStrikerMoveValid()) return;
        Stop();
        isOnHisWay = true;
        match.mGamePlayUIController.NewKeys.Use("down the pitch");
        foreach (var (key, _) in all) key.IsEnabled = false;
        match.Footwork.OnStrikerMoveState(direction);
    }
}
