using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lies over balls that are played again, and takes them away with it.</summary>
public abstract class ReplayWindow<TProps> : AWindowController<TProps> where TProps : WindowProperties
{
    private Widget cover = null!;

    protected HighlightReplay? Replay { get; private set; }

    /// <summary>Waits for what this machine still has to get.</summary>
    protected virtual Task Fetch() => Task.CompletedTask;

    /// <summary>Brings ground and players.</summary>
    protected abstract HighlightReplay Load();

    /// <summary>Call it last: it hides all until there is something to see.</summary>
    protected void BuildCover(string words)
    {
        cover = new Room(Root);
        new Cheer(cover, words, 130) { Place = Place.Centre() };
    }

    protected void Prepare()
    {
        EndReplay();
        cover.SetActive(true);
        // First the cover, then the work.
        Root.After(0.1f, () => _ = Begin()).InRealTime();
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        Prepare();
    }

    protected override void WhileHiding()
    {
        EndReplay();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
    }

    /// <summary>Also when the whole frame makes room for another one.</summary>
    protected override void OnDestroyed()
    {
        EndReplay();
        base.OnDestroyed();
    }

    private async Task Begin()
    {
        await Fetch();
        // Somebody may have gone meanwhile, or come back.
        if (IsDestroyed || !Root.IsActive || Replay != null) return;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        Replay = Load();
        Replay.BallBegan += () => cover.SetActive(false);
    }

    private void EndReplay()
    {
        Replay.OrNull()?.Object.Destroy();
        Replay = null;
    }
}
