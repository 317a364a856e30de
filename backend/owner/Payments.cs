using System.Globalization;
using System.Text;
using Api;

namespace Quorvale.Backend;

/// <summary>What services outside tell the owner, and he this backend: of payments that were made there, and of accounts that shall go.</summary>
internal static class Payments
{
    private const string Booked = "payments", Deleted = "deleted accounts";
    private const int MostGems = 100_000, Done = 0, CodeLength = 12;

    /// <summary>What was paid for comes by letter. A transaction counts once, however often it is told.</summary>
    public static PaymentNotificationResponse Book(Call call, PaymentNotificationRequest request)
    {
        if (request.TxnId is not { Length: > 0 and <= 100 }) throw new Refusal(400, "A PAYMENT HAS A NUMBER: txn_id");
        if (request.PointAmount is < 1 or > MostGems) throw new Refusal(400, $"A PAYMENT BRINGS 1 TO {MostGems} GEMS: point_amount");
        if (call.Store.Bytes("", Booked, request.TxnId) == null)
        {
            var player = OwnersBook.Player(call, request.Uid);
            Mail.Send(call, player.Id, $"payment_{request.TxnId}", "Gems_Pack_1", "THANK YOU", "This is what you paid for.",
                [Mail.Money("gems", request.PointAmount)]);
            call.Store.Put("", Booked, request.TxnId, Encoding.UTF8.GetBytes(player.Id));
        }
        return new PaymentNotificationResponse { Timestamp = call.Now, Nonce = request.Nonce, Result = Done };
    }

    /// <summary>Whoever has asked another service to forget him can look there what has come of it.</summary>
    public static UserDeletionResponse Delete(Call call, UserDeletionRequest request)
    {
        var player = OwnersBook.Player(call, request.UserId);
        var code = CodeLetters.Draw(call.Random, CodeLength);
        Profiles.Forget(call, player.Id);
        call.Store.Put("", Deleted, code, BitConverter.GetBytes(call.Now));
        return new UserDeletionResponse { Url = $"{Routes.DeletionPage}?code={code}", ConfirmationCode = code };
    }

    public static string Show(Server server, string code) => server.Do("", call => call.Store.Bytes("", Deleted, code)) is { } time
        ? $"This account and all that belonged to it was deleted on {DateTimeOffset.FromUnixTimeSeconds(BitConverter.ToInt64(time)).ToString("d MMMM yyyy", CultureInfo.InvariantCulture)}."
        : "Nothing was deleted under this code.";
}
