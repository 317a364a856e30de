using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// The living stage of the menus. SHOW says what stands there: a legend's id, new:ID, a taunt's film, gear_bat_... or gear_ball_...; SAVE=FILE.png
/// films it, QUALITY=High says how finely it is drawn.
/// </summary>
public sealed class StageScene : TestScene
{
    public override void Build()
    {
        if (Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        var canvas = new Canvas("stage");
        var room = new Room(canvas) { Light = 0.3f };
        var stage = new BaseCharacterLoader(canvas, room) { Place = Place.Left(-60, 1180, 1080) };
        var show = Environment.GetEnvironmentVariable("SHOW") ?? "Hercules";
        if (show.StartsWith("gear_bat", StringComparison.Ordinal)) stage.LoadGearBat(show);
        else if (show.StartsWith("gear_ball", StringComparison.Ordinal)) stage.LoadGearBall(show);
        else if (show.StartsWith("TM_", StringComparison.Ordinal)) stage.LoadCharacterForTauntRewards(show);
        else stage.LoadCharacterForRewards(Legends.Get(Enum.Parse<CharacterId>(show.Split(':')[^1])), isNew: show.StartsWith("new:", StringComparison.Ordinal));
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
    }
}
