using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Lies under all buttons while something is only to be looked at: a click beside them, or Space, goes on. A small word says so. Where somebody looks on at
/// another device, both have to want it.
/// </summary>
public sealed class GoOnPad : Component
{
    /// <summary>Who has just clicked for something else doesn't mean the film.</summary>
    private const float Deaf = 0.35f;

    private GoOnWord word = null!;
    private Action? goOn;
    private float age;
    private bool isShared;

    /// <param name="under">The pad goes with it.</param>
    /// <param name="isShared">Somebody at another device sees the same.</param>
    public static GoOnPad Over(SceneObject under, Action goOn, bool isShared = false) =>
        new SceneObject("Go on", under).Add<GoOnPad>(pad => (pad.goOn, pad.isShared) = (goOn, isShared));

    /// <summary>So many seconds there is something to look at; who has seen enough goes on before.</summary>
    public static IEnumerable<Wait> Look(SceneObject under, float seconds, bool isShared = false)
    {
        var (hasSeen, until) = (false, Time.Now + seconds);
        var pad = Over(under, () => hasSeen = true, isShared);
        while (!hasSeen && Time.Now < until) yield return Wait.NextFrame;
        if (!hasSeen) pad.Object.Destroy();
    }

    /// <summary>Over a film. None where the player wants to see them whole.</summary>
    public static GoOnPad? OverFilm(SceneObject under, Action skip, bool isShared = false) =>
        SettingData.Instance.skipsFilms ? Over(under, skip, isShared) : null;

    protected override void OnCreated()
    {
        var sheet = new Canvas("Go on", order: -5, parent: Object);
        var pad = new Widget(sheet, "go on") { Place = Place.Fill() };
        pad.Clicked += GoOn;
        word = new GoOnWord(sheet) { Place = Place.BottomLeft(34, 22), Opacity = 0 };
        word.FadeTo(0.75f, 0.3f).After(0.6f);
    }

    /// <summary>Something else asks for a click at the left: nobody shall wonder which one does what.</summary>
    public void StandAside() => word.Place = Place.BottomRight(34, 22);

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (isShared && SeenEnough.Instance.BothHave)
        {
            End();
            return;
        }
        // Whoever answers a question that lies over it doesn't mean the film either.
        if ((Game.Current.Host.KeysPressed.Contains(Key.Space) || Game.Current.Host.KeysPressed.Contains(Key.Enter)) && Game.First<PopupFrame>() == null)
            GoOn();
    }

    private void GoOn()
    {
        if (age < Deaf) return;
        if (!isShared)
        {
            End();
            return;
        }
        SeenEnough.Instance.Say();
        word.Answer = "WAITING FOR OPPONENT";
    }

    private void End()
    {
        if (goOn is not { } action) return;
        goOn = null;
        action();
        Object.Destroy();
    }
}
