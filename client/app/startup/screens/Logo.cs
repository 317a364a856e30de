/*
 * Spells the game's name as a row of child widgets and animates them on request. The constructor
 * lays the letters out once, from left to right, and makes the widget as wide as the row. Play
 * then runs over that same list, so it can be called without building anything anew.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The name of the game. Its letters jump up one after the other, and its O is the ball.</summary>
public sealed class Logo : Widget
{
    private const string Word = "QUORVALE";
    private readonly List<Widget> letters = [];

    public Logo(SceneObject? parent) : base(parent, "logo")
    {
        var size = Theme.Current[Style.Cheer].Size;
        float x = 0;
        foreach (var letter in Word)
        {
            // The ball's slot is 0.76 of the letter size but its picture 0.86, so it reaches 0.05
            // beyond the slot on either side.
            var width = letter == 'O' ? size * 0.76f : TextBlock.Lay(letter.ToString(), Style.Cheer).Width;
            letters.Add(letter == 'O' ? new Icon(this, "ball", size * 0.86f) : new Label(this, letter.ToString(), Style.Cheer) { Face = Role.Sun, Outline = 14, Drop = 10 });
            letters[^1].Place = Place.Left(x + width / 2).About(0.5f, 0.5f);
            x += width + 6;
        }
        OwnSize = new Vector2(x, size * 1.2f);
    }

    /// <summary>Lets the letters jump, then calls back.</summary>
    public void Play(Action? then = null)
    {
        var motion = Theme.Current.Motion["cheer"];
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            // Set before the tween, since later letters wait for their turn and would otherwise
            // stand there whole.
            letter.Opacity = 0;
            letter.Scale = 0.3f;
            letter.Tween(motion.Seconds, t =>
            {
                letter.Opacity = MathF.Min(1, t * 3);
                letter.Scale = 0.3f + 0.7f * t;
            }).With(Eases.BackOut).After(i * motion.Stagger * 1.5f);
        }
        // The last of the eight letters starts after seven steps of 1.5 staggers; counting eight
        // leaves one step of rest before the call back.
        this.After(motion.Seconds + letters.Count * motion.Stagger * 1.5f, () => then?.Invoke());
    }
}
