namespace Quorvale;

/// <summary>Opens the window in which the bowling side places its field, or closes it.</summary>
public sealed class CustomFieldWindowSignal : ASignal<int>
{
    public const int Outdoor = 0, Closed = 1, Indoor = 2;
}
