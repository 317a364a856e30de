using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// An ability in every ball: ABILITY=eWalls SIDE=bat STADIUM=Indoor_Kolkata. A finger plays on the controls; EYE=good lets somebody play who needs
/// none. With SAVE=film.png a sheet is kept of twelve moments of ball BALL=2, which tell what a player sees of the ability. Of several abilities of one
/// side, ABILITY=eWalls,eNets, each gets a ball and four moments.
/// </summary>
public sealed class AbilityShow : TestScene
{
    /// <summary>A state of the ball, and seconds after it.</summary>
    private static readonly (GamePlayState After, float Seconds)[] Moments =
    [
        (GamePlayState.eTriggerBattingAbility, 1.6f), (GamePlayState.eTriggerBowlingAbility, 1.6f), (GamePlayState.eBowlingControlSelection, 0.9f), (GamePlayState.eBowlerRunnerUp, 0.8f), (GamePlayState.eBowlerThrowBall, 0.05f), (GamePlayState.eBowlerThrowBall, 0.3f),
        (GamePlayState.eBallInField, 0.1f), (GamePlayState.eBallInField, 0.6f), (GamePlayState.eBallInField, 1.2f), (GamePlayState.eBallInField, 2.6f),
        (GamePlayState.eFielderFieldBall, 0.5f), (GamePlayState.eRelaxState, 0.6f),
    ];

    private static readonly (GamePlayState After, float Seconds)[] FewMoments =
        [(GamePlayState.eBowlingControlSelection, 0.9f), (GamePlayState.eBowlerThrowBall, 0.3f), (GamePlayState.eBallInField, 0.3f), (GamePlayState.eBallInField, 1.2f)];

    public override void Build()
    {
        var stadium = Enum.Parse<StadiumName>(Setting("STADIUM", nameof(StadiumName.Outdoor_Jamaica)));
        var abilities = Setting("ABILITY", nameof(AbilityType.eWalls)).Split(',').Select(Enum.Parse<AbilityType>).ToArray();
        var ability = abilities[0];
        BackendTables.Tell();
        var owners = Known.ToDictionary(static legend => legend, static legend => legend.mAbilityType);
        BackendTables.TellOfLegends(ability);
        PlaceView.Build(stadium.ToString());
        var play = new Trial("shown", ability).Start(int.Parse(Setting("SEED", "1")), stadium, Setting("SIDE", "bat") == "bat" ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
        var match = play.Match;
        (match.Sounds, match.Fixture.MatchPlayed) = (SoundManager.Instance, 30);
        if (Setting("EYE", "") is { Length: > 0 } eye) play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of(eye), 1));
        else Game.Service<Finger>().Match = match;
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        var (film, ball, seen) = (Game.Service<Film>(), int.Parse(Setting("BALL", "1")), 0);
        film.Hurry();
        if (abilities.Length > 1)
        {
            Parade(play, abilities, owners, film, file);
            return;
        }
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eWaitingForAbility && ++seen == ball) play.After(1.2f, () => film.Begin(file));
            if (seen != ball) return;
            foreach (var (after, seconds) in Moments)
                if (after == state) play.After(seconds, film.Take);
            if (state is GamePlayState.eRelaxState or GamePlayState.eDroneUmpireState) play.After(2.5f, film.End);
        };
    }

    /// <summary>With each ball everybody has the next one.</summary>
    private static void Parade(ShortMatch play, AbilityType[] abilities, Dictionary<CharacterFixedData, AbilityType> owners, Film film, string file)
    {
        var (match, now) = (play.Match, -1);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBallLoopInitiate && ++now < abilities.Length)
            {
                foreach (var (legend, own) in owners) legend.mAbilityType = own;
                BackendTables.TellOfLegends(abilities[now]);
                foreach (var legend in owners.Keys) legend.mAbilityType = abilities[now];
            }
            if (state == GamePlayState.eBowlingControlSelection && now == 0) film.Begin(file);
            if (now >= abilities.Length) film.End();
            foreach (var (after, seconds) in FewMoments)
                if (after == state) play.After(seconds, film.Take);
        };
    }

    private static List<CharacterFixedData> Known => DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;

    private static string Setting(string name, string otherwise) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } set ? set : otherwise;
}
