namespace Quorvale.Match;

public enum RunningState { eNone, eStayInStrikerCrease, eStayInNonStrikerCrease, eRunningTowardsStriker, eRunningTowardsNonStriker }

public enum StrikerMoveState { eStayOnPlace, eStartMoving, eStopMoving }
