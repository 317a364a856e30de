using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The balls of a match that plays itself, each as a sheet of pictures from the bowler's hand to the next ball; whatever lies between them is hurried over,
/// so a ball takes seconds. PLACE=Outdoor_Sydney NIGHT=1 says where, SIDE=bowl who bowls first, SEED=7 takes another match, BALLS=2,5 only some of it,
/// QUALITIES=Low,High draws them so in turn. GAP=0.3 are the seconds between two pictures, SAVE=FOLDER/NAME where the sheets go.
/// </summary>
public sealed class BallByBall : TestScene
{
    private readonly int seed = int.Parse(Setting("SEED", "1"));
    private readonly HashSet<int> wanted = [.. Setting("BALLS", "1,2,3,4,5,6").Split(',').Select(int.Parse)];
    private readonly Quality[] qualities = [.. Setting("QUALITIES", nameof(Quality.High)).Split(',').Select(static name => Enum.Parse<Quality>(name))];
    private readonly float gap = float.Parse(Setting("GAP", "0.3"));

    private static string Setting(string name, string usual) => Environment.GetEnvironmentVariable(name) ?? usual;
    private static Film Film => Game.Service<Film>();

    public override void Build()
    {
        var (stadium, side) = (Enum.Parse<StadiumName>(Setting("PLACE", nameof(StadiumName.Outdoor_Jamaica))),
            Setting("SIDE", "bat") == "bowl" ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam);
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        Ground(stadium);
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Seed: seed, Stadium: stadium));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), seed));
        Film.GoesOn = true;
        Film.Hurry();
        var ball = 0;
        play.Match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBallLoopInitiate) Begin(++ball);
        };
        play.Finished += _ => Begin(int.MaxValue);
        play.Run(TakePictures());

        IEnumerable<Wait> TakePictures()
        {
            while (true)
            {
                if (wanted.Contains(ball) && play.Match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) Film.Take();
                yield return Wait.RealSeconds(gap);
            }
        }
    }

    private void Begin(int ball)
    {
        Film.Save();
        if (ball > wanted.Max()) Game.Current.Host.QuitRequested = true;
        if (!wanted.Contains(ball)) return;
        Renderer.Instance.Quality = qualities[ball % qualities.Length];
        Film.Begin($"{Setting("SAVE", "ball")}-{ball:00}-{Renderer.Instance.Quality}.png");
    }
}
