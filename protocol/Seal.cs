using System.Buffers.Text;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Api;

/// <summary>
/// How lines between machines keep their secrets. A server that others can reach makes a certificate of its own; by its short seal a game
/// knows it again. Within one machine nobody listens, and lines are plain.
/// </summary>
public static class Seal
{
    private const string Letters = "abcdefghijkmnpqrstuvwxyz23456789";
    private const int Length = 16;

    /// <summary>Between key and seal, where both are told in one word.</summary>
    private const char Mark = '.';

    public static string Of(X509Certificate certificate) =>
        string.Concat(SHA256.HashData(certificate.GetRawCertData()).Take(Length).Select(static part => Letters[part & 31]));

    public static string Join(string key, string seal) => seal == "" ? key : key + Mark + seal;

    public static (string Key, string Seal) Part(string word) => word.Split(Mark, 2) is [var key, { Length: Length } seal] ? (key, seal) : (word, "");

    /// <summary>The line ends where it begins.</summary>
    public static bool IsHere(IPAddress address) => (address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address) is var plain
        && (plain.Equals(IPAddress.Loopback) || plain.Equals(IPAddress.IPv6Loopback));

    public static bool IsHere(string host) => host is "localhost" || IPAddress.TryParse(host, out var address) && IsHere(address);

    /// <summary>
    /// Datagrams travel open. Instead of his login a player tells a word that only its owner can make, that opens nothing but the line of a
    /// match, and that is taken once.
    /// </summary>
    public static string Proof(string login)
    {
        var end = login.LastIndexOf('.');
        var once = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(12));
        return $"{login[..end]}.{once}.{Mac(login[(end + 1)..], once)}";
    }

    /// <summary>Datagrams tell that a game knows the server's key, not the key itself.</summary>
    public static string KnockWith(string key) => Mac(key, "match");

    public static string Mac(string signature, string once) =>
        Base64Url.EncodeToString(HMACSHA256.HashData(Encoding.ASCII.GetBytes(signature), Encoding.ASCII.GetBytes(once)));
}
