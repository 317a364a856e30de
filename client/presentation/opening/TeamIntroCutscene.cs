using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A side as it stands on the grass before the match: seven legends, each in his own way, the captain in the middle.</summary>
public sealed class TeamIntroCutscene : Component
{
    private const float Apart = 1.5f, Deeper = 0.55f;

    /// <summary>Metres a second.</summary>
    private const float Pace = 1.45f;

    private static readonly string[] BattersStand = ["BatShoulder", "BatHand", "BatSpin", "Proud", "AllGood"],
        BowlersStand = ["FoldArms", "OneHip", "ShowBall", "BehindBack", "Chin", "IdleBall", "Snap"];

    private readonly List<Character> legends = [];
    private readonly Dictionary<Character, string> stances = [];

    public TeamDataHolder Team { get; set; } = null!;

    /// <summary>Who stands where, from left to right as one looks at them.</summary>
    public IReadOnlyList<Character> Legends => legends;

    protected override void OnCreated()
    {
        var squad = Team.characterSharedDataList;
        for (var i = 0; i < squad.Count; i++)
        {
            // The first one is the captain; the others stand to his left and right by turns.
            var place = (i + 1) / 2 * (i % 2 == 0 ? 1 : -1);
            var spot = new SceneObject(squad[i].mCharacterId.ToString(), Object)
            {
                LocalPosition = new Vector3(place * Apart, 0, -Math.Abs(place) * Deeper), LocalEuler = new Vector3(0, -place * 7, 0),
            };
            var shared = squad[i];
            legends.Add(spot.Add<Character>(legend =>
                legend.InitCharacter(Quorvale.Legends.Get(shared.mCharacterId), CharacterRole.Himself, Team.mIsForOpponent, shared.currentCostumes)));
            legends[^1].UpdateMeshForBat(BatBallInfo.BatOf(Team));
            legends[^1].AttachBallOnBallJOint(BatBallInfo.BallOf(Team));
            stances[legends[^1]] = GetAnimClipV2(legends[^1]);
            spot.Get<Animator>()!.Play(stances[legends[^1]], 0.13f * i);
        }
        legends.Sort(static (a, b) => b.Object.LocalPosition.X.CompareTo(a.Object.LocalPosition.X));
    }

    /// <summary>As he always stands; where somebody stands so already, in another way.</summary>
    private string GetAnimClipV2(Character legend) => Tables.Get<Dictionary<string, string[]>>("habits")[legend.GetMyCharacterId.ToString()].Take(1)
        .Concat(legend.GetCharacterData.isbatsman ? BattersStand : BowlersStand).FirstOrDefault(stance => !stances.ContainsValue(stance)) ?? "Proud";

    /// <summary>They come over the grass to their places, the captain first.</summary>
    public void WalkIn(float seconds)
    {
        foreach (var legend in legends)
        {
            var (spot, place) = (legend.Object, legend.Object.LocalPosition);
            var late = seconds + MathF.Abs(place.X) * 0.1f;
            legend.WalkAt(Pace);
            spot.Get<Animator>()!.Seek(place.X * 0.37f + 2);
            Follow(0);
            legend.Tween(late, Follow).Then(() =>
            {
                var figure = spot.Get<Animator>()!;
                figure.Play(stances[legend], fade: 0.4f);
                figure.Speed = 1;
            });

            void Follow(float share) => spot.LocalPosition = place - Vector3.UnitZ * (Pace * late * (1 - share));
        }
    }
}
