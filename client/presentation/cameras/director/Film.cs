namespace Quorvale;

/// <summary>One ball, as it is filmed: its scenes, and what has been shown already. It begins when the bowler is ready, and is gone with the ball.</summary>
internal sealed class Film(UniCamController director)
{
    public StrokeScene Stroke { get; } = new(director);
    public MissScene Miss { get; } = new(director);
    public CatchScene Catch { get; } = new(director);
    public RopeScene Rope { get; } = new(director);
    public BoardScene Board { get; } = new(director);
    public FieldScene Field { get; } = new(director);
    public ThrowScene Throw { get; } = new(director);
    public Cutter Cutter { get; } = new(director);

    /// <summary>The ball has left the bat, or the stumps.</summary>
    public bool IsHit { get; set; }

    /// <summary>One looks at those to whom the ball has come, or has looked at them.</summary>
    public bool IsAmongJoy { get; set; }

    /// <summary>In whose face one has looked last.</summary>
    public Character? LastFace { get; set; }
}
