using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Quorvale.Engine;

namespace ONDEX.Internal;

/// <summary>
/// The machine's side of the clients behind <see cref="ONDEXHandler"/>. They call its classes by name, with plain values or one JSON text; what takes longer
/// comes back through <see cref="ONDEXHandler.Receive"/>. Another machine puts its own in the place of the desktop's.
/// </summary>
public abstract class NativeSide
{
    /// <summary>What the classes of one machine share.</summary>
    public static NativeSide Current => Game.Current.Find<NativeSide>() ?? Game.Service<Quorvale.DesktopSide>();

    /// <returns>The answer, where it is known at once.</returns>
    public abstract object? Call(string type, string method, params object?[] arguments);

    public static T Ask<T>(string type, string method, params object?[] arguments) => (T)Current.Call(type, method, arguments)!;
}

/// <summary>
/// Records as they cross the bridge: their public fields by name, numbers for enumerations. Unknown names are
/// skipped, missing ones keep their defaults.
/// </summary>
public static class BridgeText
{
    private static readonly JsonSerializerOptions Form = new()
    {
        IncludeFields = true, IgnoreReadOnlyProperties = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepDefaults } },
    };

    public static string Write(object record) => JsonSerializer.Serialize(record, record.GetType(), Form);

    /// <exception cref="JsonException">It is no such record.</exception>
    public static T Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Form) ?? throw new JsonException($"This is no {typeof(T).Name}.");

    /// <summary>A name with nothing behind it says as little as one that is missing.</summary>
    private static void KeepDefaults(JsonTypeInfo record)
    {
        foreach (var field in record.Properties)
            if (field.Set is { } set)
                field.Set = (owner, value) =>
                {
                    if (value != null) set(owner, value);
                };
    }

    /// <summary>Hands an answer to whoever asked last, and to him again if another one comes. Where nobody has asked it is dropped.</summary>
    internal static void Hear<T>(this Action<T>? completion, string text)
    {
        var answer = Read<T>(text);
        completion?.Invoke(answer);
    }

    /// <summary>An empty answer says that there is nothing to tell: whoever waits hears just that.</summary>
    internal static void HearOrNothing<T>(this Action<T?>? completion, string text) where T : class => completion?.Invoke(text == "" ? null : Read<T>(text));
}
