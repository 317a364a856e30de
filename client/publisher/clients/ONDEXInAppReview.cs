namespace Quorvale;

public enum InAppReviewMode { Default, PopupOnly, DeepLinkOnly }

/// <summary>Asks what the player thinks of the game.</summary>
public sealed class ONDEXInAppReview
{
    internal readonly Waiting<BaseResult> Reviewed = new();

    public void RequestInAppReview(InAppReviewMode mode, string packageName, Action<BaseResult> completion)
    {
        Reviewed.For(completion);
        NativeSide.Current.Call("features.InAppReviewFeature", "requestInAppReview", packageName, (int)mode);
    }
}
