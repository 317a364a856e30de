namespace Quorvale;

/// <summary>Why a request got no reply. The message is written for players: screens show it as it is.</summary>
/// <param name="statusCode">The HTTP status; 0 where no readable answer came, -1 where nothing was sent.</param>
/// <param name="grpcStatusCode">The backend's own number for the reason; -1 where it gave none.</param>
public sealed class ApiResponseException(long statusCode, string message, int grpcStatusCode, Exception? inner = null) : Exception(message, inner)
{
    public ApiResponseException(string message, Exception? inner = null) : this(-1, message, -1, inner) { }

    public long StatusCode { get; } = statusCode;
    public int GrpcStatusCode { get; } = grpcStatusCode;

    /// <summary>The backend has understood, and says no.</summary>
    public bool IsRefusal => StatusCode is >= 400 and < 500 && Message != "";

    /// <summary>The backend could not do it, and has told what its player can do about it; or it is none that he knows.</summary>
    public string? Advice => (StatusCode == 503 && Message != "")
        || InnerException is HttpRequestException { InnerException: System.Security.Authentication.AuthenticationException } ? Message : null;

    /// <summary>Nothing could be reached at all. The channel for matches may take seconds to notice that.</summary>
    public bool IsCutOff => InnerException is HttpRequestException;

    public override string ToString() => $"ApiResponseException(StatusCode={StatusCode}, Message='{Message}', GrpcStatusCode={GrpcStatusCode})"
        + (InnerException == null ? "" : $": {InnerException.Message}");
}
