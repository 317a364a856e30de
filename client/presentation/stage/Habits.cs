using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Lets a legend live while somebody looks at him: he stands as only he does, and now and then does something of his own.
/// assets/data/habits.json: the clip of his stance first, then what he does; the first of these is his greeting.
/// </summary>
public sealed class Habits : Component
{
    private const float Fade = 0.3f, LeastRest = 5, MostRest = 9;
    private const string Greeting = "greeting";

    private string[] clips = [];
    private string? only, asked;
    private Character legend = null!;
    private Animator animator = null!;
    private int next = 1;
    private float rest;

    protected override void OnCreated()
    {
        (legend, animator) = (Object.Get<Character>()!, Object.Get<Animator>()!);
        var all = Tables.Get<Dictionary<string, string[]>>("habits");
        clips = all.GetValueOrDefault(legend.GetMyCharacterId.ToString()) ?? all[legend.GetCharacterData.isbatsman ? "batter" : "bowler"];
        legend.AttachBallOnBallJOint(OwnGear.ChosenGearLook(ModelMeshType.eBall));
        Play(clips[0], fade: 0);
        rest = 0.4f;
        if (asked != null) Do(asked);
    }

    /// <summary>From now on he lives with empty hands.</summary>
    public void LayBatAside()
    {
        legend.LayBatAside();
        clips = Tables.Get<Dictionary<string, string[]>>("habits")["empty-handed"];
        Play(clips[0], fade: 0);
    }

    /// <summary>What he does when one meets him.</summary>
    public void Greet() => Do(Greeting);

    public void DoNext()
    {
        if (animator.State != clips[0]) return;
        Do(clips[next]);
        next = next % (clips.Length - 1) + 1;
    }

    /// <summary>Once; then he stands as before. Whoever is asked before he is seen begins when he is.</summary>
    public void Do(string clip)
    {
        if (clips.Length == 0)
        {
            asked = clip;
            return;
        }
        Play(clip == Greeting ? clips[1] : clip, Fade);
        rest = animator.Length;
    }

    /// <summary>Somebody else moves him for so long.</summary>
    public void Hold(float seconds) => rest = seconds;

    /// <summary>From now on again and again.</summary>
    public void Only(string clip)
    {
        only = clip;
        Do(clip);
    }

    /// <returns>Whether he had to do something again and again until now.</returns>
    public bool DoAsYouLike()
    {
        if (only == null) return false;
        (only, asked, rest) = (null, null, 0);
        return true;
    }

    protected override void OnUpdate()
    {
        if ((rest -= Time.Delta) > 0) return;
        if (only != null) Do(only);
        else if (animator.State == clips[0]) DoNext();
        else
        {
            Play(clips[0], Fade);
            rest = Game.Current.LookChance.Float(LeastRest, MostRest);
        }
    }

    private void Play(string clip, float fade) => legend.PlayDirectAnimationFromLibary(clip, fade);
}
