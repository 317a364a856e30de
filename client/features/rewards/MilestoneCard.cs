/*
 * Draws one station of a reward road and offers its CLAIM button. The owner calls Show with the
 * state; the card passes it to its painted Face, which keeps the values and repaints, and shows
 * the button only when Ready. Presses go back to the owner through the two actions, and the card
 * stays as it is until Show is called again.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A station on a road of rewards: what one must have, what one gets, and whether it has been taken.</summary>
public sealed class MilestoneCard : Widget
{
    private readonly Face face;
    private readonly Button claim;

    /// <param name="explained">Somebody wants to know what it brings.</param>
    public MilestoneCard(SceneObject parent, Action claimed, Action explained) : base(parent, "milestone")
    {
        OwnSize = new System.Numerics.Vector2(232, 400);
        face = new Face(this) { Place = Place.Fill(), CatchesPointer = true };
        face.Clicked += explained;
        claim = new Button(this, "CLAIM", claimed, Role.Gain) { Place = Place.AlongBottom(72, 20, 16, 16), Style = Style.Label, Name = "claim milestone" };
    }

    public enum State { Locked, Ready, Claimed }

    /// <param name="title">What it takes: 60 {cup}.</param>
    public void Show(string title, RewardLook? reward, State state, bool isNext = false)
    {
        face.Show(title, reward, state, isNext);
        claim.SetActive(state == State.Ready);
        // Set at each Show, so a button disabled in the meantime can be pressed again.
        claim.IsEnabled = true;
    }

    private sealed class Face(SceneObject parent) : PaintedWidget(parent, "card")
    {
        private string title = "";
        private RewardLook? reward;
        private State state;
        private bool isNext;

        public void Show(string words, RewardLook? look, State now, bool next)
        {
            (title, reward, state, isNext) = (words, look, now, next);
            Repaint();
        }

        public override string Caption => TextBlock.Plain(title);
        protected override float Margin => 40;
        /// <summary>
        /// Holds all four values that Paint draws from; a new one belongs in here too.
        /// </summary>
        protected override object? Appearance => (title, reward, state, isNext);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext || state == State.Ready) pen.Chosen(box, pen.Theme.Radius.L);
            // The next station is painted light even while locked, yet it keeps its padlock.
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[state == State.Locked && !isNext ? Role.Ink : Role.Paper], 10);
            var ink = state == State.Locked && !isNext ? SKColors.White : pen.Ink;
            pen.Text(title, face.MidX, face.Top + 36, Style.Heading, ink, Align.Centre, face.Width - 20);
            var window = new SKRect(face.Left + 14, face.Top + 68, face.Right - 14, face.Bottom - 128);
            // Without a reward the window and the line under it stay empty.
            reward?.Paint(pen, window);
            pen.Text(reward?.Text ?? "", face.MidX, face.Bottom - 104, Style.Tag, ink, Align.Centre, face.Width - 20);
            if (state == State.Locked) pen.Pin("lock", face.MidX, face.Bottom - 50, 64);
            if (state != State.Claimed) return;
            // Drawn last, so that the veil and the check lie over the reward.
            pen.Plate(window, pen.Theme.Radius.M, pen.Ink.WithAlpha(110));
            pen.Pin("check", window.MidX, window.MidY, 120);
        }
    }
}
