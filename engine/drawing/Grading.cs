using System.Numerics;

namespace Quorvale.Engine;

/// <summary>The mood of a place: how all that one sees of it is coloured in the end. Several lie over each other.</summary>
/// <param name="Dark">Multiplies what is dark.</param>
/// <param name="Bright">Multiplies what is bright.</param>
/// <param name="Depth">How much darker the dark becomes and how much brighter the bright: 0 leaves both.</param>
/// <param name="Colour">0 is grey, 1 as it is.</param>
public sealed record Grading(Vector3 Dark, Vector3 Bright, float Depth = 0, float Colour = 1)
{
    public static readonly Grading None = new(Vector3.One, Vector3.One);

    public Grading Over(Grading? other) =>
        other is null ? this : new Grading(Dark * other.Dark, Bright * other.Bright, Depth + other.Depth, Colour * other.Colour);

    public Grading Towards(Grading other, float share) => new(Vector3.Lerp(Dark, other.Dark, share), Vector3.Lerp(Bright, other.Bright, share),
        float.Lerp(Depth, other.Depth, share), float.Lerp(Colour, other.Colour, share));

    internal void GiveTo(ShaderProgram program)
    {
        program.Set(program.Place("gradeDark"), new Vector4(Dark, Depth));
        program.Set(program.Place("gradeBright"), new Vector4(Bright, Colour));
    }
}
