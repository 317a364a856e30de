/*
 * Lays out three sound channels side by side and, outside a match, a shelf of records beneath
 * them. A Channel joins a slider, a mute key and a Source picture around one mixer group; the
 * slider's value and the group's mute are two separate reasons for silence, and the key has to
 * deal with both. Samples go through LetHear, which keeps a dragged slider from starting them over
 * and over. Source and Record ask in Draw what is playing, so their bars and discs follow the
 * sound without being told.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>All that sounds, each with its own knob: what one turns is heard at once. Below them lie the songs of the menus.</summary>
internal sealed class SoundDesk : Column
{
    private const float Wide = 1300, High = 786, Room = 22, SecondsOfSample = 1.8f;

    /// <summary>
    /// The group sampled last and the real time until which it counts as still sounding. LetHear
    /// alone reads and writes it, for all channels together.
    /// </summary>
    private (string Group, double Until) heard = ("", 0);

    /// <param name="hasSongs">A match has none.</param>
    public SoundDesk(SceneObject? parent, bool hasSongs) : base(parent, "desk")
    {
        Gap = Room;
        var music = BgSoundManager.Instance;
        var channels = new Row(this) { Gap = Room };
        // Three channels and two gaps fill the width: (1300 - 44) / 3 is about 418.7. Without
        // songs they take the full height.
        var size = new Vector2((Wide - 2 * Room) / 3, hasSongs ? 492 : High);
        // Music has no sample, since it is heard by itself. During a match it gets no songs
        // either, and its key then works through the slider like the other two.
        var songs = new Channel(channels, 0, "MUSIC", "Songs and fanfares.", SoundMixer.Music, null, hasSongs ? music : null) { Size = size };
        _ = new Channel(channels, 1, "GAME", "Bat, ball, crowd and buttons.", SoundMixer.Effects, () => LetHear(SoundMixer.Effects, static sounds =>
        {
            sounds.PlayBeside(nameof(SoundLibary.GamePlayPhysicsSounds.HighForceBatHitSound));
            sounds.PlayBeside(nameof(SoundLibary.CrowdChearupSounds.CrowdOo));
        })) { Size = size };
        _ = new Channel(channels, 2, "COMMENTARY", "The voice on the microphone.", SoundManager.Commentary,
            () => LetHear(SoundManager.Commentary, static sounds => sounds.PlaySFXSound(Game.Current.Chance.Pick(Calls)))) { Size = size };
        if (!hasSongs) return;
        // What the channels leave over: 786 - 492 - 22 = 272, so desk and shelf together keep the
        // height the desk has in a match.
        var shelf = new WhitePlate(this) { Size = new(Wide, High - size.Y - Room) };
        var records = new Row(shelf) { Place = Place.Centre(0, -2), Gap = 0 };
        // Record subscribes its own Choose in its constructor, so that runs first and songs.Show
        // then draws the key by the state after the choice.
        for (var song = 0; song < BgSoundManager.AllBgClips.Count; song++) new Record(records, song).Clicked += songs.Show;
    }

    private static SoundLibary.CommentarySounds[] Calls { get; } =
        [SoundLibary.CommentarySounds.Commentary_Six_1, SoundLibary.CommentarySounds.Commentary_Six_2, SoundLibary.CommentarySounds.Commentary_Six_3,
            SoundLibary.CommentarySounds.Commentary_Six_4];

    /// <summary>What sounds already grows louder by itself: the next one comes when it is over.</summary>
    private void LetHear(string group, Action<SoundManager> play)
    {
        // Sampled at 10.0, a group stays quiet for further calls until 11.8. Another group passes
        // at once and takes the place, so going back to the first within that time plays it again.
        if (group == heard.Group && Time.RealNow < heard.Until) return;
        heard = (group, Time.RealNow + SecondsOfSample);
        play(SoundManager.Instance);
    }

    /// <summary>What sounds as a picture that moves with it, how loud it is, and a key that silences it alone.</summary>
    private sealed class Channel : WhitePlate
    {
        private const float Edge = 28, Foot = 176;

        private readonly BgSoundManager? songs;
        private readonly SoundGroup group;
        private readonly Slider slider;
        private readonly KeyButton mute;
        /// <summary>
        /// The level to return to after silence. It begins with the default, for a slider that is
        /// already at 0 when the desk opens.
        /// </summary>
        private float loud = SettingData.Instance.GetDefaultValue<float>(0, SettingTabs.Sound);

        /// <param name="songs">They end when they are silenced, and begin anew.</param>
        public Channel(SceneObject parent, int item, string title, string text, string group, Action? letHear, BgSoundManager? songs = null)
            : base(parent, title)
        {
            (this.songs, this.group) = (songs, Game.Service<SoundMixer>().Group(group));
            // The controls take the lowest 176 and the picture ends just above them, so both use
            // Foot. In a channel 492 high the picture has 492 - 12 - 176 = 304.
            var controls = new Widget(this) { Place = Place.AlongBottom(Foot) };
            var picture = new Source(this, title, group, letHear) { Place = Place.Fill(12, 12, 12, Foot) };
            new Label(controls, title, Style.Heading) { Place = Place.TopLeft(Edge, 14) };
            new Label(controls, text, Style.Note, Colour.Quiet) { Place = Place.TopLeft(Edge, 62) };
            var value = new Label(controls, "", Style.Heading) { Place = Place.TopRight(Edge, 14) };
            slider = new Slider(controls) { Place = Place.TopRight(Edge, 114, 280, 30), Name = $"{SettingTabs.Sound} {item}" };
            mute = new KeyButton(controls, "sound", Silence) { Place = Place.TopLeft(Edge - 4, 94), Size = new(68, 68), Name = $"mute {title}" };
            var reset = new Button(picture, "RESET", null, Role.Plain) { Place = Place.TopRight(12, 12, 136, 62), Style = Style.Tag };
            SettingsPage.Bind(SettingTabs.Sound, item, slider, value, reset, letHear);
            // Attached only after Bind, so nothing that Bind does to the slider reaches Turned.
            // That is why the level and the key's sign are set by hand in the next lines.
            slider.ValueChanged += Turned;
            if (slider.Value > 0) loud = slider.Value;
            Show();
        }

        /// <summary>
        /// Both must hold: a slider above 0 is still silent while its group is muted.
        /// </summary>
        private bool IsHeard => slider.Value > 0 && !group.IsMuted;

        public void Show() => mute.Sign = IsHeard ? "sound" : "mute";

        /// <summary>Or lets it be heard again, as loud as it was.</summary>
        private void Silence()
        {
            // Four cases. A heard channel without songs goes to 0, and one with songs is switched
            // off with its slider left in place. A slider at 0 returns to the kept level: from 0.7
            // the key gives 0, and pressed again 0.7. What is left is a raised slider in a muted
            // group, which needs only unmuting.
            if (IsHeard && songs == null) slider.Value = 0;
            else if (IsHeard) songs!.SetBgMusicOnOffStatus(false);
            else if (slider.Value == 0) slider.Value = loud;
            else Unmute();
            Show();
        }

        /// <summary>Whoever turns a silent one up wants to hear it.</summary>
        private void Turned(float now)
        {
            // Zero is not kept, or the key would have nothing to return to.
            if (now > 0) loud = now;
            if (now > 0 && group.IsMuted) Unmute();
            Show();
        }

        private void Unmute()
        {
            // Only the music channel outside a match holds songs; the others go through
            // LetBeHeard.
            if (songs != null) songs.SetBgMusicOnOffStatus(true);
            else BgSoundManager.Instance.LetBeHeard(true);
        }
    }

    /// <summary>Who makes the sound. Bars dance below him as long as one hears it; a click lets one hear it.</summary>
    private sealed class Source : TouchedPicture
    {
        private const int Bars = 17;

        private readonly string what;
        private readonly SoundGroup group;
        /// <summary>
        /// How high the bars stand now. It glides between 0 and the group's volume, so they rise
        /// and sink instead of jumping.
        /// </summary>
        private float level;

        public Source(SceneObject parent, string what, string group, Action? letHear) : base(parent, $"hear {what}")
        {
            (this.what, this.group) = (what, Game.Service<SoundMixer>().Group(group));
            // Null for music: adding it leaves Clicked as it was.
            Clicked += letHear;
        }

        protected override float Margin => 2;
        /// <summary>
        /// The bars are missing here on purpose: Draw adds them over the painted picture, which
        /// itself depends on nothing but the title.
        /// </summary>
        protected override object? Appearance => what;

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = pen.Theme.Radius.M - 8;
            pen.Canvas.Save();
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            // The picture is chosen by the title given in the desk's constructor, and any title
            // but GAME and MUSIC gets the commentary look. Renaming a channel there means changing
            // it here.
            if (what == "GAME") pen.Cover("ground_Outdoor_Mumbai", box, focusY: 0.9f, zoom: 1.5f);
            else pen.Mown(box, 0, pen.Theme[what == "MUSIC" ? Role.Epic : Role.Sun], 0.5f);
            var high = MathF.Min(box.Height * 0.92f, 330);
            // The figure's foot lies 6% of its height below the box, and the clip cuts it off at
            // the edge.
            if (what == "GAME") pen.Figure("film_bat_5", box.MidX, box.Bottom + high * 0.06f, high * 1.2f);
            else pen.Pin(what == "MUSIC" ? "music" : "shout", box.MidX + (what == "MUSIC" ? 34 : 0), box.MidY - box.Height * 0.06f, high * 0.66f, shadow: true);
            pen.Canvas.Restore();
        }

        protected override void Draw(Brush brush)
        {
            base.Draw(brush);
            var isHeard = false;
            foreach (var source in Game.Service<SoundMixer>().Playing) isHeard |= source.Group == group;
            // Each frame covers a part of the way that is left, about 13% at 60 frames a second.
            // The cap at 1 keeps a frame longer than an eighth of a second from shooting past the
            // goal.
            level += ((isHeard ? group.Volume : 0) - level) * MathF.Min(1, Time.RealDelta * 8);
            if (level < 0.01f) return;
            var (step, now) = ((Width - 40) / Bars, (float)Time.RealNow);
            for (var bar = 0; bar < Bars; bar++)
            {
                // The bracket runs from 0.3 to 1, so at full level a bar moves between about 28
                // and 80. Speed and phase differ by bar: bar 3 gets 5 + 5.1 % 4 = 6.1, so
                // neighbours do not move in step.
                var high = 6 + level * 74 * (0.3f + 0.35f * (1 + MathF.Sin(now * (5 + bar * 1.7f % 4) + bar * 2.3f)));
                brush.Rectangle(SKRect.Create(20 + bar * step + 3, Height - high, step - 6, high), SKColors.White.WithAlpha(200));
            }
        }
    }

    /// <summary>A song: the one that plays turns.</summary>
    private sealed class Record : TouchedPicture
    {
        private const float Disc = 152, DegreesASecond = 60;

        private static readonly Role[] Labels = [Role.Danger, Role.Primary, Role.Epic, Role.Own, Role.Gain];

        private readonly int song;
        private readonly Face face;

        public Record(SceneObject parent, int song) : base(parent, BgSoundManager.TitleOf(song))
        {
            this.song = song;
            OwnSize = new(252, 226);
            // The label colours repeat after five songs. The disc takes no input, so that a click
            // on it counts for the record.
            face = new Face(this, Labels[song % Labels.Length]) { Place = Place.Top(4, Disc, Disc), TakesInput = false };
            Clicked += () => BgSoundManager.Instance.Choose(song);
        }

        public override string Caption => Name;
        private bool IsPlaying => BgSoundManager.Instance.IsPlaying(song);
        protected override float Margin => 2;
        protected override object? Appearance => (Name, isShownPlaying);

        /// <summary>
        /// Draw brings this up to date, and Appearance, Paint and the turning all read it instead
        /// of IsPlaying, so they agree within a frame.
        /// </summary>
        private bool isShownPlaying;

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isShownPlaying) pen.Plate(SKRect.Create(box.Left + 8, box.Bottom - 64, box.Width - 16, 60), 22, pen.Theme[Role.Primary].Base);
            // A long name breaks in its middle.
            var isLong = pen.Measure(Name, Style.Tag) > box.Width - 40;
            // The first space from a third of the name onward: "Long Road To The Final Over" has
            // 27 letters, the search starts at 9 and breaks after "Road". Without such a space the
            // name stays on one line.
            var at = isLong ? Name.IndexOf(' ', Name.Length / 3) : -1;
            pen.Lines(at < 0 ? Name : $"{Name[..at]}\n{Name[(at + 1)..]}", box.MidX, box.Bottom - 34, Style.Tag, pen.Ink,
                Align.Centre, box.Width - 30, leading: 0.96f);
        }

        protected override void Draw(Brush brush)
        {
            Show(ref isShownPlaying, IsPlaying);
            // Sixty degrees a second make one turn in six seconds, whatever the frame rate.
            if (isShownPlaying) face.Turn -= DegreesASecond * Time.RealDelta;
            base.Draw(brush);
        }
    }

    private sealed class Face(SceneObject parent, Role label) : PaintedWidget(parent, "disc")
    {
        protected override float Margin => 6;
        protected override object? Appearance => label;

        protected override void Paint(Pen pen, SKRect box)
        {
            using (var black = Pen.Fill(pen.Ink)) pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2, black);
            // Four grooves, at 0.66, 0.76, 0.86 and 0.96 of the radius. The limit lies a little
            // above the last, so rounding in the sum does not drop it.
            using (var groove = Pen.Line(pen.Theme[Role.Ink].Light, 2))
                for (var far = 0.66f; far < 0.97f; far += 0.1f) pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2 * far, groove);
            // Light that stays where it is would need no turning: two bright wedges show that it turns.
            using (var light = Pen.Fill(SKColors.White.WithAlpha(38)))
                foreach (var from in (ReadOnlySpan<float>)[20, 200])
                    pen.Canvas.DrawArc(box, from, 34, true, light);
            // Drawn after the light, so the wedges show only on the black. Its radius is half the
            // disc's, inside the innermost groove.
            using (var paper = Pen.Fill(pen.Theme[label].Base)) pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width * 0.25f, paper);
            pen.Pin("music", box.MidX, box.MidY, box.Width * 0.3f);
        }
    }
}
