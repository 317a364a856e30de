namespace Quorvale.Backend;

/// <summary>The answer no. Players see the text, so it is written for them.</summary>
internal sealed class Refusal(int status, string text, int code = 0) : Exception(text)
{
    public int Status => status;

    /// <summary>Tells refusals of one status apart; the status itself where nothing more is to be said.</summary>
    public int Code => code == 0 ? status : code;

    public static Refusal Unknown(string what) => new(404, $"THERE IS NO SUCH {what.ToUpperInvariant()}");
}
