namespace Quorvale.Engine;

public enum Quality { Low, Medium, High, Ultra }

/// <param name="Shadows">Width of the sun's shadow map; 0 leaves round shadows under the figures.</param>
/// <param name="Samples">Points looked at for each pixel, for smooth edges.</param>
/// <param name="NearFigures">Metres up to which figures show all their triangles.</param>
/// <param name="IsPlain">Lit at the corners of the triangles only.</param>
/// <param name="IsEasy">One piece of crowd for all, and fewer looks at the shadow map.</param>
/// <param name="Portrait">Whoever fills so much of the picture's height is painted as finely as elsewhere: one looks at him.
/// Where there is no graphics card he costs more than three times as much then.</param>
/// <param name="Glows">Light spills from what shines.</param>
internal sealed record QualityLevel(int Shadows, int Samples, float NearFigures, bool IsPlain = false, bool IsEasy = false,
    float Portrait = 0.37f, bool Glows = false)
{
    private static readonly QualityLevel[] Levels =
    [
        new(0, 1, 9, IsPlain: true, IsEasy: true, Portrait: 0.67f), new(1024, 1, 13, IsEasy: true),
        new(2048, 4, 25, Glows: true), new(4096, 8, 32, Glows: true),
    ];

    public static QualityLevel Of(Quality quality) => Levels[(int)quality];
}
