/*
 * Feeds damaged server answers to the client and checks that the lobby and the windows in
 * EveryWindow.All still open without a complaint that contains "Exception:". The test hooks Spoil
 * into the network. For about half of the requests to player routes it takes the backend's own
 * answer, damages one field and hands it on as JSON. Places finds the fields worth damaging, and
 * the second Spoil changes one of them. What was hit is kept in spoilt, which joins the failure
 * message, so that a failing seed shows its damage.
 */
using System.Collections;
using Api;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Somewhere in half of all answers something is missing, stands there twice, or cannot be. He gets in all the same, and everywhere.</summary>
public sealed class SpoiltAnswerTests : IDisposable
{
    private readonly Newcomer player = new();
    private readonly Dictionary<string, int> asked = [];
    private readonly List<string> spoilt = [];

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_window_opens(int seed)
    {
        player.Network.Instead = call => Spoil(call, seed);
        player.ComeIntoLobby();
        foreach (var (name, open) in EveryWindow.All)
        {
            // These show a week that the test itself makes up from what has come.
            if (name is "Promotion" or "Relegation" or "Staying") continue;
            UIFrame.Instance!.HideAll(false);
            UIFrame.Instance.OpenWindow(UIController.UIWindowName.LobbyWindow);
            open();
            player.Network.Advance(0.6);
            player.Game.Enter();
        }
        // If nothing had been spoilt, the check below would pass without having tried anything.
        Assert.NotEmpty(spoilt);
        Assert.True(!player.Complaints.Exists(static each => each.Contains("Exception:")), string.Join('\n', player.Complaints.Concat(spoilt)));
    }

    private HttpAnswer? Spoil(HttpCall call, int seed)
    {
        // From ".../v1/x?a=b" this makes the path "/v1/x" and the query "a=b"; without a question
        // mark the query is empty.
        var address = call.Address[call.Address.IndexOf("/v", StringComparison.Ordinal)..].Split('?');
        var (path, query) = (address[0], address.ElementAtOrDefault(1) ?? "");
        if (Routes.All.FirstOrDefault(each => each.Path == path) is not { Login: Login.Player } route) return null;
        lock (spoilt)
        {
            // The same each time, in whatever order the requests arrive.
            var chance = new Random(path.Aggregate(seed, static (sum, letter) => sum * 31 + letter) + (asked[path] = asked.GetValueOrDefault(path) + 1));
            if (chance.Next(2) == 0) return null;
            var answer = player.Network.Backend.Answer(call.Method, path, query, call.Authorization, call.Body ?? "", call.Number);
            if (answer.Status != 200) return new HttpAnswer(answer.Status, answer.Body);
            var reply = route.Replies.ParseJson(answer.Body);
            if (Places(reply).ToArray() is { Length: > 0 } places) Spoil(places[chance.Next(places.Length)], chance);
            return new HttpAnswer(200, Json.Write(reply));
        }
    }

    private static IEnumerable<(IMessage Owner, FieldDescriptor Field)> Places(IMessage message)
    {
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            // Without it he is new here, and his first lesson begins instead.
            if (message is User && field.Name == "ftue") continue;
            var value = field.Accessor.GetValue(message);
            // Empty values are passed over, so that the damage falls on something the answer
            // really carries.
            if (value is not (null or "" or 0 or 0L or 0f or 0d or false or ICollection { Count: 0 })) yield return (message, field);
            // Of a list only its first message is searched further, and of a map none. Messages
            // from another package are not entered either, though the field that holds them can
            // still be cleared.
            var below = value as IMessage ?? (field is { IsRepeated: true, IsMap: false } && value is IList { Count: > 0 } list ? list[0] as IMessage : null);
            if (below != null && below.Descriptor.File.Package == message.Descriptor.File.Package)
                foreach (var place in Places(below)) yield return place;
        }
    }

    private void Spoil((IMessage Owner, FieldDescriptor Field) place, Random chance)
    {
        var (owner, field) = place;
        spoilt.Add($"{owner.Descriptor.Name}.{field.Name}");
        switch (field.Accessor.GetValue(owner))
        {
            // Places lets no empty list through, so there is a first entry to double. The other
            // half of the time a list falls through to the default and is cleared, as messages and
            // maps are.
            case IList list when chance.Next(2) == 0: list.Add(list[0]); break;
            case string: field.Accessor.SetValue(owner, "odd"); break;
            case int: field.Accessor.SetValue(owner, chance.Next(2) == 0 ? -1 : int.MaxValue); break;
            case long: field.Accessor.SetValue(owner, chance.Next(2) == 0 ? -1 : long.MaxValue); break;
            default: field.Accessor.Clear(owner); break;
        }
    }
}
