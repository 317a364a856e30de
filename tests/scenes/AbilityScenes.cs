using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>Bowlers with abilities that one can see: walls and nets in the field, more fielders than there are, two bowlers at once.</summary>
public sealed class BowlersShow : ShortMatchScene
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
    protected override CharacterId[]? Mine { get; } = Squad(AbilityType.eWalls, AbilityType.eTriplicate, AbilityType.eGumraah);
}

/// <summary>The same as the batter sees it.</summary>
public sealed class BowlersShowToBatter : ShortMatchScene
{
    protected override CharacterId[]? Theirs { get; } = Squad(AbilityType.eDelusion, AbilityType.eNets, AbilityType.eSplit);
}
