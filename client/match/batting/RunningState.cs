/*
 * Tells which crease a runner stays in or runs towards.
 */
namespace Quorvale;

/// <summary>
/// An unset field reads eNone, the zero value.
/// </summary>
public enum RunningState { eNone, eStayInStrikerCrease, eStayInNonStrikerCrease, eRunningTowardsStriker, eRunningTowardsNonStriker }
