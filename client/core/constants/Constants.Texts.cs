/*
 * Keeps English sentences that players read, apart from the code that shows them, so that wording
 * can change in one place.
 */
namespace Quorvale;

public static partial class Constants
{
    /// <summary>Why something has to be tried again.</summary>
    public static class Errors
    {
        /// <summary>
        /// Blames the player's own connection, while the next one blames the server; the caller has
        /// to know which of them failed.
        /// </summary>
        public const string NetworkOfflinePopup = "Network Error. Please check your internet connection and try again.";
        public const string ServerErrorPopup = "Server Not Responding. Please check again after some time.";
    }

    /// <summary>Texts of the notifications that invite the player back.</summary>
    public static class NotificationMessage
    {
        public const string Daily_Login_Bonus = "Your daily login bonus is ready! Grab it now";
        public const string Free_Chest = "Daily free kit is ready! Open it now";
        public const string Day_1_Install = "Your friends are moving up the leaderboard. Challenge them now!";
        public const string Day_3_Install = "Get your daily dose of Cricket action. Play now";
        /// <summary>
        /// The same words as for day 3, but a constant of its own, so either can be reworded
        /// without changing the other.
        /// </summary>
        public const string Day_5_Install = "Get your daily dose of Cricket action. Play now";
        public const string Chest_Open = "Your kit has finished unlocking. Get rewards now";
    }
}
