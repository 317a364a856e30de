using Quorvale.Engine;

namespace Quorvale;

/// <summary>Marks a camera whose field of view follows the window.</summary>
public sealed class CameraFOVHandler : Component;
