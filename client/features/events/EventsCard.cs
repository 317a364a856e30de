/*
 * Draws one event as a pressable tile, with a picture, three lines of text, a ring when it is
 * chosen and a flag when there is one to show. Setting When also sets the tile's name and colour
 * role and repaints it, while News and IsChosen pass through Show with their backing fields.
 * PaintFace and PaintMarks only read that state, and TitleOf and ToneOf turn an EventTurn into
 * words and colour without needing a card.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Which of the events in a row, or which kind that is still to come.</summary>
public enum EventTurn { Last, Now, Next, HitTheTarget, Knockout, Tournament, Challenge }

/// <summary>What a card tells of its event.</summary>
/// <param name="Name">What this one is called.</param>
/// <param name="Phase">ENDS IN 2D 5H, PLACE 7 ...</param>
/// <param name="Flag">Something waits here.</param>
public readonly record struct EventNews(EventKind Kind, string Name, string Phase, string Flag = "");

/// <summary>One of the events, and in which phase it is for the player.</summary>
public sealed class EventsCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    /// <summary>
    /// Gives PaintFace a Kind whose Pin it can read before any news has come, so EventKind.All must
    /// have at least one entry.
    /// </summary>
    private EventNews news = new(EventKind.All[0], "", "");
    private bool isChosen;

    public EventsCard(SceneObject parent, Action chosen) : base(parent, "event", Role.Cherry) => Clicked += chosen;

    public EventTurn When
    {
        get;
        set
        {
            (field, Name, Role) = (value, TitleOf(value), ToneOf(value));
            Repaint();
        }
    }

    public EventNews News { get => news; set => Show(ref news, value); }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => TitleOf(When);
    protected override ButtonStyle Slab => Body;
    protected override float Margin => 40;
    /// <summary>
    /// Holds the values that PaintFace and PaintMarks draw from, so a new field that changes the
    /// picture belongs here too. Role isn't listed, because it follows from When.
    /// </summary>
    protected override object? Appearance => (When, news, isChosen, State);
    protected override Vector2 Measure(float width) => new(560, 176);

    public static string TitleOf(EventTurn turn) => turn switch
    {
        EventTurn.Last => "LAST EVENT",
        EventTurn.Now => "NOW",
        EventTurn.Next => "NEXT EVENT",
        _ => "COMING SOON",
    };
    public static Role ToneOf(EventTurn turn) => turn switch
    {
        EventTurn.Last => Role.Violet,
        EventTurn.Now => Role.Cherry,
        EventTurn.Next => Role.Own,
        _ => Role.Slate,
    };

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (isChosen) pen.Ring(Pen.Grow(face, 5), pen.Theme.Radius.L, pen.Theme[Role.Sun].Base, 9);
        // Only a running event shows the pin of its own kind. The three kinds still to come are
        // looked up with ComingEvent.Of, which must know each of them, since the result is used
        // without a check for null.
        pen.Pin(When switch { EventTurn.Last => "podium", EventTurn.Now => news.Kind.Pin, EventTurn.Next => "calendar",
            _ => ComingEvent.Of(When)!.Pin }, face.Left + 92, face.MidY, 130);
        // Text starts 176 from the left and may take the width less 200, which keeps 24 free at
        // the right: a face 560 wide leaves 360 for each line.
        pen.Text(TitleOf(When), face.Left + 176, face.MidY - 48, Style.Tag, tone.On, max: face.Width - 200);
        pen.Text(news.Name, face.Left + 176, face.MidY - 8, Style.Heading, tone.On, max: face.Width - 200, stroke: 0);
        pen.Text(news.Phase, face.Left + 176, face.MidY + 38, Style.Strong, tone.On, max: face.Width - 200);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (news.Flag.Length > 0) pen.Flag(box.Right - 110, box.Top + 6, news.Flag);
    }
}
