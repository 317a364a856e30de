using Quorvale.Engine;

namespace Quorvale;

/// <summary>By landmark and colour one knows a tour again wherever it is named.</summary>
public static class TourSign
{
    /// <param name="tour">Counted from 0; less is the training.</param>
    public static string Of(int tour) => tour switch { < 0 => "missions", < 6 => $"tour{tour + 1}", _ => "world" };
    public static Role ToneOf(int tour) => LoadingScreenData.Current.Levels.LastOrDefault(each => each.Tour == tour)?.Tone ?? Role.Slate;
}
