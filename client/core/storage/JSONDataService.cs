using System.Security.Cryptography;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

public interface IDataService
{
    bool SaveData<T>(string relativePath, T data, bool encrypted);
    T? LoadData<T>(string relativePath, bool encrypted);
}

/// <summary>One object per file in the data folder, as JSON, enciphered on wish. Relative paths begin with "/".</summary>
public sealed class JSONDataService : IDataService
{
    private const int KeyBytes = 32, IvBytes = 16;

    private static readonly JsonSerializerOptions Whole = new() { IncludeFields = true };

    public bool SaveData<T>(string relativePath, T data, bool encrypted)
    {
        var path = PathOf(relativePath);
        try
        {
            Log.Info(File.Exists(path) ? "Data exists. Deleting old file and writing a new one!" : "Writing file for the first time!");
            // Letters beyond ASCII are escaped by the JSON writer, so nothing gets lost in the enciphered form either.
            var text = JsonSerializer.SerializeToUtf8Bytes(data, Whole);
            if (encrypted)
            {
                using var aes = Cipher(out var iv);
                text = aes.EncryptCbc(text, iv);
            }
            Files.Write(path, text);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Unable to save data due to: {error.Message} {error.StackTrace}");
            return false;
        }
    }

    /// <exception cref="FileNotFoundException">There is no such file.</exception>
    public T? LoadData<T>(string relativePath, bool encrypted)
    {
        var path = PathOf(relativePath);
        if (!File.Exists(path))
        {
            Log.Error($"Cannot load file at {path}. File does not exist!");
            throw new FileNotFoundException($"{path} does not exist!");
        }
        try
        {
            var text = File.ReadAllBytes(path);
            if (encrypted)
            {
                using var aes = Cipher(out var iv);
                text = aes.DecryptCbc(text, iv);
            }
            return JsonSerializer.Deserialize<T>(text, Whole);
        }
        catch (Exception error)
        {
            Log.Info($"Failed to load data due to: {error.Message} {error.StackTrace}");
            return default;
        }
    }

    private static string PathOf(string relativePath) => Files.InData(relativePath.TrimStart('/'));

    /// <summary>Key and vector are settings of this installation: drawn at first use, and kept where only its player can read them.</summary>
    internal static Aes Cipher(out byte[] iv)
    {
        var path = Files.BesideData("store.key");
        if (Files.ReadBytes(path) is not { Length: KeyBytes + IvBytes } secret)
        {
            Files.Write(path, secret = RandomNumberGenerator.GetBytes(KeyBytes + IvBytes));
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        iv = secret[KeyBytes..];
        var aes = Aes.Create();
        aes.Key = secret[..KeyBytes];
        return aes;
    }
}
