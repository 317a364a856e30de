using System.Numerics;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>
/// Plays the strokes and the fielders' moves one after the other on a figure, and writes down when and where bat or hands have the ball: each stroke
/// three times, for the mean of it. Animators compare what the file says before and after they have changed a clip.
/// </summary>
internal sealed class ShotDatatGenerator
{
    private const int Passes = 3;
    private const float Begin = 0.01f, GetsReady = 1, Plays = 4, BallIsTaken = 0.99f;

    /// <summary>The middle of the blade, from the hand that holds the bat.</summary>
    private static readonly Vector3 Blade = new(0, -0.46f, 0.06f);

    private readonly Game game;
    private readonly SceneObject model = new("recorded");
    private readonly Animator animator;
    private readonly SceneObject[] mReffBall;
    private readonly Vector3 mModelPos;

    private ShotDatatGenerator(Game game)
    {
        this.game = game;
        animator = model.Add<Animator>(static made => made.Model = Assets.Get<Model>("arjun"));
        model.LocalScale = new Vector3(Character.Size);
        mModelPos = model.Position;
        var hand = animator.Bone("Hold.R");
        // Five along the way of the ball, at three heights of the blade.
        mReffBall = [.. new[] { 0, -0.1f, 0.1f }.SelectMany(static up => new[] { 0, 0.15f, 0.3f, -0.15f, -0.3f },
            static (up, ahead) => new Vector3(0, up, ahead))
            .Select(offset => new SceneObject("reference ball", hand) { LocalPosition = Blade + offset })];
    }

    /// <summary>Named as the records of the game are.</summary>
    private sealed record Shot(string mShotAnimId, int mShotIndex, float mPerfectFrameTime, float normalisedTime, float[][] mPerfectFrameBallPos);
    private sealed record Taken(string mFieldingAnimType, float mBallAttachActualTime, float[] mBallPos);

    public static void Record(Options options)
    {
        using var game = HeadlessHost.Start();
        var recorder = new ShotDatatGenerator(game);
        var collection = new ShotCollectionSytem(Tables.Get<BattingShotDataHolder>("shots"), StrokeMeasures.Take);
        var strokes = collection.mBattingShotDataList;
        var isKeeper = options.Get("keeper", "no") == "yes";
        AnimIdForBowlerAndFielder[] moves = [.. isKeeper
            ? Enum.GetValues<AnimIdForBowlerAndFielder>().Where(static move => move.ToString()
                .StartsWith("Wk", StringComparison.Ordinal) && move.ToString().Contains("Collect", StringComparison.Ordinal))
            : Tables.Get<FieldingTable>("fielding").Attempts.SelectMany(static attempt => attempt.Play).Distinct().Order()];
        var shots = Chosen(options.Get("shots", "all"), strokes.Count).Select(index => recorder.RecordShot(strokes[index], index)).ToList();
        var taken = Chosen(options.Get("fielding", "all"), moves.Length).Select(index => recorder.RecordFielding(moves[index], isKeeper)).ToList();
        // Which strokes each part of the ground has off either foot, by their places in the list.
        var zones = (from foot in new[] { ShotFootType.eBackFoot, ShotFootType.eFrontFoot } from zone in Enum.GetValues<ZoneId>()
            where collection.Strokes(foot, zone).Count > 0 select (foot, zone)).ToDictionary(static each => $"{each.foot} {each.zone}",
            each => collection.Strokes(each.foot, each.zone));
        Console.WriteLine("indexing is done...Success");
        var file = options.Get("write", Path.Combine(Path.GetTempPath(), "shot-records.json"));
        File.WriteAllText(file,
            JsonSerializer.Serialize(new { Zones = zones, Shots = shots, Fielding = taken }, new JsonSerializerOptions { WriteIndented = true }));
        foreach (var shot in shots)
            Console.WriteLine(FormattableString.Invariant($"{shot.mShotIndex,3} {shot.mShotAnimId,-44} {shot.mPerfectFrameTime:0.00} s  {shot.normalisedTime:0.00}"));
        foreach (var move in taken) Console.WriteLine(FormattableString.Invariant($"    {move.mFieldingAnimType,-44} {move.mBallAttachActualTime:0.00} s"));
        Console.WriteLine($"{shots.Count} strokes and {taken.Count} moves are in {file}");
    }

    private static IEnumerable<int> Chosen(string asked, int count) => asked switch
    {
        "all" => Enumerable.Range(0, count), "none" => [], _ => asked.Split(',').Select(int.Parse).Where(index => index >= 0 && index < count),
    };

    private Shot RecordShot(BattingShotData stroke, int index)
    {
        var (times, places, share, name) = (new float[Passes], Array.Empty<float[]>(), 0f, stroke.mShotAnimId.ToString());
        for (var pass = 0; pass < Passes; pass++)
        {
            BackToStart("ReadyForShot");
            animator.Play(name);
            times[pass] = SecondsUntil(animator.ContactOf(name));
            (places, share) = ([.. mReffBall.Select(ball => Numbers(ball.Position - mModelPos))], animator.NormalisedTime);
        }
        return new Shot(name, index, times.Average(), share, places);
    }

    private Taken RecordFielding(AnimIdForBowlerAndFielder move, bool isKeeper)
    {
        BackToStart("IdleFielderStand");
        animator.Play(move.ToString(), Begin);
        var seconds = SecondsUntil(isKeeper ? animator.ContactOf(move.ToString()) : BallIsTaken);
        return new Taken(move.ToString(), seconds, Numbers(animator.Bone("Hold.R").Position - mModelPos));
    }

    private void BackToStart(string pose)
    {
        (model.Position, model.Rotation) = (mModelPos, Quaternion.Identity);
        animator.Play(pose, Begin);
        game.Advance(GetsReady);
        (model.Position, model.Rotation) = (mModelPos, Quaternion.Identity);
    }

    /// <summary>Counted in the steps of the physics, as the ball will be.</summary>
    private float SecondsUntil(float share)
    {
        var steps = 0;
        while (animator.NormalisedTime < share && steps * Time.FixedDelta < Plays)
        {
            game.Advance(Time.FixedDelta);
            steps++;
        }
        return steps * Time.FixedDelta;
    }

    private static float[] Numbers(Vector3 place) => [MathF.Round(place.X, 3), MathF.Round(place.Y, 3), MathF.Round(place.Z, 3)];
}
