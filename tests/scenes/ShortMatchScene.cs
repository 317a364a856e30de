using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A whole short match that plays itself, as a spectator sees it.</summary>
public class ShortMatchScene : TestScene
{
    protected virtual PlayerState Side => PlayerState.eBattingTeam;
    protected virtual StadiumName Stadium => StadiumName.Outdoor_Jamaica;

    protected virtual CharacterId[]? Mine => null;
    protected virtual CharacterId[]? Theirs => null;

    /// <summary>Four batters, and the bowlers who have these abilities.</summary>
    protected static CharacterId[] Squad(params AbilityType[] bowlers) =>
    [
        CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo,
        .. bowlers.Select(static ability => Tables.Get<LegendEntry[]>("legends").First(legend => legend.Ability == ability).Id),
    ];

    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        EnvironmentManager.Build(Stadium.ToString());
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, Mine), PlayedMatch.Squad(1, Theirs), Side, Stadium: Stadium));
        play.Match.Sounds = SoundManager.Instance;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        new SceneObject("speed").Add<Speedometer>();
    }
}

/// <summary>The same, and the player bowls first.</summary>
public class ShortMatchBowling : ShortMatchScene
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}

/// <summary>The same between walls.</summary>
public class ShortMatchIndoor : ShortMatchScene
{
    protected override StadiumName Stadium => StadiumName.Indoor_Kolkata;
}
