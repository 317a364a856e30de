/*
 * Finds out what each canvas and each model adds to the cost of a picture. Measure brings the game
 * to a ball or into the lobby, then measures the whole picture for each quality and again with one
 * part hidden at a time. The difference is what that part costs, and the dearest are printed. The
 * game isn't advanced between these measurements by the code here, so they compare the same
 * moment.
 */
using Quorvale.Engine;
using Quorvale.Scenes;
using Quorvale.Tests;
using Raylib_cs;

namespace Quorvale.Bench;

/// <summary>What makes a picture of a match, or of the lobby, dear: the same moment is drawn without each of its parts, one after the other. Processor time counts.</summary>
internal static class PictureParts
{
    public static void Measure(Options options)
    {
        using var host = new WindowHost("parts", options.Get("width", 1280), options.Get("width", 1280) * 9 / 16) { DataFolder = ScratchFolder.New() };
        using var game = new Game(host);
        if (options.Get("lobby", 0) > 0) ComeIntoLobby(game);
        else ComeToBall(game, options);
        foreach (var quality in options.Get("quality", "Low,High").Split(',').Select(Enum.Parse<Quality>))
        {
            Renderer.Instance.Quality = quality;
            // What is painted once, and compiled, is no part of a picture.
            for (var i = 0; i < 40; i++) PictureCost.Draw(game);
            var whole = PictureCost.Measure(game);
            Console.WriteLine(FormattableString.Invariant($"{quality}: {whole:0.0} ms, {Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles"));
            var costs = new List<(string What, double Saved)>();
            // The list is copied first, because hiding a canvas changes the very state that the
            // filter reads.
            foreach (var canvas in Game.All<Canvas>().Where(static each => each.IsActive).ToArray()) Without($"canvas {canvas.Name}", [canvas]);
            // Objects with the same model are hidden together, so their cost appears as one sum.
            foreach (var views in Game.All<ModelView>().Where(static each => each.Object.IsActive && each.IsEnabled)
                .GroupBy(static each => each.Model?.Name ?? "?").ToArray())
                Without($"model {views.Key}", views.Select(static each => each.Object));
            foreach (var (what, saved) in costs.OrderByDescending(static each => each.Saved).Take(options.Get("tell", 14)))
                Console.WriteLine(FormattableString.Invariant($"{saved,7:0.0} ms  {what}"));

            void Without(string what, IEnumerable<SceneObject> which)
            {
                var hidden = which.ToArray();
                foreach (var each in hidden) each.SetActive(false);
                // If the whole takes 12.0 ms and the rest 9.5, the part saved 2.5. Parts that cost
                // next to nothing can come out slightly negative.
                costs.Add((what, whole - PictureCost.Measure(game)));
                // Everything must be visible again before the next part, or its saving would be
                // measured against the wrong whole.
                foreach (var each in hidden) each.SetActive(true);
            }
        }
    }

    private static void ComeToBall(Game game, Options options)
    {
        var ground = options.Get("stadium", nameof(StadiumName.Outdoor_Mumbai));
        EnvironmentManager.Build(ground);
        var play = PlayedMatch.Begin(options.Get("seed", 2), Enum.Parse<StadiumName>(ground));
        // Only this state ends the loop, so it has to be one that the match reaches.
        var until = Enum.Parse<GamePlayState>(options.Get("state", nameof(GamePlayState.eBowlerRunnerUp)));
        while (play.Match.mCurrentGamePlayState != until) game.Advance();
    }

    private static void ComeIntoLobby(Game game)
    {
        const int mostFrames = 12000, greeting = 300;
        new ManyFriends().Build();
        // Waits for more than three friends, but at most 12000 frames. The further 300 let the
        // greeting pass.
        for (var i = 0; i < mostFrames && DataContainer.Instance.friendsData.friends.Count <= 3; i++) game.Frame();
        for (var i = 0; i < greeting; i++) game.Frame();
    }
}
