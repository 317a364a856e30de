using Quorvale.Engine;

namespace Quorvale;

/// <summary>Which keys the buttons of a gamepad are: in menus, for who bats, for who bowls.</summary>
public static class PadKeys
{
    public static Key[] InMenus(PadButton button) => button switch
    {
        PadButton.South or PadButton.Start => [Key.Enter],
        PadButton.East or PadButton.Back => [Key.Escape],
        PadButton.LeftShoulder => [Key.Shift, Key.Tab],
        PadButton.RightShoulder => [Key.Tab],
        _ => Way(button),
    };

    /// <summary>A hits and runs, B turns back, X dives.</summary>
    public static Key[] WithBat(PadButton button) => button switch
    {
        PadButton.East => [Key.C],
        PadButton.West => [Key.D],
        PadButton.LeftTrigger or PadButton.RightTrigger => [Key.Shift],
        _ => InPlay(button),
    };

    /// <summary>A pulls the ball and lets it go, X changes the side of the wicket.</summary>
    public static Key[] WithBall(PadButton button) => button switch
    {
        PadButton.West => [Key.R],
        PadButton.LeftTrigger => [Key.Z],
        PadButton.RightTrigger => [Key.X],
        _ => InPlay(button),
    };

    private static Key[] InPlay(PadButton button) => button switch
    {
        PadButton.South => [Key.Space],
        PadButton.North => [Key.F],
        PadButton.LeftShoulder => [Key.Q],
        PadButton.RightShoulder => [Key.E],
        PadButton.Start or PadButton.Back => [Key.Escape],
        _ => Way(button),
    };

    private static Key[] Way(PadButton button) => button switch
    {
        PadButton.Left => [Key.Left],
        PadButton.Right => [Key.Right],
        PadButton.Up => [Key.Up],
        PadButton.Down => [Key.Down],
        _ => [],
    };
}
