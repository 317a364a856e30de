using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// How a match begins: the ground, and both sides. PLACE=Indoor_Kolkata shows another ground, KNOWN=yes how soon it is over from the second
/// time on; with SAVE=FILE.png it is kept as a strip of pictures.
/// </summary>
public sealed class Opening : TestScene
{
    public override void Build()
    {
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Mumbai));
        BackendTables.Tell();
        BackendTables.TellOfGear();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        Ground(ground);
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        var opening = MatchOpening.Begin(StadiumIntroCutscene.Over(ground).Get<StadiumIntroCutscene>()!, ground, PlayedMatch.Squad(0),
            PlayedMatch.Squad(1), isShared: false, isKnown: Environment.GetEnvironmentVariable("KNOWN") == "yes");
        var panel = new StadiumIntroPanel(new Canvas("Names"));
        var report = new GroundReport(panel, PitchType.Spin, 1, 1, Fixture.RadiusOf(ground)) { Place = Place.Bottom(56) };
        report.ComeFrom(0, -300);
        opening.SideShown += _ => report.SetActive(false);
        opening.SideShown += panel.Introduce;
        opening.Finished += () => Game.Service<Film>().End();
    }
}
