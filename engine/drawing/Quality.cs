namespace Quorvale.Engine;

public enum Quality { Low, Medium, High, Ultra }

/// <param name="Shadows">Width of the sun's shadow map; 0 leaves round shadows under the figures.</param>
/// <param name="Samples">Points looked at for each pixel, for smooth edges.</param>
/// <param name="NearFigures">Metres up to which figures show all their triangles.</param>
/// <param name="Crowd">Share of the spectators that stand there as figures.</param>
internal sealed record QualityLevel(int Shadows, int Samples, float NearFigures, bool IsPlain, float Crowd)
{
    private static readonly QualityLevel[] Levels =
    [
        new(0, 1, 7, true, 0), new(1024, 1, 14, false, 0.5f), new(2048, 4, 25, false, 1), new(4096, 8, 60, false, 1),
    ];

    public static QualityLevel Of(Quality quality) => Levels[(int)quality];
}
