namespace Quorvale;

/// <summary>Says under which id a screen opens whose class is called otherwise.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OpensAsAttribute(string id) : Attribute
{
    public string Id { get; } = id;
}
