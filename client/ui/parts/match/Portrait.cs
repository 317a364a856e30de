namespace Quorvale;

/// <summary>The face of a legend in a match: whoever plays for the other side wears red.</summary>
public static class Portrait
{
    public static string Of(CharacterId who, bool isOurs) => (isOurs ? "face_" : "rival_") + who;
}
