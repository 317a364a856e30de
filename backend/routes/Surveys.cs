using System.Net;
using System.Text;
using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>
/// What players think. The game asks them; for others a page lies here and opens in the browser. Its address holds a key of the player's own, so that
/// nobody answers for somebody else. Who has answered finds it in his record, and may open the letter that asked him.
/// </summary>
internal static class Surveys
{
    public const string Page = "/survey";

    private const string Key = "survey", Kind = "survey answers";

    public static SurveyDetailsReply List(Call call, Asked asked)
    {
        var survey = call.Data.Survey;
        var key = call.Server.Tokens.Issue(call.PlayerId, "", [], Key, survey.Id, call.Now);
        return new SurveyDetailsReply
        {
            Details =
            {
                new SurveyData
                {
                    Title = survey.Title,
                    RewardItems = new SERewardsType { Currency =
                        { new SurveyRewards { Id = "gems", Type = "gems", Unit = survey.Gems, DisplayName = "GEMS" } } },
                    Body = new SEBody
                    {
                        SPopupText = survey.Title, SThanksPopupText = survey.Thanks, SUrl = $"{Page}?uid={{0}}&key={key}",
                        Questions = { survey.Questions.Select(static each => new Api.SurveyQuestion { Text = each.Text, Answers = { each.Answers } }) },
                    },
                },
            },
        };
    }

    /// <summary>Only who has answered gets what the letter promises. From then on his record says that he has it.</summary>
    public static void Claim(Call call)
    {
        if (!IsAnswered(call)) throw new Refusal(403, "ANSWER THE QUESTIONS FIRST");
        call.Player.GSurvey[call.Data.Survey.Id] = true;
    }

    /// <summary>The same prize as in the letter that asks, and once: the letter is gone then.</summary>
    public static ClaimSurveyRewardsReply Reward(Call call, ClaimSurveyRewardsRequest request)
    {
        if (request.Uid != "" && request.Uid != call.PlayerId) throw new Refusal(403, "THIS IS SOMEBODY ELSE'S PRIZE");
        return new ClaimSurveyRewardsReply
        {
            Reward = Inbox.Claim(call, new ClaimInboxRewardsRequest { Ids = { call.Data.Letters.Where(static letter => letter.Type == InboxMessageCategory.Survey)
                .Select(static letter => letter.Id).Take(1) } }),
            Success = true,
        };
    }

    public static bool IsAnswered(Call call) => call.Player.GSurvey.ContainsKey(call.Data.Survey.Id);

    /// <summary>The page with the questions, or with thanks once they have been answered.</summary>
    /// <param name="answers">What the form has sent; nothing while it is only looked at.</param>
    public static string Show(Server server, string query, string? answers)
    {
        var key = Values(query).GetValueOrDefault("key", "");
        if (server.Tokens.Check(key, Key, server.Now) is not { } who) return Frame("This page is too old. Open it from the game again.");
        return server.Do(who.PlayerId, call =>
        {
            var survey = call.Data.Survey;
            if (answers != null && !IsAnswered(call))
            {
                var given = Values(answers);
                var chosen = survey.Questions.Select((question, i) => int.TryParse(given.GetValueOrDefault($"q{i}"),
                    out var answer) && answer >= 0 && answer < question.Answers.Length ? answer : -1).ToArray();
                if (chosen.Contains(-1)) return Frame("Please answer all of them.", Form(survey, key));
                Keep(call, chosen);
            }
            return IsAnswered(call) ? Frame(survey.Thanks) : Frame(survey.Text, Form(survey, key));
        });
    }

    /// <summary>From inside the game. What was answered once stays.</summary>
    public static Empty Answer(Call call, SurveyAnswersRequest request)
    {
        var questions = call.Data.Survey.Questions;
        if (request.Chosen.Count != questions.Length || request.Chosen.Where((answer, i) => answer < 0 || answer >= questions[i].Answers.Length).Any())
            throw new Refusal(400, "PLEASE ANSWER ALL OF THEM");
        if (!IsAnswered(call)) Keep(call, request.Chosen);
        return new Empty();
    }

    private static void Keep(Call call, IReadOnlyList<int> chosen)
    {
        foreach (var (question, answer) in call.Data.Survey.Questions.Zip(chosen)) Figures.Count(call, Figures.Asked + question.Text, question.Answers[answer]);
        call.Store.Put(call.PlayerId, Kind, call.Data.Survey.Id, Encoding.UTF8.GetBytes(string.Join(',', chosen)));
        call.Player.GSurvey[call.Data.Survey.Id] = false;
    }

    private static string Form(SurveyTable survey, string key) => $"""<form method="post" action="{Page}?key={WebUtility.UrlEncode(key)}">"""
        + string.Concat(survey.Questions.Select(static (question, i) =>
        $"<fieldset><legend>{WebUtility.HtmlEncode(question.Text)}</legend>" + string.Concat(question.Answers.Select((answer, j) =>
            $"""<label><input type="radio" name="q{i}" value="{j}" required> {WebUtility.HtmlEncode(answer)}</label>""")) + "</fieldset>"))
        + "<button>SEND</button></form>";

    private static string Frame(string text, string form = "") => $$"""
        <!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Quorvale</title>
        <style>body{font:18px sans-serif;max-width:640px;margin:40px auto;padding:0 20px;background:#1d4fb8;color:#fff}fieldset{background:#fff4de;color:#14224f;border:0;border-radius:16px;margin:18px 0;padding:18px}
        legend{font-weight:bold;background:#ffc629;border-radius:10px;padding:6px 14px}label{display:block;padding:6px}button{font:bold 24px sans-serif;background:#4bbf2f;border:0;border-radius:14px;padding:14px 44px}</style>
        <h1>Quorvale</h1><p>{{WebUtility.HtmlEncode(text)}}</p>{{form}}</html>
        """;

    private static Dictionary<string, string> Values(string text)
    {
        var values = new Dictionary<string, string>();
        foreach (var pair in text.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries).Take(50))
            if (pair.IndexOf('=') is > 0 and var cut) values.TryAdd(pair[..cut], WebUtility.UrlDecode(pair[(cut + 1)..]));
        return values;
    }
}
