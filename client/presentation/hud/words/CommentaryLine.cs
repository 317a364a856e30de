using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the commentator says, to be read below the score: <c>canvas.Add&lt;CommentaryLine&gt;()</c>. It comes and goes by itself.</summary>
public sealed class CommentaryLine : Component
{
    private const float Least = 1.8f, Come = 0.15f, Go = 0.25f;

    /// <summary>Above the middle of the screen: below it one reads what the other side does.</summary>
    public const float LowerEdge = 124, UpperEdge = LowerEdge + TwoLines;

    /// <summary>So far it reaches into the picture. It keeps to the side: in the middle one reads what became of a stroke, and what to do.</summary>
    public const float RightEdge = FromLeft + Widest;

    private const float FromLeft = 32, Widest = 440, TwoLines = 74;

    private SpokenPlate plate = null!;

    /// <summary>Faces that take its usual place, and how low it stands while they are there.</summary>
    private SceneObject? picture;
    private float below;

    /// <summary>Somebody gets ready for a ball, or it is played, or something else is read: what is said is only heard.</summary>
    public Func<bool> IsOnlyHeard { get; set; } = static () => false;

    protected override void OnCreated()
    {
        plate = new SpokenPlate(Object) { Opacity = 0 };
        SoundManager.Instance.Said += Show;
    }

    protected override void OnDestroyed() => SoundManager.Instance.Said -= Show;

    private void Show(string line, float seconds)
    {
        // Whoever reads what his coach wants of him hears the rest.
        if (IsOnlyHeard() || TutorialV2Controller.Instance.TutorialV2Panel.OrNull()?.mDialougHolderV2.isDialougeBoxEnable == true)
            return;
        plate.CancelTweens();
        plate.Text = line;
        FindPlace();
        // The game may stand still meanwhile: nothing half visible is to stay.
        plate.Punch(1.06f, Come).InRealTime();
        plate.FadeTo(1, Come).InRealTime().Then(() => plate.FadeTo(0, Go).After(MathF.Max(Least, seconds)).InRealTime());
    }

    /// <summary>As long as this is there, faces look out where one reads otherwise: what is said stands at their feet.</summary>
    /// <param name="from">The lower edge of the screen.</param>
    public void MakeRoomFor(SceneObject shown, float from)
    {
        (picture, below) = (shown, from);
        FindPlace();
    }

    /// <summary>The faces have gone, and somebody plays where they were.</summary>
    protected override void OnUpdate()
    {
        if (picture is not { IsDestroyed: true }) return;
        picture = null;
        FindPlace();
    }

    private void FindPlace()
    {
        var isLow = picture.OrNull() != null;
        plate.Place = isLow ? Place.BottomLeft(FromLeft, below) : Place.Left(FromLeft, y: LowerEdge + plate.Tall / 2);
        if (isLow) plate.MoveToFront();
    }

    private sealed class SpokenPlate(SceneObject parent) : PaintedWidget(parent, "commentary")
    {
        private const float Frame = 96, OneLine = 56;

        private string text = "";
        private bool isLong;

        public string Text
        {
            get => text;
            set
            {
                isLong = TextBlock.Lay(value, Style.Strong).Width + Frame > Widest;
                Show(ref text, value);
            }
        }

        public float Tall => isLong ? TwoLines : OneLine;
        public override string Caption => text;

        protected override object? Appearance => text;
        protected override System.Numerics.Vector2 Measure(float width) => new(isLong ? Widest : TextBlock.Lay(text, Style.Strong).Width + Frame, Tall);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, OneLine / 2, pen.Ink.WithAlpha(205));
            pen.Pin("shout", box.Left + 34, box.MidY, 40);
            if (isLong)
            {
                var words = TextBlock.Lay(text, Style.Strong, 0, Widest - Frame + 12, TwoLines - 8, wrap: true);
                pen.Text(words, box.Left + 64, box.MidY - words.Height / 2, Align.Left, words.Width, SKColors.White);
            }
            else pen.Text(text, box.Left + 64, box.MidY, Style.Strong, SKColors.White, max: box.Width - 92);
        }
    }
}
