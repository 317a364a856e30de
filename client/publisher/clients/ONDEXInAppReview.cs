namespace Quorvale;

/// <summary>Asks what the player thinks of the game.</summary>
public sealed class ONDEXInAppReview
{
    public void RequestInAppReview() => NativeSide.Current.Call("features.InAppReviewFeature", "requestInAppReview");
}
