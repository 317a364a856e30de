using Quorvale.Engine;

namespace Quorvale;

/// <summary>Below the tours, before somebody's very first match: how long it is, and who wins.</summary>
public sealed class FriendlyFacts : Panel
{
    public FriendlyFacts(SceneObject? parent) : base(parent)
    {
        var row = new Row(this) { Place = Place.Centre(), Gap = 20 };
        Tell("ball", $"{AppConfig.OverLimit * Judge.BallsOfOver} BALLS\nFOR EACH SIDE");
        Tell("stumps", $"{AppConfig.MaxWickets} WICKETS\nEND IT EARLY");
        Tell("bat", "MOST RUNS\nWINS THE MATCH");

        void Tell(string pin, string words) => _ = new GainTile(row, pin, words) { Size = new(350, 118) };
    }
}
