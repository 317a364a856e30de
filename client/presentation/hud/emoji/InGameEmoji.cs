using System.Numerics;
using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>
/// What both players say to each other without words, from the introduction of the ground until the result is left. The computer answers
/// too, now and then.
/// </summary>
public sealed class InGameEmoji : Component
{
    /// <summary>The computer thinks of an answer so often in a match.</summary>
    private const int MaxBotEmojiCounter = 5;

    private const float MutedToast = 1;

    /// <summary>Above the windows that introduce and end a match, but below those that open while it is played.</summary>
    private const int AboveWindows = 11, AboveMatch = 1;

    private readonly List<EmojiData> EmojiDatas = EmojiData.InitEmojiData();
    private readonly List<string> early = [];
    private InGameEmojiItem EmojiButton = null!;
    private KeyButton MuteButton = null!;
    private Panel EmojiContainer = null!;
    private Row items = null!;
    private Label toast = null!;
    private Widget shown = null!;
    private EmojiPlacementType currentEmojiPlacementType = EmojiPlacementType.GameStartAndFirstInningEnd;
    private int BotEmojiCounter;
    private bool isPlaying;

    /// <summary>The conversation of this match, from its first picture on.</summary>
    public static InGameEmoji? Current => Game.Current.Find<InGameEmoji>().OrNull();

    /// <summary>Brings an envelope to the other player; nothing before a computer.</summary>
    public Action<Envelope>? Send { get; set; }

    public bool Muted { get; private set; }
    public bool IsExpanded => EmojiContainer.IsActive;

    private Canvas Sheet => (Canvas)Object;

    /// <summary>Where both sides speak now. What was said elsewhere is gone.</summary>
    public EmojiPlacementType Placement
    {
        get => currentEmojiPlacementType;
        set
        {
            if (value == currentEmojiPlacementType) return;
            currentEmojiPlacementType = value;
            Sheet.Order = value is EmojiPlacementType.BelowHUD or EmojiPlacementType.Corner ? AboveMatch : AboveWindows;
            PlaceKey();
            Forget();
        }
    }

