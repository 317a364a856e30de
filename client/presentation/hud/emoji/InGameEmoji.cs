using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What both players say to each other without words. The computer answers too, now and then.</summary>
public sealed class InGameEmoji : Widget
{
    /// <summary>The computer thinks of an answer so often in a match.</summary>
    private const int MaxBotEmojiCounter = 5;

    private const float MutedToast = 1;

    private readonly PhysicsSceneManager match;
    private readonly List<EmojiData> EmojiDatas = EmojiData.OfPlayer();
    private readonly InGameEmojiItem EmojiButton;
    private readonly KeyButton MuteButton;
    private readonly Panel EmojiContainer;
    private readonly Row items;
    private readonly Label toast;
    private readonly Widget shown;
    private int BotEmojiCounter;

    public InGameEmoji(SceneObject parent, PhysicsSceneManager match) : base(parent, "emojis")
    {
        this.match = match;
        Place = Place.Fill();
        shown = new Widget(this, "sent emojis") { Place = Place.Fill() };
        EmojiButton = new InGameEmojiItem(this, "emoji", "Emoji_Smiley_Smile", OnClickEmojiButton) { Place = Place.TopLeft(162, 26, 80, 84) };
        EmojiContainer = new Panel(this, PanelKind.Float) { Place = Place.TopLeft(166, 132, 148 + 124 * EmojiDatas.Count, 164), Name = "emoji tray" };
        items = new Row(EmojiContainer) { Place = Place.Left(24), Gap = 12 };
        foreach (var emoji in EmojiDatas) _ = new InGameEmojiItem(items, "send " + emoji.DisplayName, emoji.AssetUrl, () => OnClickEmojiItem(emoji));
        MuteButton = new KeyButton(EmojiContainer, "sound", OnClickMuteButton) { Place = Place.Right(24), Name = "mute emojis" };
        toast = new Label(EmojiContainer, "EMOJIS ARE MUTED", Style.Label, Colour.White) { Place = Place.Bottom(-52), Outline = 5 };
        ActivateInGameEmoji(false);
        Game.Service<Canvases>().Pointers.PressedAnywhere += CloseFromOutside;
    }

    public bool Muted { get; private set; }
    public bool IsExpanded => EmojiContainer.IsActive;

    /// <summary>Sending is allowed now, or the match shows something else.</summary>
    public void ActivateInGameEmoji(bool activate)
    {
        // Without an emoji there is nothing to send.
        EmojiButton.SetActive(activate && EmojiDatas.Count > 0);
        Close();
        if (!activate) shown.Children.ToList().ForEach(static each => each.Destroy());
    }

    public void Close()
    {
        EmojiContainer.SetActive(false);
        toast.SetActive(false);
    }

    /// <summary>The opponent has sent one.</summary>
    public void PlayEmojiOppoTeam(string message)
    {
        if (!Muted && EmojiData.Read(message) is { } asset) Show(asset, isOwn: false);
    }

    protected override void OnBuried() => Game.Service<Canvases>().Pointers.PressedAnywhere -= CloseFromOutside;

    private void OnClickEmojiButton()
    {
        if (IsExpanded) Close();
        else
        {
            EmojiContainer.SetActive(true);
            EmojiContainer.Punch(1.05f, 0.15f);
        }
    }

    private void OnClickEmojiItem(EmojiData emoji)
    {
        match.scoreboard.myTeamStats.AddEmoji(emoji.EmojiId);
        if (Muted)
        {
            toast.SetActive(true);
            toast.CancelTweens();
            toast.After(MutedToast, () => toast.SetActive(false));
            return;
        }
        Close();
        Show(emoji.AssetUrl, isOwn: true);
        match.Exchange.OrNull()?.TellEmoji(emoji.Message);
        if (match.Fixture.mIsBotMatch) this.After(Game.Current.Chance.Float(2, 3), PlayEmojiBot);
    }

    private void OnClickMuteButton()
    {
        Muted = !Muted;
        MuteButton.Sign = Muted ? "mute" : "sound";
        items.Opacity = Muted ? 0.5f : 1;
        EmojiButton.IsMuted = Muted;
        if (Muted) Close();
        toast.SetActive(false);
    }

    /// <summary>The first emoji is always answered, every later one as often as not.</summary>
    private void PlayEmojiBot()
    {
        if (++BotEmojiCounter > MaxBotEmojiCounter || Muted) return;
        var chance = Game.Current.Chance;
        if (BotEmojiCounter == 1 || chance.Percent(50)) Show(EmojiDatas[chance.Int(EmojiDatas.Count)].AssetUrl, isOwn: false);
    }

    private void Show(string asset, bool isOwn) => _ = new EmojiController(shown, asset, isOwn);

    private void CloseFromOutside(Vector2 point)
    {
        if (IsExpanded && !EmojiContainer.Covers(point) && !EmojiButton.Covers(point)) Close();
    }
}
