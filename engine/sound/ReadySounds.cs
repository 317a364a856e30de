namespace Quorvale.Engine;

/// <summary>Recordings that are decoded before anybody asks for them: what one sees and hears in the same moment must not come late the first time.</summary>
public sealed class ReadySounds : IDisposable
{
    private readonly List<AssetHandle<SoundClip>> kept = [];

    public ReadySounds(IEnumerable<string> files)
    {
        if (!Game.Current.Host.IsLive) return;
        foreach (var file in files.Distinct()) kept.Add(Assets.Load<SoundClip>(file).Then(static clip => clip?.Prepare()));
    }

    public void Dispose()
    {
        foreach (var each in kept) each.Release();
        kept.Clear();
    }
}
