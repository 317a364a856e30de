/*
 * Previews one level of the academy, with words on one side and a fielder or a plan of the field
 * on the other. Show is the way in: it sorts the level by its kind, fills the texts and either
 * starts the moves or draws the field. Several moves follow each other by a timer, which
 * PlayPreviewAnimation and WaitForNextMove keep going between them. Stop ends that timer and
 * clears the ground, and another Show starts afresh.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Shows what a level of the academy teaches: one of the player's own who does it, a fielder of light for a move that nobody knows
/// yet, or the places of the field that open.
/// </summary>
public sealed class PreviewAcademyChar : Widget
{
    private const float Wide = 1184, SecondsOfMove = 6, Frame = 10;

    private readonly FieldingGround ground;
    private readonly Label header, text, number;
    private readonly Widget pager;
    private readonly FieldPlaces field;
    /// <summary>
    /// Empty for kinds without moves; then neither the pager nor the timer runs.
    /// </summary>
    private AnimIdForBowlerAndFielder[] moves = [];
    private int CurrentPreviewAnimIndex;
    /// <summary>
    /// Whether the player's academy has reached the level shown. If not, the moves are shown with
    /// isLight.
    /// </summary>
    private bool isLearnt;

    public PreviewAcademyChar(SceneObject parent) : base(parent, "preview")
    {
        var radius = Theme.Current.Radius.L;
        _ = new Board(this) { Place = Place.Fill() };
        // Inset by Frame on all sides, and its radius is smaller by as much, so its corners run
        // parallel to those of the board.
        ground = new FieldingGround(this) { Place = Place.Fill(Frame), Radius = radius - Frame };
        // On a wide screen what is shown and what is said stay side by side.
        var together = new Widget(this, "lesson") { Place = new(new(0.5f, 0), new(0.5f, 1), new(0.5f), Vector2.Zero, new(Wide, 0)) };
        field = new FieldPlaces(together) { Place = Place.Left(40, 540, 540) };
        // On a high screen the words stay beside the fielder, and he grows.
        var words = new Widget(together, "words") { Place = Place.Right(44, 480, 520) };
        header = new Label(words, "", Style.Hero, Colour.White) { Place = Place.Top(0, 480, 170), Wrap = true, TextSize = 54, Outline = 6 };
        number = new Label(words, "", Style.Hero, Colour.White) { Place = Place.Top(190, 480), Outline = 7, Drop = 5 };
        text = new Label(words, "", Style.Body, Colour.White) { Place = Place.Top(290, 480, 130), Wrap = true, Outline = 4 };
        pager = new Row(words) { Place = Place.Bottom(-32), Gap = 20 };
        new KeyButton(pager, "left", () => PlayPreviewAnimation(-1));
        new KeyButton(pager, "right", () => PlayPreviewAnimation(1));
    }

    /// <param name="level">What this level of the academy adds to the one before it.</param>
    public void Show(AcademyV2Reward level)
    {
        var (kind, number1) = (level.Kind, level.Milestone.Level);
        var isSlots = kind is AcademyV2RewardType.Outdoor_Fielding_Slot or AcademyV2RewardType.Indoor_Fielding_Slot;
        var name = level.Milestone.AcademyRewards.LastOrDefault()?.DisplayName ?? "";
        // Emptiness is asked first, since name[0] would throw on an empty name. A name that begins
        // with a digit gets a plus: 5 SLOTS becomes +5 SLOTS.
        header.Text = name == "" ? "WHERE EVERYONE STARTS" : char.IsDigit(name[0]) ? "+" + name : name;
        isLearnt = number1 <= UserSession.Instance.AcademyLevel;
        moves = kind == AcademyV2RewardType.Animation ? GetFieldingPreviewAnimList(number1) : [];
        // Set back before the texts are written, because PageOfMove reads it: three moves start
        // with 1/3.
        CurrentPreviewAnimIndex = 0;
        pager.SetActive(moves.Length > 1);
        field.SetActive(isSlots);
        // Must run before the switch below, which reads Open and All from the field.
        if (isSlots) field.UpdateFieldPresetData(number1, kind == AcademyV2RewardType.Outdoor_Fielding_Slot);
        (number.Text, text.Text) = kind switch
        {
            AcademyV2RewardType.None => ("", "Upgrade your legends: each upgrade makes the whole team field better."),
            AcademyV2RewardType.Animation => (PageOfMove, "Your fielders reach balls they used to miss."),
            _ when isSlots => ($"{field.Open}/{field.All}", "More positions to choose from when you set your own field."),
            _ when AcademyPerks.ValueOf(kind, number1) is { } value => ($"{AcademyPerks.ValueOf(kind, number1 - 1)}% TO {value}%", AcademyPerks.Explain(kind)),
            _ => ("", ""),
        };
        // Ends the timer of the level shown before, even if this one has no moves, and starts a
        // new one where there are several.
        WaitForNextMove();
        // The plan of the field takes the fielder's place, so the ground is left while it is seen.
        if (isSlots) ground.Leave();
        else if (moves.Length > 0) ground.Show(Fielder, moves[0], isLight: !isLearnt);
        else ground.Show(Fielder, DeedOf(kind));
    }

    public void Stop()
    {
        // Without this the timer would bring the next move back onto a ground that was just left.
        this.CancelTweens();
        ground.Leave();
    }

    /// <summary>
    /// The last of the squad. LastOrDefault gives an empty id for an empty squad, and where no
    /// character is found for the id, Trishot steps in.
    /// </summary>
    private static CharacterFixedData Fielder =>
        DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad.LastOrDefault("")) ?? Legends.Get(CharacterId.Trishot);

    /// <summary>Moves that come with this level.</summary>
    private static AnimIdForBowlerAndFielder[] GetFieldingPreviewAnimList(int level)
    {
        // Compares what is still unlearnt at the level before with what is unlearnt now. If A, B
        // and C were missing and now C is, the level brings A and B. Where either level has no
        // entry there are no moves; a missing list counts as empty.
        var (before, now) = (AttributeLevelValueHolder.Fielding(level - 1), AttributeLevelValueHolder.Fielding(level));
        return before == null || now == null ? [] : [.. (before.Unlearnt ?? []).Except(now.Unlearnt ?? [])];
    }

    private static FieldingDeed DeedOf(AcademyV2RewardType kind) => kind switch
    {
        AcademyV2RewardType.Misfield_Attribute => FieldingDeed.Gather, AcademyV2RewardType.Catch_Attribute => FieldingDeed.Catch,
        AcademyV2RewardType.ThrowAccuracy_Attribute or AcademyV2RewardType.Infield_Direct_Hit_Attribute => FieldingDeed.Throw,
        AcademyV2RewardType.Boundary_Direct_Hit_Attribute => FieldingDeed.ThrowFar, AcademyV2RewardType.ThrowPower_Attribute => FieldingDeed.Chase,
        _ => FieldingDeed.Stand,
    };

    private string PageOfMove => moves.Length > 1 ? $"{CurrentPreviewAnimIndex + 1}/{moves.Length}" : "";

    /// <summary>Of several moves one follows the other.</summary>
    private void WaitForNextMove()
    {
        // Comes first, so that a press on the pager gives the new move its full six seconds
        // instead of leaving the old timer to cut it short.
        this.CancelTweens();
        if (moves.Length > 1) this.After(SecondsOfMove, () => PlayPreviewAnimation(1));
    }

    private void PlayPreviewAnimation(int way)
    {
        // Adding the length keeps the index from going below zero, as % keeps the sign in C#: with
        // three moves, one back from 0 is (0 - 1 + 3) % 3 = 2, and one on from 2 is 6 % 3 = 0. It
        // needs moves, which holds because pager and timer serve two or more.
        CurrentPreviewAnimIndex = (CurrentPreviewAnimIndex + way + moves.Length) % moves.Length;
        number.Text = PageOfMove;
        // Sets the timer for the move after this one, so the round goes on until Stop or another
        // Show.
        WaitForNextMove();
        ground.Show(Fielder, moves[CurrentPreviewAnimIndex], isLight: !isLearnt);
    }

    private sealed class Board(SceneObject parent) : PaintedWidget(parent, "board")
    {
        protected override object? Appearance => "board";

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Shade(box, pen.Theme.Radius.L, "raised");
            pen.Plate(box, pen.Theme.Radius.L, SKColors.White);
            // The ground takes a moment to come.
            pen.Mown(Pen.Grow(box, -Frame), pen.Theme.Radius.L - Frame, pen.Theme[Role.Grass]);
        }
    }

    /// <summary>The field from above, with the places on which a man may stand: closed ones, open ones, and those that open now.</summary>
    private sealed class FieldPlaces(SceneObject parent) : PaintedWidget(parent, "field places")
    {
        private Vector2[] places = [];
        /// <summary>
        /// Both hold indexes into places, not positions, and no index is in both.
        /// </summary>
        private int[] locked = [], fresh = [];
        private bool isOutdoor;

        public int All => places.Length;
        /// <summary>
        /// Fresh places count as open: 12 places with 4 locked give 8.
        /// </summary>
        public int Open => All - locked.Length;

        public void UpdateFieldPresetData(int level, bool outdoor)
        {
            var table = Tables.Get<FieldingTable>("fielding").Presets;
            (isOutdoor, places) = (outdoor, outdoor ? table.OutdoorPoints : table.IndoorPoints);
            // Negative entries point to no place and are dropped, or they would spoil the count of
            // open ones.
            locked = [.. AttributeLevelValueHolder.LockedFieldPoints(level, outdoor).Where(static point => point >= 0)];
            // Closed one level earlier and no longer closed now, so locked has to be worked out
            // first. With 3, 5 and 7 before and 7 now, 3 and 5 are fresh.
            fresh = [.. AttributeLevelValueHolder.LockedFieldPoints(level - 1, outdoor).Where(point => point >= 0 && !locked.Contains(point))];
            Repaint();
        }

        protected override object? Appearance => (isOutdoor, locked.Length, fresh.Length, places);

        protected override void Paint(Pen pen, SKRect box)
        {
            var (radius, hall) = (box.Width / 2 - 6, Tables.Get<ArenaTable>("arena"));
            // The scale turns units of the field into pixels. Outdoors 60 units reach the edge: a
            // box 540 wide has a radius of 264, thus 4.4 pixels a unit. Indoors the length from
            // Back to Front fills twice the radius, and middle moves its centre to that of the
            // box: Front 20 and Back -10 give 5.
            var (middle, scale) = isOutdoor ? (0, radius / 60) : ((hall.Front + hall.Back) / 2, radius * 2 / (hall.Front - hall.Back));
            using (var grass = Pen.Fill(pen.Theme[Role.Grass].Base))
            using (var edge = Pen.Line(SKColors.White, 8))
            {
                if (isOutdoor)
                {
                    pen.Canvas.DrawCircle(box.MidX, box.MidY, radius, grass);
                    pen.Rings(box.MidX, box.MidY, radius, 46, pen.Theme[Role.Grass].Light.WithAlpha(120));
                    // The line is 8 wide, so drawing it 4 further in keeps its outer edge on the
                    // rim of the grass. The walls below do the same.
                    pen.Canvas.DrawCircle(box.MidX, box.MidY, radius - 4, edge);
                }
                else
                {
                    var walls = Pen.Box(box.MidX - hall.HalfWidth * scale, box.MidY - radius, 2 * hall.HalfWidth * scale, 2 * radius);
                    pen.Canvas.DrawRoundRect(walls, 16, 16, grass);
                    pen.Canvas.DrawRoundRect(Pen.Grow(walls, -4), 12, 12, edge);
                }
            }
            // Centred on the origin of the field, which lies below the centre of the box by middle
            // times scale; outdoors the two fall together.
            pen.Plate(Pen.Box(box.MidX - 14, box.MidY + middle * scale - 52, 28, 104), 4, pen.Theme[Role.Mango].Light);
            for (var i = 0; i < places.Length; i++)
            {
                // Y grows up the field but down the screen, hence the minus. At 4.4 pixels a unit,
                // an outdoor place at (10, 20) lies 44 to the right of the centre and 88 above it.
                var (x, y) = (box.MidX + places[i].X * scale, box.MidY - (places[i].Y - middle) * scale);
                if (locked.Contains(i)) pen.Pin("lock", x, y, 44);
                else if (fresh.Contains(i)) pen.Pin("star", x, y, 78);
                else using (var point = Pen.Fill(SKColors.White.WithAlpha(190))) pen.Canvas.DrawCircle(x, y, 13, point);
            }
        }
    }
}
