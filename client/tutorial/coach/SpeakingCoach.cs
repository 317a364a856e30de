using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach himself, from his belt up: while he says something his hands and his mouth go with it, then he waits for an answer.</summary>
public sealed class SpeakingCoach : LiveStage
{
    private const string Waits = "OneHip", Speaks = "Talk";

    /// <summary>Seconds that a letter takes, and syllables a second.</summary>
    private const float Letter = 0.05f, LeastTalk = 1.6f, Syllables = 4.5f;

    private static readonly Mood Open = new(Joy: 0.9f, Brows: 0.5f), Closed = new(Joy: 0.25f);

    private Character? coach;
    private float talks;

    public SpeakingCoach(SceneObject parent) : base(parent, "speaking coach")
    {
        SeeFromTop(1.1f, 0.14f);
        Set.Add<Breath>(breath => breath.Of = this);
        var legend = Legends.Get(TutorialV2Controller.tutorialData.Coach);
        _ = Fetch(legend, () =>
        {
            coach = new SceneObject(legend.mCharacterName, Set) { LocalEuler = new Vector3(0, 172, 0) }.Add<Character>();
            coach.InitCharacter(legend, CharacterRole.Himself, isForOpponent: false);
            // He explains what stands still.
            coach.Object.Get<Animator>()!.InRealTime = true;
            coach.PlayDirectAnimationFromLibary(talks > 0 ? Speaks : Waits, 0);
        });
    }

    /// <param name="words">The longer they are, the longer he speaks.</param>
    public void Say(string words)
    {
        talks = MathF.Max(LeastTalk, words.Length * Letter);
        coach.OrNull()?.PlayDirectAnimationFromLibary(Speaks);
    }

    private void Live(float seconds)
    {
        if (coach.OrNull() is not { } figure) return;
        var speaks = talks > 0;
        talks -= seconds;
        figure.Face.Show(speaks && talks * Syllables % 1 > 0.5f ? Open : Closed, null, seconds);
        var animator = figure.Object.Get<Animator>()!;
        if (speaks ? talks <= 0 : animator.State == Speaks && animator.HasEnded) figure.PlayDirectAnimationFromLibary(Waits);
        else if (speaks && animator.HasEnded) figure.PlayDirectAnimationFromLibary(Speaks);
    }

    private sealed class Breath : Component
    {
        public SpeakingCoach Of { get; set; } = null!;
        protected override void OnUpdate() => Of.Live(Time.RealDelta);
    }
}
