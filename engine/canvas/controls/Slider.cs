/*
 * Turns a press or drag into a value between Least and Most, and puts a knob where that value
 * lies. Take reads the pointer and sets Value; Follow places the knob from Value, so a change made
 * by code moves it too.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>A bar whose value the player sets with a knob.</summary>
public sealed class Slider : Bar
{
    private readonly Icon knob;

    public Slider(SceneObject? parent, float value = 0, Role role = Role.Own) : base(parent, value, role)
    {
        OwnSize = new Vector2(400, 30);
        CatchesPointer = true;
        knob = new Icon(this, "ball", 62) { AnchorMin = new Vector2(0, 0.5f), AnchorMax = new Vector2(0, 0.5f) };
        ValueChanged += _ => Follow();
        Follow();
    }

    public bool IsEnabled { get; set; } = true;

    /// <summary>0: any value; else only whole multiples of it.</summary>
    public float Step { get; set; }

    protected internal override bool WantsPress => true;
    protected internal override bool WantsDrag => true;

    // The knob is larger than its groove.
    public override bool Covers(Vector2 point)
    {
        var local = FromCanvas(point);
        var box = Box;
        return local.X >= box.Min.X - 20 && local.X <= box.Max.X + 20 && MathF.Abs(local.Y - box.Middle.Y) <= 36;
    }

    protected internal override void PointerPressed(Pointer pointer) { Take(pointer); base.PointerPressed(pointer); }
    protected internal override void DragMoved(Pointer pointer) { Take(pointer); base.DragMoved(pointer); }
    /// <summary>
    /// The base class may call this before the constructor has made the knob.
    /// </summary>
    protected override void Resized() { base.Resized(); if (knob is not null) Follow(); }

    private void Take(Pointer pointer)
    {
        if (!IsEnabled) return;
        // The knob's middle keeps 22 units from both ends: at a width of 400, a pointer 200 from
        // the left gives 178 / 356 = 0.5.
        var share = (FromCanvas(pointer.Position).X - Box.Min.X - 22) / MathF.Max(1, Width - 44);
        var wanted = Least + Math.Clamp(share, 0, 1) * (Most - Least);
        // Steps count from Least: with Least 0 and Step 0.25, 0.6 becomes 0.5.
        Value = Step > 0 ? Least + MathF.Round((wanted - Least) / Step) * Step : wanted;
    }

    /// <summary>
    /// An empty range leaves the knob at the start instead of dividing by zero.
    /// </summary>
    private void Follow() => knob.At = new Vector2(22 + (Actual.X - 44) * (Most > Least ? (Value - Least) / (Most - Least) : 0), 0);
}
