namespace Quorvale;

public enum RunningState { eNone, eStayInStrikerCrease, eStayInNonStrikerCrease, eRunningTowardsStriker, eRunningTowardsNonStriker }

public enum StrikerMoveState { eStayOnPlace, eStartMoving, eStopMoving }
