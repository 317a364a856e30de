using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>How a match begins: the ground, and both sides. PLACE=Indoor_Kolkata shows another ground; with SAVE=FILE.png it is kept as a strip of pictures.</summary>
public sealed class Opening : TestScene
{
    public override void Build()
    {
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Mumbai));
        PlaceView.Build(ground.ToString());
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        var opening = MatchOpening.Begin(GroundLook.Over(ground).Get<GroundLook>()!, ground, PlayedMatch.Squad(0), PlayedMatch.Squad(1), mayBeSkipped: true);
        var sheet = new Canvas("Names");
        opening.SideShown += side =>
        {
            foreach (var child in sheet.Children.ToArray()) child.Destroy();
            foreach (var legend in side.Legends)
                new Label(sheet, legend.Data.mCharacterName.ToUpperInvariant(), Style.Strong, Colour.White) { Place = Place.BottomLeft(), Pivot = new(0.5f, 1), Outline = 5 }
                    .Add<AtFeet>(name => name.Legend = legend);
        };
        opening.Finished += () => Game.Service<Film>().End();
    }
}
