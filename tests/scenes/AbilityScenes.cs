using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// An ability in every ball: ABILITY=eWalls SIDE=bat STADIUM=Indoor_Kolkata. A finger plays on the controls; EYE=good lets somebody play who needs
/// none. With SAVE=film.png a sheet is kept of twelve moments of ball BALL=2, which tell what a player sees of the ability. Of several abilities of one
/// side, ABILITY=eWalls,eNets, each gets a ball and four moments. BOOSTER=eBattingScoreAddingZone goes with them, THEIRS=gear_bat_thunder is the
/// other side's gear, ANSWER=eNets what it answers with in the same ball.
/// </summary>
public class AbilityShow : TestScene
{
    /// <summary>Nobody else does.</summary>
    protected virtual bool PlaysByItself => true;

    /// <summary>A state of the ball, and seconds after it.</summary>
    private static readonly (GamePlayState After, float Seconds)[] Moments =
    [
        (GamePlayState.eTriggerBattingAbility, 1.6f), (GamePlayState.eTriggerBowlingAbility, 1.6f), (GamePlayState.eBowlingControlSelection, 0.9f),
        (GamePlayState.eBowlerRunnerUp, 0.8f), (GamePlayState.eBowlerThrowBall, 0.05f), (GamePlayState.eBowlerThrowBall, 0.3f),
        (GamePlayState.eBallInField, 0.1f), (GamePlayState.eBallInField, 0.6f), (GamePlayState.eBallInField, 1.2f), (GamePlayState.eBallInField, 2.6f),
        (GamePlayState.eFielderFieldBall, 0.5f), (GamePlayState.eRelaxState, 0.6f),
    ];

    private static readonly (GamePlayState After, float Seconds)[] FewMoments =
        [(GamePlayState.eBowlingControlSelection, 0.9f), (GamePlayState.eBowlerThrowBall, 0.3f),
            (GamePlayState.eBallInField, 0.3f), (GamePlayState.eBallInField, 1.2f)];

    public override void Build()
    {
        var stadium = Enum.Parse<StadiumName>(Setting("STADIUM", nameof(StadiumName.Outdoor_Jamaica)));
        var abilities = Setting("ABILITY", nameof(AbilityType.eWalls)).Split(',').Select(Enum.Parse<AbilityType>).ToArray();
        var ability = abilities[0];
        BackendTables.Tell();
        var owners = Known.ToDictionary(static legend => legend, static legend => legend.mAbilityType);
        BackendTables.TellOfLegends(ability);
        EnvironmentManager.Build(stadium.ToString());
        var play = new Trial("shown", ability, Answer: Enum.Parse<AbilityType>(Setting("ANSWER", nameof(AbilityType.eNone))),
            Batting: Enum.Parse<ConsumableType>(Setting("BOOSTER", nameof(ConsumableType.eNone)))).Start(int.Parse(Setting("SEED", "1")), stadium,
            Setting("SIDE", "bat") == "bat" ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
        var match = play.Match;
        (match.Sounds, match.Fixture.GetCurrentMatchCount) = (SoundManager.Instance, 30);
        if (Setting("THEIRS", "") is { Length: > 0 } gear) BackendTables.Equip(match.Fixture.mOpponentTeamData, gear);
        if (abilities.Length > 1) Change(play, abilities, owners);
        if (!PlaysByItself) return;
        if (Setting("EYE", "") is { Length: > 0 } eye)
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of(eye), 1));
        else Game.Service<Finger>().Match = match;
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Keep(play, file, abilities.Length);
    }

    private static void Keep(ShortMatch play, string file, int abilities)
    {
        var (film, ball, seen) = (Game.Service<Film>(), int.Parse(Setting("BALL", "1")), 0);
        film.Hurry();
        play.Match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eWaitingForAbility && ++seen == ball) play.After(1.2f, () => film.Begin(file));
            var isLast = seen == ball + abilities - 1;
            if (seen < ball || seen > ball + abilities - 1) return;
            foreach (var (after, seconds) in abilities == 1 ? Moments : FewMoments)
                if (after == state) play.After(seconds, film.Take);
            if (isLast && state is GamePlayState.eRelaxState or GamePlayState.eDroneUmpireState) play.After(2.5f, film.End);
        };
    }

    /// <summary>With each ball everybody has the next one.</summary>
    private static void Change(ShortMatch play, AbilityType[] abilities, Dictionary<CharacterFixedData, AbilityType> owners)
    {
        var now = -1;
        play.Match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eBallLoopInitiate) return;
            var next = abilities[++now % abilities.Length];
            foreach (var (legend, own) in owners) legend.mAbilityType = own;
            BackendTables.TellOfLegends(next);
            foreach (var legend in owners.Keys) legend.mAbilityType = next;
        };
    }

    private static List<CharacterFixedData> Known => DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;

    private static string Setting(string name, string otherwise) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } set ? set : otherwise;
}

/// <summary>The same for somebody who looks at pictures and says what to do (SCENE=AbilityEvening tests/scenes/evening).</summary>
public sealed class AbilityEvening : AbilityShow
{
    protected override bool PlaysByItself => false;

    public override void Build()
    {
        base.Build();
        Evening.Listen();
    }
}
