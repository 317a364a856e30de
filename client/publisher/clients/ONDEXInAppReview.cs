/*
 * Sends a request for a review to the native side and passes its answer to the completion of the
 * latest request.
 */
using ONDEX.Internal;

namespace ONDEX;

public enum InAppReviewMode { Default, PopupOnly, DeepLinkOnly }

public interface IONDEXInAppReview
{
    void RequestInAppReview(InAppReviewMode mode, string packageName, Action<BaseResult>? completion);
}

/// <summary>Asks what the player thinks of the game.</summary>
public sealed class ONDEXInAppReview : IONDEXInAppReview
{
    private Action<BaseResult>? _reviewed;

    public void RequestInAppReview(InAppReviewMode mode, string packageName, Action<BaseResult>? completion)
    {
        _reviewed = completion;
        // The mode goes second here, and as a number: PopupOnly is 1, so reordering the enum
        // changes what is sent.
        NativeSide.Current.Call("features.InAppReviewFeature", "requestInAppReview", packageName, (int)mode);
    }

    public void OnInAppReviewResult(string msg) => _reviewed.Hear(msg);
}
