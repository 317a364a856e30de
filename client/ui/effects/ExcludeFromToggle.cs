using Quorvale.Engine;

namespace Quorvale;

/// <summary>Marks an object that a group's switch leaves as it is.</summary>
public sealed class ExcludeFromToggle : Component;
