using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>Both captains at the toss. PLACE=Indoor_Kolkata shows another ground; with SAVE=FILE.png it is kept as a strip of pictures.</summary>
public sealed class TossMeeting : TestScene
{
    public override void Build()
    {
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Mumbai));
        PlaceView.Build(ground.ToString());
        var look = GroundLook.Over(ground);
        look.Add<TossGathering>(made => (made.Ours, made.Theirs, made.WeWin) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1), true));
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Gap = 0.3;
        Game.Service<Film>().Begin(file);
        look.After(4.4f, static () => Game.Service<Film>().End());
    }
}
