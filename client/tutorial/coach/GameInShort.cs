/*
 * Shows the rule films under a headline on a veil, and goes on when the player presses the button.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What cricket is, before anybody holds a bat: three little films.</summary>
public sealed class GameInShort : Widget
{
    public GameInShort(SceneObject? parent, Action then) : base(parent, "the game in short")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        _ = new Cheer(this, "CRICKET IN SHORT", 96) { Place = Place.Top(70) };
        _ = new RuleFilms(this) { Place = Place.Centre(0, 20) };
        _ = new Button(this, "GOT IT", () =>
        {
            // Out of the way before the next thing begins, which may open a window itself.
            Destroy();
            then();
        }, Role.Primary) { Name = "no", Place = Place.Bottom(70) };
    }
}
