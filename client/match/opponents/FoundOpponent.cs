namespace Quorvale;

/// <summary>Whom one meets, and where. Who he is, <see cref="UserSession.OpponentUser"/> tells.</summary>
/// <param name="Difficulty">How good the computer is, from 1 to 5. One without a number is no rival: he never wins the toss, nor more than he earns.</param>
/// <param name="Target">Runs that the computer goes for when it bats first.</param>
/// <param name="mWinPercentageChance">The computer's, in percent.</param>
/// <param name="IsPlayer">Somebody sits at another device.</param>
/// <param name="WeWonToss">Between two players the backend has tossed.</param>
/// <param name="HasOwnTeam">The backend has sent its legends, too.</param>
public sealed record FoundOpponent(StadiumName Stadium, string PitchType, TeamDataHolder Team, int Difficulty = 1, int Target = 0, int mWinPercentageChance = 0,
    bool IsPlayer = false, bool WeWonToss = false, bool HasOwnTeam = false);
