using Quorvale.Engine;

namespace Quorvale;

/// <summary>One thing in a file of its own, by a name. What is no such thing, or can't be read, is not there.</summary>
public static class SaveSystem
{
    public static string GetSavePath(string name) => FileReader.GetPersistentPath(name + ".sav");
    public static bool DoesSaveExist(string name) => File.Exists(GetSavePath(name));

    public static bool Save<T>(T thing, string name)
    {
        try { FileWriter.WriteObject(GetSavePath(name), thing); }
        catch (Exception error) when (error is NotSupportedException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be saved: {error.Message}");
            return false;
        }
        return true;
    }

    public static T? Load<T>(string name) => FileReader.GetObject<T>(GetSavePath(name));

    public static void Delete(string name)
    {
        try { File.Delete(GetSavePath(name)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Info($"{name} stays: {error.Message}"); }
    }
}
