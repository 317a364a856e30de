/*
 * Spoils protobuf messages on their way out of one game, to show how the rest bears lost, doubled,
 * late, reordered or senseless input. Hear takes an envelope and yields what is delivered in its
 * place, with a delay beside each; when the content is to change, Oddities picks one field by
 * reflection and writes an odd value into it. Oddities can also fill a whole message or make raw
 * bytes by itself. Between calls the seeded random source and one held message are kept, so
 * envelopes must be passed in the order spoken.
 */
using Api;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Quorvale.Tests.Network;

/// <summary>
/// What somebody says in a match reaches the backend altered: it is lost, comes twice, late or after the next one, or holds something else. So does a
/// game that was changed. His own game knows nothing of it.
/// </summary>
/// <param name="whose">The game that is not heard as it speaks.</param>
public sealed class Altered(Engine.Game whose, int seed)
{
    private static readonly HashSet<Envelope.MessageOneofCase> OfMatch =
    [
        Envelope.MessageOneofCase.TeamData, Envelope.MessageOneofCase.OverLimit, Envelope.MessageOneofCase.Decision, Envelope.MessageOneofCase.BowlerInfo,
        Envelope.MessageOneofCase.BatsmenInfo, Envelope.MessageOneofCase.FieldPreset, Envelope.MessageOneofCase.BowlingData,
        Envelope.MessageOneofCase.BattingData, Envelope.MessageOneofCase.RunningBwWicketData, Envelope.MessageOneofCase.ScoreBroadcastData,
        Envelope.MessageOneofCase.UpdatePitchMarkerPosition, Envelope.MessageOneofCase.UpdateStrikerPosition, Envelope.MessageOneofCase.TauntData,
        Envelope.MessageOneofCase.EmotesData, Envelope.MessageOneofCase.CheckPoint, Envelope.MessageOneofCase.GenericData,
    ];

    /// <summary>
    /// Draws depend on the seed and on the order of this game's messages, so a failure comes back
    /// only if the game says the same again.
    /// </summary>
    private readonly Random random = new(seed);

    /// <summary>On some lines hardly anything comes through as it was, on others all but one kind of message does.</summary>
    private readonly int percent = new[] { 2, 10, 40, 100 }[seed % 4];
    /// <summary>
    /// Seeds 3, 7, 11 and so on go through the kinds of the set and alter the chosen one whenever
    /// it comes: for seed 7, 7 / 4 is 1, which takes the element at index 1.
    /// </summary>
    private readonly Envelope.MessageOneofCase? only = seed % 4 == 3 ? OfMatch.ElementAt(seed / 4 % OfMatch.Count) : null;
    /// <summary>
    /// At most one message waits here, for the next one from the same game; if none follows, it is
    /// never delivered.
    /// </summary>
    private Envelope? held;

    /// <summary>What was done, for whoever looks for the cause.</summary>
    public List<string> Done { get; } = [];

    /// <summary>
    /// Nothing is drawn, noted or held until the caller enumerates the result, and it must do so to
    /// the end, where a held message comes out.
    /// </summary>
    public IEnumerable<(Envelope What, double Late)> Hear(Engine.Game from, Envelope said)
    {
        // Taken out before the draw, since the message now spoken may be put on hold itself; the
        // older one still goes out below.
        var after = from == whose ? held : null;
        if (after != null) held = null;
        // The draw stands last, so messages that may not be altered use up no random number. At 10
        // percent, draws 0 to 9 alter the message and 10 to 99 let it through.
        if (from != whose || !OfMatch.Contains(said.MessageCase) || only != null && only != said.MessageCase || random.Next(100) >= percent) yield return (said, 0);
        else
        {
            var before = said.ToString();
            // Draws 4 to 7 all fall to the default, so half of the alterations change the content.
            switch (random.Next(8))
            {
                case 0:
                    Done.Add($"lost {before}");
                    // The sender believes that it has arrived.
                    yield return (new Envelope { AckId = said.AckId, SentTimestamp = said.SentTimestamp, Ack = new Ack() }, 0);
                    break;
                case 1:
                    Done.Add($"twice {before}");
                    yield return (said, 0);
                    // A copy, so that the later timestamp does not reach the first delivery, which
                    // may still be in use.
                    var again = said.Clone();
                    again.SentTimestamp++;
                    yield return (again, random.NextDouble());
                    break;
                case 2:
                    Done.Add($"late {before}");
                    yield return (said, random.NextDouble() * 6);
                    break;
                case 3:
                    Done.Add($"held {before}");
                    held = said;
                    break;
                default:
                    // Works on the envelope itself, which is why its text was taken beforehand.
                    Oddities.Change(said, random);
                    Done.Add($"{before} => {said}");
                    yield return (said, 0);
                    break;
            }
        }
        if (after != null) yield return (after, 0);
    }
}

/// <summary>Messages with values that somebody may find funny.</summary>
public static class Oddities
{
    public static readonly string[] Words =
        ["", "0", "-1", "tour_1", "coins_1", "gems_4", "Revav", "top_scorer_61", "' OR 1=1 --", "../../players.db", "\ud83c\udfcf",
            new('x', 5000), "null", "gift_coins", "1e999", "\0"];

    /// <summary>
    /// These stay ints, because the reflection setter takes a boxed value of exactly the field's
    /// type.
    /// </summary>
    public static readonly int[] Numbers = [0, 1, -1, 2, 7, 100, int.MaxValue, int.MinValue, 65536];

