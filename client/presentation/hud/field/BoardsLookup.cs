/*
 * Gives a batter in a hall a key that opens a window with the worth of the boards. Offer shows or
 * hides the key as the match goes on; a click builds the window under scoreZone, and HideScoreZone
 * takes it down again, whether the veil, the frame or Offer asks for it.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The map of a hall has room for the lowest boards only. While he waits for the bowler, a batter can look up what all of them are worth.</summary>
public sealed class BoardsLookup : MatchPart
{
    /// <summary>Seconds for which a computer lets him read before it bowls.</summary>
    private const float TimeToReadBoards = 12;

    public const float KeySize = 96;

    private readonly Label word;
    /// <summary>
    /// Null while no window is open; veil, frame and table hang on it and go with it.
    /// </summary>
    private Widget? scoreZone;

    public Widget Key { get; }

    public BoardsLookup(MinimapController owner) : base(owner.sceneManager)
    {
        var key = new BoardsKey(owner.Object) { Name = "view boards" };
        Key = key;
        key.Clicked += OnClickViewScoreBtn;
        word = new Label(Key, "BOARDS", Style.Note, Colour.White) { Place = Place.Bottom(-36), Outline = 5, TakesInput = false };
        Key.SetActive(false);
    }

    public void Offer(bool on)
    {
        if (!on) HideScoreZone();
        // Without a match the pattern fails as well, and the key stays hidden.
        if (on && Match is { IsBatting: true, IsOutdoor: false, IsTutorial: false })
            mGamePlayUIController.NewKeys.Offer("boards", Key);
        else Key.SetActive(false);
        word.SetActive(!mGamePlayUIController.NewKeys.IsKnown("boards"));
    }

    private void OnClickViewScoreBtn()
    {
        // An older window must go first: once scoreZone points to the new one, nothing here could
        // close the old one.
        HideScoreZone();
        mGamePlayUIController.NewKeys.Use("boards");
        scoreZone = new Widget(mGamePlayUIController.Sheet, "all boards") { Place = Place.Fill() };
        new Veil(scoreZone).Clicked += HideScoreZone;
        var frame = new PopupFrame(scoreZone, "WHAT THE BOARDS ARE WORTH", 1160, IndoorScoreZones.High + 150, HideScoreZone);
        new IndoorScoreZones(frame, Fixture.mCurrentStadiumName) { Place = Place.AlongTop(IndoorScoreZones.High, 92, 70, 70) }.Unfold();
        frame.Punch(1.04f, 0.25f);
        // Only a computer is held up by this; against another player the clock is left alone.
        if (Fixture.IsAgainstThisDevice) mGamePlayUIController.Clock.ActivateTimer(TimeToReadBoards);
    }

    private void HideScoreZone()
    {
        scoreZone.OrNull()?.Destroy();
        scoreZone = null;
    }

    /// <summary>Four boards in their colours.</summary>
    private sealed class BoardsKey(SceneObject parent) : Pressable(parent, "boards", Role.Plain)
    {
        /// <summary>
        /// The order gives the places: six and four above, three and two below.
        /// </summary>
        private static readonly BallResult[] Shown = [BallResult.eSix, BallResult.eFour, BallResult.eRun3, BallResult.eRun2];

        protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
        protected override object? Appearance => (Role, State);
        protected override Vector2 Measure(float width) => new(KeySize);

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            var (wide, high) = (face.Width * 0.38f, face.Height * 0.38f);
            for (var i = 0; i < Shown.Length; i++)
            {
                var (worth, role) = FieldMap.Look(Shown[i]);
                // The remainder of i picks the column, the quotient the row. Board 0 ends 1.5 left
                // of and above the middle, board 3 begins 1.5 right of and below it, which leaves
                // a gap of 3 between neighbours.
                var board = Pen.Box(face.MidX + (i % 2 - 1) * wide + (i % 2 * 2 - 1) * 1.5f,
                    face.MidY + (i / 2 - 1) * high + (i / 2 * 2 - 1) * 1.5f, wide, high);
                pen.Plate(board, 5, pen.Theme[role].Base);
                pen.Text(worth, board.MidX, board.MidY, Style.Tag, pen.Theme[role].On, Align.Centre, size: high * 0.8f);
            }
        }
    }
}
