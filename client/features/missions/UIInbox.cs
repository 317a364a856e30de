using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Letters from the club: news, and gifts that one takes out of them.</summary>
public sealed class UIInbox : AWindowController
{
    private Column letters = null!;
    private Label empty = null!;
    private bool isClaiming;

    private static InboxData Inbox => DataContainer.Instance.inboxData;

    protected override void Build()
    {
        new Room(Root);
        new Label(Root, "INBOX", Style.Hero, Colour.White) { Place = Place.Top(126), Outline = 7, Drop = 5 };
        var scroll = new ScrollView(Root) { Place = Place.Fill(240, 240, 240, 0) };
        letters = new Column(scroll) { Gap = 24, Padding = new(20, 20, 20, 60), Across = Lean.Stretch };
        empty = new Label(Root, "NO MESSAGES", Style.Title, Colour.White) { Place = Place.Centre(), Outline = 5 };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
    }

    private void Fill()
    {
        foreach (var child in letters.Children.ToArray()) child.Destroy();
        foreach (var letter in Inbox.inboxMessages.Inbox.OrderByDescending(static each => each.Reward.Count)) new LetterCard(letters, letter, () => _ = Claim(letter));
        empty.SetActive(Inbox.GetMessagesCount == 0);
    }

    private async Task Claim(InboxMessageData letter)
    {
        if (isClaiming) return;
        isClaiming = true;
        var gains = await UserSession.Instance.ClaimLetter(letter.MsgId, static error =>
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? error.Message : "CHECK INTERNET CONNECTION"));
        isClaiming = false;
        if (gains == null) return;
        Inbox.inboxMessages.Inbox.Remove(letter);
        if (IsDestroyed) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Fill();
        Showcase.Open(gains);
    }

    private sealed class LetterCard : Widget
    {
        public LetterCard(SceneObject parent, InboxMessageData letter, Action claimed) : base(parent, letter.Title)
        {
            OwnSize = new System.Numerics.Vector2(1200, 200);
            new Face(this, letter) { Place = Place.Fill() };
            if (letter.Reward.Count > 0) new Button(this, "CLAIM", claimed, Role.Gain) { Place = Place.Right(36, 250, 104), Name = "claim letter" };
        }

        private sealed class Face(SceneObject parent, InboxMessageData letter) : PaintedWidget(parent, "letter")
        {
            public override string Caption => letter.Title;
            protected override object? Appearance => letter;

            protected override void Paint(Pen pen, SKRect box)
            {
                pen.Panel(box, PanelKind.Pad);
                var gift = letter.Reward.FirstOrDefault() is { } first ? RewardLook.Of(first.Type, first.Id, first.Unit, first.DisplayName) : null;
                var window = new SKRect(box.Left + 30, box.Top + 26, box.Left + 176, box.Bottom - 34);
                if (gift != null) gift.Paint(pen, window);
                else pen.Pin("mail", window.MidX, window.MidY, 120);
                var wide = box.Width - 210 - (letter.Reward.Count > 0 ? 320 : 40);
                pen.Text(letter.Body.GetValueOrDefault("header", letter.Title), box.Left + 204, box.Top + 52, Style.Heading, pen.Ink, max: wide);
                var words = TextBlock.Lay(letter.Body.GetValueOrDefault("txt", ""), Style.Body, 0, wide, 0, wrap: true);
                pen.Text(words, box.Left + 204, box.Top + 84, Align.Left, wide, pen.Theme.Quiet.OnLight);
                if (gift != null) pen.Text(gift.Text, window.MidX, window.Bottom - 16, Style.Tag, SKColors.White, Align.Centre, window.Width, stroke: 4);
            }
        }
    }
}
