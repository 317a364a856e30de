/*
 * Follows an emoji from the key press to what both sides see, against the computer and against
 * another player. Begin brings a match to the choice of the bowling and returns it with the list
 * of outgoing messages; Send then works the keys as a player would. InGameEmoji.Current is shared
 * by the match and the screens around it, so a test can use it before a match and after one.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What players say to each other during a match.</summary>
public sealed class EmojiTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and each row of data, so no emoji or
    /// mute carries over from one to another.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// For an online match the test plays the other device: it hands in the batsmen message itself
    /// and catches what goes out. In a match against the computer the list stays empty.
    /// </summary>
    private (PhysicsSceneManager Match, List<Envelope> Sent) Begin(MatchType kind)
    {
        BackendTables.Tell();
        BackendTables.TellOfEmojis();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Kind: kind));
        var sent = new List<Envelope>();
        if (kind == MatchType.eRealPlayerOnlineMatch)
        {
            var exchange = play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (play.Match, sent.Add));
            exchange.OnHandleReceivedMessage(new Envelope { BatsmenInfo = new BatsmenInfo() });
        }
        Assert.True(game.AdvanceUntil(() => play.Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 10));
        if (kind == MatchType.eRealPlayerOnlineMatch) InGameEmoji.Current!.Send = sent.Add;
        return (play.Match, sent);
    }

    /// <summary>
    /// The key "emoji" opens the tray, and the chosen key is pressed 0.3 s later. The mute key lies
    /// in the same tray and is reached the same way.
    /// </summary>
    private void Send(string emoji)
    {
        game.Press("emoji");
        game.Advance(0.3);
        game.Press(emoji);
        game.Advance(0.1);
    }

    [Fact]
    public void The_computer_answers_the_first_emoji_and_nobody_hears_a_muted_one()
    {
        var (match, _) = Begin(MatchType.eOnlineBotMatch);
        Send("send Smile");
        Assert.True(game.Sees("emoji of own side"));
        Assert.False(game.Sees("emoji tray"));
        Assert.True(game.AdvanceUntil(() => game.Sees("emoji of opponent"), 3.2));
        game.Advance(3);
        Assert.False(game.Sees("emoji of own side") || game.Sees("emoji of opponent"));

        Send("mute emojis");
        Send("send Smile");
        Assert.True(game.Sees("EMOJIS ARE MUTED"));
        Assert.False(game.Sees("emoji of own side"));
        // The count is 2 although only the first smile was shown.
        Assert.Equal(2, match.scoreboard.myTeamStats.totalEmojiSent);
    }

    [Fact]
    public void Another_player_sees_what_was_sent()
    {
        var (_, sent) = Begin(MatchType.eRealPlayerOnlineMatch);
        Send("send Hello");
        // The exchange writes to the same list, so the one message with EmotesData is picked out.
        // The id is made of a rarity, a star and the asset.
        Assert.Equal("common*Emoji_Smiley_Hi", Assert.Single(sent, static each => each.EmotesData != null).EmotesData.EmoteId);
        InGameEmoji.Current!.Receive(new Envelope { EmotesData = new EmotesData { EmoteId = "rare*Emoji_Smiley_Angry" } });
        game.Advance(0.1);
        Assert.True(game.Sees("emoji of opponent"));
    }

    [Fact]
    public void What_was_said_before_the_first_ball_counts_and_one_may_talk_about_the_result()
    {
        BackendTables.Tell();
        BackendTables.TellOfEmojis();
        InGameEmoji.InitInGameEmoji(MatchType.eOnlineBotMatch, isAgainstPlayer: false)!.ActivateInGameEmoji(true);
        Send("send Smile");
        Assert.True(game.Sees("emoji of own side"));
        var (match, _) = Begin(MatchType.eOnlineBotMatch);
        // The smile sent before Begin is already in the new match's statistics, hence 1 and not 0.
        Assert.Equal((1, UIController.EmojiPlacementType.BelowHUD), (match.scoreboard.myTeamStats.totalEmojiSent, InGameEmoji.Current!.Placement));
        match.Object.Destroy();
        game.Advance(0.1);
        InGameEmoji.Current!.Placement = UIController.EmojiPlacementType.GameEnd;
        InGameEmoji.Current.ActivateInGameEmoji(true);
        Send("send Smile");
        Assert.True(game.Sees("emoji of own side"));
    }

    /// <summary>
    /// A message needs exactly a known rarity and an asset, parted by one star. "Epic" passes with
    /// its capital; a second star, the rarity "huge", a path in place of an asset and an empty
    /// message all give null.
    /// </summary>
    [Theory]
    [InlineData("Epic*Emoji_Legend_Dorez", "Emoji_Legend_Dorez")]
    [InlineData("common*Emoji_Smiley_Hi*", null)]
    [InlineData("huge*Emoji_Smiley_Hi", null)]
    [InlineData("common*../legends/face_Dorez", null)]
    [InlineData("", null)]
    public void Only_emojis_of_the_game_are_shown(string message, string? asset)
    {
        BackendTables.TellOfEmojis();
        Assert.Equal(asset, EmojiData.Read(message));
    }
}
