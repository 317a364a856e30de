using Google.Protobuf;

namespace Api;

/// <summary>
/// The form that messages have over HTTP. Members that the schema doesn't know are passed over, so that games and
/// backends of different versions can talk.
/// </summary>
public static class Json
{
    static readonly JsonFormatter formatter = new(JsonFormatter.Settings.Default);
    static readonly JsonParser parser = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));

    public static string Write(IMessage message) => formatter.Format(message);

    public static TMessage Read<TMessage>(string text) where TMessage : IMessage, new() => parser.Parse<TMessage>(text);
}
