namespace Quorvale.Engine;

/// <summary>
/// Something that the game loads by the name of its file. A type that says where its files lie and how to read them can be
/// loaded with <see cref="Assets.Load{T}"/>; if it is disposable, it is disposed of on the game's thread once nobody uses it.
/// </summary>
public interface IAsset<out T> where T : class, IAsset<T>
{
    /// <summary>The folder below "assets"; subfolders are searched too.</summary>
    static abstract string Folder { get; }

    /// <summary>Endings of the files, for example ".ogg"; where two files share a name, the first ending wins.</summary>
    static abstract IReadOnlyList<string> Endings { get; }

    /// <summary>Reads one file, on any thread. Whatever needs the window or the sound card is made later, on first use.</summary>
    static abstract T Read(string path);

    /// <summary>Roughly how much memory it holds, so that the store knows how many unused ones to keep.</summary>
    long Bytes => 0;
}
