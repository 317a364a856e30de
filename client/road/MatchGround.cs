using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ground of a match: loaded with everybody who plays there, looked at before the first ball, and cleared again.</summary>
public sealed class MatchGround
{
    private readonly List<AssetHandle<Model>> figures = [];
    private StadiumName? loaded;
    private SceneObject? look;

    /// <summary>The flight over the ground, while there is one.</summary>
    public StadiumIntroCutscene? Flight => look.OrNull()?.Get<StadiumIntroCutscene>();

    public IEnumerable<Wait> Load(StadiumName ground, params TeamDataHolder[] sides)
    {
        var progress = Signals.Get<LoadingPanelSignalsForProgress>();
        var legends = sides.SelectMany(static side => side.characterSharedDataList).Select(static each => Legends.Get(each.mCharacterId)).ToArray();
        var tour = $"Tour_{Math.Max(0, DataContainer.Instance.toursData.currentTourIndex)}_{DeviceIdentification.Instance.currentConfiguration}";
        yield return Wait.For(OnDemandResourceManager.Instance.Need([tour, .. legends.Select(CharacterLook.ContentOf)]));
        SceneManagement.Instance.LoadScene(ground.ToString());
        loaded = ground;
        progress.Dispatch(0.4f);
        yield return Wait.NextFrame;
        // Near and from afar: whoever comes in later does so without a hitch.
        string[] models = [.. legends.Select(static each => each.Model).SelectMany(static name => new[] { name, name + CharacterLook.FromAfar }),
            "coin", "stumps", "wicket", "bat", "ball", "ball_near"];
        foreach (var model in models)
        {
            var figure = Assets.Load<Model>(model);
            figures.Add(figure);
            while (!figure.IsDone) yield return Wait.NextFrame;
            progress.Dispatch(0.4f + 0.6f * figures.Count / models.Length);
        }
    }

    public void LookAround(StadiumName ground)
    {
        EndLook();
        look = StadiumIntroCutscene.Over(ground);
    }

    /// <summary>The rules first, then one looks around as ever.</summary>
    public void ExplainIndoors(StadiumName hall, TeamDataHolder ours, TeamDataHolder theirs, Action then)
    {
        EndLook();
        var rules = IndoorRules.Of(hall, ours, theirs);
        look = rules.Object;
        rules.Finished += () =>
        {
            LookAround(hall);
            then();
        };
    }

    public void EndLook()
    {
        look.OrNull()?.Destroy();
        look = null;
    }

    /// <summary>Nobody sees the ground behind the result.</summary>
    public void Unload()
    {
        EndLook();
        if (loaded is { } ground) SceneManagement.Instance.UnloadScene(ground.ToString());
        loaded = null;
    }

    public void SendAllHome()
    {
        Unload();
        figures.ForEach(static figure => figure.Release());
        figures.Clear();
    }
}
