using System.Security.Cryptography;
using System.Text;

namespace Quorvale.Backend;

/// <summary>Without a key of its own a backend makes one up, and keeps it beside its players: whoever knows it once may come back.</summary>
public static class ServerKey
{
    private const int Length = 12;

    public static string In(string folder)
    {
        var file = Path.Combine(folder, "server.key");
        if (!File.Exists(file))
        {
            Directory.CreateDirectory(folder);
            OwnersFile.Write(file, Encoding.ASCII.GetBytes(RandomNumberGenerator.GetString("abcdefghijklmnopqrstuvwxyz", Length)));
        }
        return File.ReadAllText(file).Trim();
    }
}
