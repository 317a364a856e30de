namespace Quorvale.Engine;

/// <summary>What lies on the graphics card, told by those who put it there. Without a card the processor's own memory holds it.</summary>
public static class CardMemory
{
    private static readonly long[] Bytes = new long[Enum.GetValues<CardUse>().Length];

    public static long All => Bytes.Sum();

    public static long Of(CardUse use) => Bytes[(int)use];

    internal static void Take(CardUse use, long bytes) => Bytes[(int)use] += bytes;
    internal static void GiveBack(CardUse use, long bytes) => Bytes[(int)use] -= bytes;
}

public enum CardUse { WidgetPages, LargeWidgets, Meshes, CameraPictures, SmoothEdges, Paintings, Shadows }
