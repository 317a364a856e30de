using Quorvale.Engine;

namespace Quorvale;

/// <summary>How many rewards wait; whoever has done all for today, or points at them, sees when the next day begins.</summary>
public sealed class MissionsTile(SceneObject parent) : LobbyTile(parent, "missions", "MISSIONS")
{
    protected override void ShowNews()
    {
        var data = DataContainer.Instance.missionData;
        News = data.GetMissionCount.ToString();
        (Flag, FlagRole) = (data.IsAllClaimed ? ClockText.Short(TimeUtils.GetTimeRemaining(data.missionRoot!.Mission.MissionEndTime))
            : IsPointedAt ? ClockText.Whole(TimeUtils.GetTimeRemaining(UserSession.Instance.LoginTill)) : "", Role.Slate);
    }

    protected override void Open() => Doors.Open(UIController.UIWindowName.MissionWindow);
}
