using Quorvale.Engine;

namespace Quorvale;

/// <summary>What somebody plays with.</summary>
public enum InHand { Mouse, Keys, Pad }

/// <summary>What a key is called: on the keyboard, and on a gamepad for whoever has one in his hand, where there is one. "MOUSE" is drawn as one.</summary>
/// <param name="WithoutMouse">What does the same for whoever has his hands on the keyboard alone.</param>
public readonly record struct KeyCap(string OnKeyboard, string OnPad, string WithoutMouse = "")
{
    public const string Mouse = "MOUSE";

    private const float High = 46, Narrowest = 46;

    public static bool IsPad => Game.Current.Host.Gamepad.IsInHand;

    public static InHand InHand => IsPad ? InHand.Pad : Overlays.Get<MenuKeys>(Overlays.Keys).ArePlayedWith ? InHand.Keys : InHand.Mouse;

    /// <summary>As it is called on what he plays with.</summary>
    public string Name => IsPad ? OnPad : WithoutMouse != "" && InHand == InHand.Keys ? WithoutMouse : OnKeyboard;

    public float Width => Name.Length == 0 ? 0 : Name == Mouse ? 36 : MathF.Max(Narrowest, TextBlock.Lay(Name, Style.Tag).Width + 24);

    /// <param name="x">Its left edge.</param>
    public void Paint(Pen pen, float x, float middle, bool isPressed = false)
    {
        if (Name.Length == 0) return;
        if (Name == Mouse)
        {
            PaintMouse(pen, x, middle);
            return;
        }
        var face = pen.Slab(Pen.Box(x, middle - High / 2, Width, High), 12, pen.Theme[Role.Paper], 6, null, isPressed ? 5 : 0);
        pen.Text(Name, face.MidX, face.MidY, Style.Tag, pen.Ink, Align.Centre);
    }

    /// <summary>Its left button is the one that is meant.</summary>
    private static void PaintMouse(Pen pen, float x, float middle)
    {
        var box = Pen.Box(x + 1, middle - 23, 34, 46);
        pen.Plate(box, 17, pen.Theme[Role.Paper].Base);
        pen.Canvas.Save();
        pen.Canvas.ClipRect(Pen.Box(box.Left, box.Top, 17, 20));
        pen.Plate(box, 17, pen.Theme[Role.Sun].Base);
        pen.Canvas.Restore();
        using var line = Pen.Line(pen.Ink, 3);
        pen.Canvas.DrawLine(box.MidX, box.Top, box.MidX, box.Top + 20, line);
        pen.Canvas.DrawLine(box.Left, box.Top + 20, box.Right, box.Top + 20, line);
        pen.Ring(box, 17, pen.Ink, 3);
    }
}
