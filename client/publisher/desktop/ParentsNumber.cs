/*
 * Keeps a number of four to eight digits as a salted hash in Preferences and lets a purchase go on
 * only when it is typed again. Ask is the gate for purchases: it opens a form and hands the typed
 * word to the ParentalControlClient. Call serves the requests to bind, verify and unbind.
 * Verifying and unbinding both go through Check, which shares one count of wrong guesses between
 * them.
 */
using System.Security.Cryptography;
using System.Text;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A grown-up's number, which is asked for before anything is bought that would cost money. It lies on this computer, and only what was made of it:
/// whoever plays here as another team meets the same grown-up.
/// </summary>
internal sealed class ParentsNumber : INativeClass
{
    public const int Least = 4, Most = 8;
    internal const string Key = "ParentsNumber";
    /// <summary>
    /// Rounds is not stored beside the hash, so changing it would make a number that is already
    /// kept fail its check. Pause is in seconds.
    /// </summary>
    private const int Rounds = 210_000, Tries = 5, Pause = 60;

    /// <summary>Wrong guesses since the last right one.</summary>
    private int wrong;
    private double lastWrong;

    public static bool IsSet => Preferences.Has(Key);

    public static bool IsNumber(string text) => text.Length is >= Least and <= Most && text.All(char.IsAsciiDigit);

    /// <summary>Asks for the number where there is one. Closing the question is a no.</summary>
    public static void Ask(Action<bool> answered)
    {
        // Without a number the answer is yes, given before Ask returns; otherwise it comes later,
        // from the form.
        if (!IsSet)
        {
            answered(true);
            return;
        }
        var canvas = new Canvas("Parents", Overlays.Form);
        canvas.Persist();
        var form = new WordForm(canvas, "parents' number", "shield", "GO ON", Most, IsNumber) { IsSecret = true };
        form.Open("ASK YOUR PARENTS", "This would cost money elsewhere. They have chosen a number for it.",
            word => ONDEXHandler.ParentalControlClient.VerifyOtp("", word, result =>
        {
            // Closing the form has already answered no. A check that ends after that must not
            // answer a second time.
            if (canvas.IsDestroyed) return;
            if (!result.IsSuccess)
            {
                // The form stays open for another try, and nothing is answered yet.
                form.Refuse(result.message);
                return;
            }
            canvas.Destroy();
            answered(true);
        }), () =>
        {
            canvas.Destroy();
            answered(false);
        });
    }

    public object? Call(string method, object?[] with)
    {
        // The number is the last argument, whatever stands before it; a call without arguments
        // gives an empty text.
        var number = (string)with.LastOrDefault("")!;
        switch (method)
        {
            case "retrieveMobileNumInfo":
                ONDEXHandler.Send("RetrieveMobileNumInfoResult",
                    new OnRetrieveMobileNumInfoResult { resultCode = IsSet ? ErrorCode.Success : ErrorCode.BindingInfoNotFound });
                break;
            case "getOTP":
                ONDEXHandler.Send("GetOtpResult", new BaseResult { resultCode = ErrorCode.SendOtpFailed, message = "THIS COMPUTER REACHES NO TELEPHONE" });
                break;
            case "verifyOTP": ONDEXHandler.Send("VerifyOtpResult", Check(number)); break;
            case "bindOrUpdateMobileNum": ONDEXHandler.Send("BindOrUpdateMobileNumResult", Bind(number)); break;
            case "unBindMobileNum": ONDEXHandler.Send("UnBindMobileNumResult", Unbind(number)); break;
        }
        return null;
    }

    /// <summary>Salt, and what was made of the number.</summary>
    private static string[] Kept => Preferences.GetText(Key).Split('|');

    /// <summary>The first number holds at once; another one needs the old one to be taken away.</summary>
    private static BaseResult Bind(string number)
    {
        if (IsSet) return new() { resultCode = ErrorCode.UserBound, message = "THERE IS A NUMBER ALREADY" };
        if (!IsNumber(number)) return new() { resultCode = ErrorCode.InvalidParameter, message = $"{Least} TO {Most} DIGITS, PLEASE" };
        // A fresh salt for each binding makes the same number leave a different hash. Hex digits
        // never contain the "|" that parts the two, so Kept splits into exactly two pieces.
        var salt = RandomNumberGenerator.GetBytes(16);
        Preferences.Set(Key, $"{Convert.ToHexString(salt)}|{Hide(number, salt)}");
        Preferences.Save();
        return new();
    }

    private BaseResult Unbind(string number)
    {
        // A wrong number here counts towards the same limit as one typed for a purchase.
        var result = Check(number);
        if (!result.IsSuccess) return result;
        Preferences.Delete(Key);
        Preferences.Save();
        return result;
    }

    private BaseResult Check(string number)
    {
        // Anything but two parts means that no number is kept.
        if (Kept is not [var salt, var hidden]) return new() { resultCode = ErrorCode.BindingInfoNotFound };
        // During the pause even the right number is refused, and lastWrong stays put, so asking
        // again does not lengthen the wait.
        if (wrong >= Tries && Time.RealNow < lastWrong + Pause)
            return new() { resultCode = ErrorCode.RequestExceedsLimit, message = "TOO MANY TRIES. PLEASE WAIT A MINUTE." };
        if (CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(hidden), Encoding.ASCII.GetBytes(Hide(number, Convert.FromHexString(salt)))))
        {
            wrong = 0;
            return new();
        }
        (wrong, lastWrong) = (Time.RealNow < lastWrong + Pause ? wrong + 1 : 1, Time.RealNow);
        // Wrong guesses at seconds 0, 10, 20, 30 and 40 bring the count to 5 and block until
        // second 100. A wrong guess from then on starts again at 1, as does any that comes a
        // minute or more after the last.
        return new() { resultCode = ErrorCode.VerifyOtpFailed, message = "THIS IS ANOTHER NUMBER" };
    }

    private static string Hide(string number, byte[] salt) =>
        Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(number, salt, Rounds, HashAlgorithmName.SHA256, 32));
}
