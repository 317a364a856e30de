using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What players are asked after a match that they liked, or did not. It comes as a text from whoever runs the game, who may leave out any part of it.
/// </summary>
public sealed record FunFeedbackData(FunFeedbackSide? Positive = null, FunFeedbackSide? Negative = null)
{
    private static readonly JsonSerializerOptions Reading = new() { PropertyNameCaseInsensitive = true, RespectNullableAnnotations = true };

    /// <summary>Nothing where nobody asks, or where nobody could read the question.</summary>
    public static FunFeedbackData? Read(string text)
    {
        if (text.Length == 0) return null;
        try { return JsonSerializer.Deserialize<FunFeedbackData>(text, Reading); }
        catch (JsonException error)
        {
            Log.Warn($"The questions after a match cannot be read: {error.Message}");
            return null;
        }
    }
}

/// <param name="Progression">Whoever has fewer trophies than a row says is asked its questions.</param>
public sealed record FunFeedbackSide(string Title = "", string Description = "", FunFeedbackStep?[]? Progression = null)
{
    public FunFeedbackQuestion[] QuestionsFor(int trophies) =>
        [.. (Array.Find(Progression ?? [], step => step?.TrophyVal > trophies)?.Questions ?? []).OfType<FunFeedbackQuestion>()];
}

public sealed record FunFeedbackStep(int TrophyVal, FunFeedbackQuestion?[]? Questions = null);

/// <param name="Key">What is told when it is ticked.</param>
public sealed record FunFeedbackQuestion(string Question = "", string Key = "");

/// <summary>Two thumbs beside the result. Whoever raises one may say why, once.</summary>
public sealed class FunFeedbackPanel : Column
{
    private const int Rows = 4;

    private readonly FunFeedbackData data;
    private readonly KeyButton like, dislike;

    private FunFeedbackPanel(SceneObject parent, FunFeedbackData data) : base(parent, "fun feedback")
    {
        this.data = data;
        Gap = 16;
        _ = new Label(this, "GOOD\nMATCH?", Style.Tag, Colour.White) { Outline = 5, Align = Align.Centre };
        like = new KeyButton(this, "like", () => Ask(isLike: true)) { Name = "like" };
        dislike = new KeyButton(this, "like-down", () => Ask(isLike: false)) { Name = "dislike" };
    }

    /// <summary>No thumbs where there is nothing to ask.</summary>
    public static FunFeedbackPanel? Over(SceneObject parent) =>
        FunFeedbackData.Read(RemoteConfigService.Instance.RemoteConfigData.FeedbackData) is { Positive: not null, Negative: not null } data
            ? new FunFeedbackPanel(parent, data) : null;

    private void Ask(bool isLike)
    {
        var side = (isLike ? data.Positive : data.Negative)!;
        var questions = side.QuestionsFor(UserSession.Instance.Trophy).Take(Rows).ToArray();
        var sheet = new Widget(Parent, "why") { Place = Place.Fill() };
        _ = new Veil(sheet);
        var popup = new PopupFrame(sheet, side.Title.ToUpperInvariant(), 920, 330 + 84 * questions.Length, sheet.Destroy);
        _ = new Label(popup, side.Description, Style.Body, Colour.Quiet) { Place = Place.Top(92, 800) };
        var ticks = new Toggle[questions.Length];
        Button submit = null!;
        for (var i = 0; i < questions.Length; i++)
        {
            _ = new Label(popup, questions[i].Question, Style.Label) { Place = Place.TopLeft(64, 170 + 84 * i, 640, 60), Align = Align.Left };
            ticks[i] = new Toggle(popup, changed: _ => submit.IsEnabled = ticks.Any(static tick => tick.IsOn), name: questions[i].Key)
                { Place = Place.TopRight(64, 170 + 84 * i) };
        }
        submit = new Button(popup, "SUBMIT", () =>
        {
            sheet.Destroy();
            OnSubmit(isLike, [.. Enumerable.Range(0, Rows).Select(i => i < ticks.Length && ticks[i].IsOn ? questions[i].Key : null)]);
        }, Role.Primary) { Place = Place.Bottom(44), IsEnabled = questions.Length == 0 };
    }

    /// <summary>What was chosen stays bright, and nobody is asked again.</summary>
    private void OnSubmit(bool isLike, string?[] reasons)
    {
        AnalyticsDetail.FunFeedback(isLike, reasons);
        (like.TakesInput, dislike.TakesInput) = (false, false);
        (isLike ? dislike : like).FadeTo(0.2f, 0.3f);
        (isLike ? like : dislike).Punch(1.25f, 0.3f);
    }
}
