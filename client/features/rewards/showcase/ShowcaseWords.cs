using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the thing is called and what it does, how much of it the player has now, and the parts that it consists of.</summary>
public sealed class ShowcaseWords : ShowcasePart
{
    private const float Height = 60, BelowTitle = 190, Widest = 720, Narrowest = 420, SecondsToCount = 0.7f;

    /// <summary>Below what is taller the cards that still come would lie on the last line: then the letters are smaller.</summary>
    private const float RoomForCards = 780;
    private static readonly float[] Letters = [38, 34, 30];

    private static readonly Vector2 PieceSize = new(148, 176);

    private readonly Column words;
    private readonly Label headline, name, help, purse, how;
    private readonly Row pieces;

    public ShowcaseWords(GameRewardWindow window) : base(window)
    {
        words = new Column(window.Root) { Place = Place.Left(130, 720, y: Height), Gap = 18, Across = Lean.Start };
        headline = new Label(words, "", Style.Title, Colour.Sun) { Outline = 6, Align = Align.Left, Size = new(680, 60) };
        name = new Label(words, "", Style.Cheer, Colour.White) { Outline = 9, Drop = 7, Align = Align.Left, Size = new(720, 150), TextSize = 130 };
        help = new Label(words, "", Style.Strong, Colour.White) { Outline = 6, Align = Align.Left, Wrap = true };
        purse = new Label(words, "", Style.Title, Colour.White) { Outline = 6, Align = Align.Left, Size = new(620, 76) };
        pieces = new Row(words) { Gap = 16 };
        how = new Label(words, "", Style.Heading, Colour.Sun) { Outline = 5, Align = Align.Left, Size = new(620, 60) };
    }

    /// <summary>Many words begin below the title, too.</summary>
    private Vector2 Rest => new(130, MathF.Min(Height, Window.Root.Height / 2 - BelowTitle - words.DesiredSize.Y / 2));

    public string Help { set => help.Text = value; }

    /// <summary>How one gets it.</summary>
    public void TellHow(string text)
    {
        how.Text = text;
        how.SetActive(text.Length > 0);
    }

    public void Write(string above, string what, string text)
    {
        var size = Letters.FirstOrDefault(each => HeightOf(text, Widest, each) <= Window.Root.Height - RoomForCards, Letters[^1]);
        (headline.Text, name.Text, help.Text, help.TextSize, help.Size) = (above, what, text, size, new(WidthOf(text, size), 0));
        headline.SetActive(above.Length > 0);
        help.SetActive(text.Length > 0);
        words.SetActive(true);
        (words.At, words.Opacity) = (Rest - new Vector2(80, 0), 0);
        Come();
    }

    private void Come()
    {
        words.CancelTweens();
        words.FadeTo(1, 0.25f);
        words.SlideTo(Rest, 0.3f).With(Eases.CubicOut);
    }

    /// <summary>As narrow as it can be without another line: so none of them ends with a single word.</summary>
    private static float WidthOf(string text, float size)
    {
        var (least, most, height) = (Narrowest, Widest, HeightOf(text, Widest, size));
        while (most - least > 20)
        {
            var middle = (least + most) / 2;
            if (HeightOf(text, middle, size) <= height) most = middle;
            else least = middle;
        }
        return most;
    }

    private static float HeightOf(string text, float wide, float size) => TextBlock.Lay(text, Style.Strong, size, wide, 0, wrap: true).Height;

    public void TellHeld(string pin, int held, string most)
    {
        purse.SetActive(true);
        purse.Text = $"{{{pin}}} {Numbers.Grouped(Math.Max(0, held))}{most}";
    }

    /// <summary>What he had, and how it grows.</summary>
    public void Count(string pin, int more, int until, string most)
    {
        TellHeld(pin, until - more, most);
        purse.Tween(SecondsToCount, share => TellHeld(pin, until - (int)(more * (1 - share)), most))
            .After(SecondsToCount / 2).Then(() => purse.Punch(1.15f));
    }

    public void Clear()
    {
        StopPieces();
        foreach (var piece in pieces.Children.ToArray()) piece.Destroy();
        purse.CancelTweens();
        purse.SetActive(false);
        words.SetActive(false);
    }

    /// <summary>Nobody turns to the next one any more.</summary>
    public void StopPieces() => pieces.CancelTweens();

    /// <summary>What belongs together is looked at one after the other, once by itself and then, or as soon as he touches one, as the player likes.</summary>
    /// <param name="seconds">So long each; nothing: he begins.</param>
    /// <param name="whole">Shows them all, before and after; where there is no such view, the first one stands there.</param>
    public void LookAtEach(ShownPiece[] things, float seconds, Action? whole = null)
    {
        var tiles = new GearTile[things.Length];
        var rest = whole == null ? 0 : -1;
        for (var i = 0; i < things.Length; i++)
        {
            var (number, tile) = (i, tiles[i] = new GearTile(pieces, "shirt", things[i].Rarity, things[i].Name) { Size = PieceSize,
                Name = $"piece {i + 1}", Picture = things[i].Picture });
            tile.Clicked += () =>
            {
                pieces.CancelTweens();
                Choose(whole != null && tile.IsChosen ? rest : number);
            };
            tile.Scale = 0;
            tile.ScaleTo(1, 0.25f).With(Eases.BackOut).After(0.3f + i * 0.12f);
            if (seconds > 0 && i > rest) pieces.After(seconds * (i - rest), () => Choose(number));
        }
        if (seconds > 0) pieces.After(seconds * (things.Length - rest), () => Choose(rest));
        if (rest == 0) Choose(0);
        // With them there is more to find room for.
        Come();

        void Choose(int chosen)
        {
            for (var i = 0; i < tiles.Length; i++) tiles[i].IsChosen = i == chosen;
            if (chosen < 0) whole!();
            else things[chosen].Look();
        }
    }
}

/// <summary>One of several things that belong together.</summary>
/// <param name="Look">Turns the stage to it.</param>
public sealed record ShownPiece(string Name, string Picture, Role Rarity, Action Look)
{
    public static ShownPiece Of(GlobalInventoryObject item, string name, Action look) =>
        new(name, RewardPicture.PictureOf(item), RewardPicture.RarityOf(item), look);
}
