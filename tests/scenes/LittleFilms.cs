using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// The films of the coach: before the first match, and READY! leads to how a stroke is played. FROM=rules shows
/// what cricket is, SAVE=FILE.png keeps it.
/// </summary>
public sealed class LittleFilms : TestScene
{
    public override void Build()
    {
        var canvas = new Canvas("Films");
        _ = new Room(canvas);
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        if (Environment.GetEnvironmentVariable("FROM") == "rules")
        {
            _ = new GameInShort(canvas, static () => { });
            return;
        }
        _ = new FirstMatchPopup(canvas, earnsKit: true,
            () => _ = new InGameMiniVideo(canvas, static stage => new StrokeFilm(stage, isSwipe: false), static () => { }, static () => { }));
        if (Environment.GetEnvironmentVariable("FROM") == "stroke") canvas.After(0.5f, () => ((Pressable)Game.Current.See("READY!")).Click());
    }
}
