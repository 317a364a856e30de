/*
 * Checks the panel that asks after a match whether it was fun, and the data its questions come
 * from. The first test works the panel through a headless game and reads the one row it queues.
 * The others feed FunFeedbackData and FunFeedbackSide directly with incomplete, broken and stepped
 * questions.
 */
using System.Text.Json;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Was that match fun, and why?</summary>
public sealed class FunFeedbackTests
{
    [Fact]
    public void Who_raises_a_thumb_ticks_his_reasons_and_is_asked_once()
    {
        using var game = HeadlessHost.Start();
        RemoteConfigService.Instance.InitialiseServices();
        var sheet = new Canvas("Result");
        FunFeedbackPanel.Over(sheet)!.Place = Place.Left(48);
        game.Advance();
        game.Press("dislike");
        game.Advance(0.5);
        // A thumb alone is not enough: SUBMIT cannot be pressed until a reason is ticked.
        Assert.Throws<InvalidOperationException>(() => game.Press("SUBMIT"));
        game.Press("unclear");
        game.Press("too_long");
        // The second press takes the tick away again, so only too_long is left to be sent.
        game.Press("unclear");
        game.Press("SUBMIT");
        game.Advance(0.5);
        var row = JsonDocument.Parse(Assert.Single(CustomAnalyticsService.Instance.Pending)).RootElement;
        Assert.Equal(["feedback_event", "Dislike", "too_long"],
            new[] { "tb_name", "FeedbackState", "FeedbackKey_3" }.Select(column => row.GetProperty(column).GetString()!));
        // The reason that was unticked leaves no column at all, not an empty one.
        Assert.False(row.TryGetProperty("FeedbackKey_2", out _));
        Assert.Throws<InvalidOperationException>(() => game.Press("like"));
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("{\"progression\": [null, {\"trophyVal\": 100, \"questions\": [null, {\"Key\": \"a\"}]}]}")]
    public void Whoever_writes_the_questions_may_leave_out_any_part(string side)
    {
        using var game = HeadlessHost.Start();
        // Assert.All accepts an empty list, which is what the bare {} may give. In the other case
        // the null entries are passed over and the missing text becomes "".
        Assert.All(FunFeedbackData.Read($"{{\"positive\": {side}, \"negative\": {{}}}}")!.Positive!.QuestionsFor(0),
            static each => Assert.Equal(("", "a"), (each.Question, each.Key)));
        Assert.Equal("", FunFeedbackData.Read($"{{\"positive\": {side}}}")!.Positive!.Title);
    }

    [Fact]
    public void Each_has_the_questions_of_his_trophies_and_broken_ones_ask_nothing()
    {
        using var game = HeadlessHost.Start();
        var side = new FunFeedbackSide("", "",
            [.. new[] { 100, 300 }.Select(static most => new FunFeedbackStep(most, [new FunFeedbackQuestion("", $"{most}")]))]);
        // A step's limit is exclusive: 99 still belongs to the step up to 100, while 100 already
        // belongs to the next. At 300 no step is left, so nothing is asked.
        Assert.Equal(["100", "300", "300"], new[] { 99, 100, 150 }.Select(trophies => side.QuestionsFor(trophies)[0].Key));
        Assert.Empty(side.QuestionsFor(300));
        Assert.Null(FunFeedbackData.Read(""));
        Assert.Null(FunFeedbackData.Read("{\"positive\": 3"));
    }
}
