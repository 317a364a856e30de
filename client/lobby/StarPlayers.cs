using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The best batter and the best bowler of the last match have a star over their heads.</summary>
public sealed class StarPlayers
{
    private readonly StarMark[] stars;
    private CharacterId[] who = [];

    public StarPlayers(SceneObject parent) => stars = [Star(parent, 0, "BEST BATTER"), Star(parent, 1, "BEST BOWLER")];

    /// <summary>After a defeat, too: somebody has done his best.</summary>
    public void Choose(FinalScore? last) => who = last == null ? [] : [last.StarBatsman, last.StarBowler];

    /// <param name="ground">Nothing while nobody stands there yet.</param>
    public void Follow(LobbyCharacterManager? ground)
    {
        for (var i = 0; i < stars.Length; i++)
        {
            var place = i < who.Length ? ground?.StarOf(who[i]) : null;
            // What the lobby has to say comes first.
            stars[i].SetActive(place != null && !VanishTextPopUp.Instance.Active);
            if (place is { } at) stars[i].At = at + new Vector2(0, 8 * MathF.Sin((float)Time.RealNow * 2 + i));
        }
    }

    private StarMark Star(SceneObject parent, int whose, string words)
    {
        var star = new StarMark(parent, words) { Place = Place.BottomLeft().About(0.5f, 0.5f), CatchesPointer = true };
        star.Clicked += () => GenericToastMsg.Instance.ShowToast(ToastIcon.WildCard,
            $"{Legends.Get(who[whose]).mCharacterName.ToUpperInvariant()} WAS A STAR OF YOUR LAST MATCH");
        star.SetActive(false);
        return star;
    }
}