    /// <summary>Two players, or a player and the computer, meet. In lessons nobody has time to talk.</summary>
    public static InGameEmoji? InitInGameEmoji(MatchType kind, bool isAgainstPlayer)
    {
        Current?.Object.Destroy();
        if (kind is MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eFirstTraineeMatchOutdoor or MatchType.eEventModeMatch_TopScorer)
            return null;
        var canvas = new Canvas("Emojis", AboveWindows);
        canvas.Persist();
        return canvas.Add<InGameEmoji>(made =>
        {
            if (!isAgainstPlayer) return;
            // A joke that comes late is none.
            made.Send = static envelope => NetworkService.Instance.SendMessage(envelope, shouldIgnore: true);
            NetworkService.Instance.ReceivedMessage += made.Receive;
        });
    }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        shown = new Widget(Object, "sent emojis") { Place = Place.Fill() };
        EmojiButton = new InGameEmojiItem(Object, "emoji", "Emoji_Smiley_Smile", OnClickEmojiButton);
        EmojiButton.Add<StepsBack>(static key => key.Seen = static () => PhysicsSceneManager.Instance?.mGamePlayUIController.SeenBesideBall ?? 1);
        EmojiContainer = new Panel(Object, PanelKind.Float) { Name = "emoji tray" };
        PlaceKey();
        items = new Row(EmojiContainer) { Place = Place.Left(24), Gap = 12 };
        foreach (var emoji in EmojiDatas) _ = new InGameEmojiItem(items, "send " + emoji.DisplayName, emoji.AssetUrl, () => OnClickCbOnEmojiItem(emoji));
        MuteButton = new KeyButton(EmojiContainer, "sound", OnClickMuteButton) { Place = Place.Right(24), Name = "mute emojis" };
        toast = new Label(EmojiContainer, "EMOJIS ARE MUTED", Style.Label, Colour.White) { Place = Place.Bottom(-52), Outline = 5 };
        ActivateInGameEmoji(false);
        Game.Service<Canvases>().Pointers.PressedAnywhere += CloseFromOutside;
    }

    protected override void OnDestroyed()
    {
        Game.Service<Canvases>().Pointers.PressedAnywhere -= CloseFromOutside;
        if (Send != null) NetworkService.Instance.ReceivedMessage -= Receive;
    }

    /// <summary>Sending is allowed now, or the match shows something else.</summary>
    public void ActivateInGameEmoji(bool activate)
    {
        // Also who has nothing to send may not want to hear the other one.
        EmojiButton.SetActive(activate);
        PlaceKey();
        OnCloseEmojiButton();
        if (!activate) Forget();
    }

    /// <summary>From now on the match keeps count of what is said.</summary>
    public void CountForMatch()
    {
        isPlaying = true;
        early.ForEach(Count);
        early.Clear();
    }

    public void OnCloseEmojiButton()
    {
        EmojiContainer.SetActive(false);
        toast.SetActive(false);
    }

    public void Receive(Envelope envelope)
    {
        if (envelope.MessageCase == Envelope.MessageOneofCase.EmotesData) PlayEmojiOppoTeam(envelope.EmotesData.EmoteId);
        else if (envelope.MessageCase == Envelope.MessageOneofCase.GenericData && envelope.GenericData.Data.TryGetValue("emoteId", out var emoji))
            PlayEmojiOppoTeam(emoji);
    }

    private void PlayEmojiOppoTeam(string message)
    {
        if (!Muted && EmojiData.Read(message) is { } asset) CreateSingleEmoji(asset, isOwn: false);
    }

    /// <summary>Beside the way out of the match, where there is one.</summary>
    private void PlaceKey()
    {
        var left = PhysicsSceneManager.Instance != null && Placement != EmojiPlacementType.GameEnd ? 162 : 48;
        EmojiButton.Place = Place.TopLeft(left, 26, 80, 84);
        EmojiContainer.Place = Place.TopLeft(left + 4, 132, 148 + 124 * EmojiDatas.Count, 164);
    }

    private void OnClickEmojiButton()
    {
        if (IsExpanded) OnCloseEmojiButton();
        else
        {
            EmojiContainer.SetActive(true);
            EmojiContainer.Punch(1.05f, 0.15f);
        }
    }

    private void OnClickCbOnEmojiItem(EmojiData emoji)
    {
        Count(emoji.EmojiId);
        if (Muted)
        {
            toast.SetActive(true);
            toast.CancelTweens();
            toast.After(MutedToast, () => toast.SetActive(false));
            return;
        }
        OnCloseEmojiButton();
        CreateSingleEmoji(emoji.AssetUrl, isOwn: true);
        if (Send is { } send) send(new Envelope { EmotesData = new EmotesData { EmoteId = emoji.Message } });
        else this.After(Game.Current.Chance.Float(2, 3), PlayEmojiBot);
    }

    private void Count(string emoji)
    {
        if (!isPlaying) early.Add(emoji);
        else
        {
            Game.Service<Scoreboard>().myTeamStats.AddEmoji(emoji);
            PhysicsSceneManager.Instance?.Ball.Moments.Note(BallMoment.EmojiSent);
        }
    }

    private void OnClickMuteButton()
    {
        Muted = !Muted;
        MuteButton.Sign = Muted ? "mute" : "sound";
        items.Opacity = Muted ? 0.5f : 1;
        EmojiButton.IsMuted = Muted;
        if (Muted) OnCloseEmojiButton();
        toast.SetActive(false);
    }

    /// <summary>The first emoji is always answered, every later one as often as not. Who has been spoken to answers, also when he is muted meanwhile.</summary>
    private void PlayEmojiBot()
    {
        if (++BotEmojiCounter > MaxBotEmojiCounter) return;
        var chance = Game.Current.Chance;
        if (BotEmojiCounter == 1 || chance.Percent(50)) CreateSingleEmoji(EmojiDatas[chance.Int(EmojiDatas.Count)].AssetUrl, isOwn: false);
    }

    private void CreateSingleEmoji(string asset, bool isOwn) => _ = new EmojiController(shown, asset, isOwn, Placement);

    /// <summary>The match stands still for another reason: nobody laughs about that.</summary>
    public void Hush()
    {
        OnCloseEmojiButton();
        Forget();
    }

    private void Forget()
    {
        while (shown.Children.Count > 0) shown.Children[^1].Destroy();
    }

    private void CloseFromOutside(Vector2 point)
    {
        if (IsExpanded && !EmojiContainer.Covers(point) && !EmojiButton.Covers(point)) OnCloseEmojiButton();
    }
}
