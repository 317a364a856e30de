using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>What one small thing that flies looks like. All shapes share one picture, so that they are drawn in one go.</summary>
public enum SpriteShape { Solid, Spot, Star, Ring, Smoke, Flame, Band, Spark, Paper, Streamer }