    /// <summary>One value somewhere in the message is another one.</summary>
    public static void Change(Envelope envelope, Random random)
    {
        // Finds the one field of the oneof that is set; an envelope with none would fail here.
        // Acknowledgement number and timestamp lie outside it and keep their values.
        var place = Envelope.Descriptor.Oneofs[0].Accessor.GetCaseFieldDescriptor(envelope);
        var all = Leaves((IMessage)place.Accessor.GetValue(envelope)).ToArray();
        if (all.Length == 0) return;
        var (message, field) = all[random.Next(all.Length)];
        if (!field.IsRepeated) field.Accessor.SetValue(message, Value(field, random, 0));
        else if (field.Accessor.GetValue(message) is System.Collections.IList list)
            switch (random.Next(3))
            {
                // An empty list fails both guards and falls to the default, so it always gains an
                // entry.
                case 0 when list.Count > 0: list.RemoveAt(random.Next(list.Count)); break;
                case 1 when list.Count > 0: list[random.Next(list.Count)] = Value(field, random, 0); break;
                default: list.Add(Value(field, random, 0)); break;
            }
    }

    /// <summary>
    /// Lists the places where a value can be set. A message that is present is not a place itself
    /// but is searched further; an absent one is a place, and a list is both: the list itself, then
    /// the fields of the messages in it.
    /// </summary>
    private static IEnumerable<(IMessage Message, FieldDescriptor Field)> Leaves(IMessage message)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            if (field.IsMap) continue;
            var value = field.Accessor.GetValue(message);
            if (value is not IMessage) yield return (message, field);
            foreach (var part in value is IMessage inner ? [inner] : value is System.Collections.IList list ? list.OfType<IMessage>() : [])
                foreach (var leaf in Leaves(part))
                    yield return leaf;
        }
    }

    public static T Filled<T>(T message, Random random) where T : IMessage => (T)Fill(message, random, 0);

    /// <summary>Any fields, with any values.</summary>
    private static IMessage Fill(IMessage message, Random random, int depth)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // A field of a oneof must survive both draws, 2/3 times 1/12, or one time in eighteen;
            // a later one that is set pushes out an earlier one.
            if (field.IsMap || random.Next(3) == 0 || field.ContainingOneof != null && random.Next(12) > 0) continue;
            // Ends the recursion for types that contain themselves: messages are nested at most
            // three deep below the outermost one.
            if (field.FieldType == FieldType.Message && depth > 2) continue;
            if (!field.IsRepeated) field.Accessor.SetValue(message, Value(field, random, depth));
            else if (field.Accessor.GetValue(message) is System.Collections.IList list)
                for (var i = random.Next(4); i > 0; i--) list.Add(Value(field, random, depth));
        }
        return message;
    }

    /// <summary>
    /// The type returned must match the field. The cast to long comes before the multiplication, so
    /// int.MinValue times itself gives 2 to the 62nd and does not wrap. Enum numbers from -2 to 19
    /// may have no name, and the unwrapped arm must precede the general one for messages.
    /// </summary>
    private static object Value(FieldDescriptor field, Random random, int depth) => field.FieldType switch
    {
        FieldType.String => Pick(random, Words),
        FieldType.Bool => random.Next(2) == 0,
        FieldType.Float => Pick(random, [0f, 1, -1, 0.5f, 1e30f, float.NaN, float.PositiveInfinity]),
        FieldType.Double => Pick(random, [0d, 1, -1, 1e300, double.NaN]),
        FieldType.Int64 or FieldType.SInt64 or FieldType.SFixed64 => (long)Pick(random, Numbers) * Pick(random, Numbers),
        FieldType.UInt64 or FieldType.Fixed64 => (ulong)random.NextInt64(),
        FieldType.UInt32 or FieldType.Fixed32 => (uint)random.Next(),
        FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, random.Next(-2, 20)),
        FieldType.Bytes => ByteString.CopyFrom(Noise(random)),
        FieldType.Message when Unwrapped(field.MessageType, random) is { } plain => plain,
        FieldType.Message => Fill(field.MessageType.Parser.ParseFrom([]), random, depth + 1),
        _ => Pick(random, Numbers),
    };

    /// <summary>Numbers and texts that may be missing are plain values in the generated classes.</summary>
    private static object? Unwrapped(MessageDescriptor type, Random random) => type.FullName switch
    {
        "google.protobuf.Int32Value" => Pick(random, Numbers),
        "google.protobuf.Int64Value" => (long)Pick(random, Numbers),
        "google.protobuf.BoolValue" => random.Next(2) == 0,
        "google.protobuf.StringValue" => Pick(random, Words),
        "google.protobuf.FloatValue" => 1f,
        "google.protobuf.DoubleValue" => 1d,
        // JSON knows no others.
        "google.protobuf.Timestamp" => new Google.Protobuf.WellKnownTypes.Timestamp { Seconds = random.Next() },
        "google.protobuf.UInt32Value" => (uint)random.Next(),
        _ => null,
    };

    /// <summary>
    /// Between 1 and 1199 bytes, never none.
    /// </summary>
    public static byte[] Noise(Random random)
    {
        var bytes = new byte[random.Next(1, 1200)];
        random.NextBytes(bytes);
        return bytes;
    }

    public static T Pick<T>(Random random, T[] values) => values[random.Next(values.Length)];
}
