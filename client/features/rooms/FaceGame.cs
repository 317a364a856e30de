/*
 * Runs a reaction game in turns. A clock component hands the seconds of each update to
 * StartFaceGame, which swaps the running picture while isRunning holds; START sets that flag, and
 * STOP! clears it and compares the picture then shown with wanted. The result flies as a mark to
 * the next slot, and the buttons stay disabled at least until it lands, so two results never
 * overlap. A win brings a new face to look for, a miss keeps the old one, and after the last slot
 * the score begins again.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A little game for whoever waits: faces run through a frame, and one stops them at the one that is asked for. Ten turns make a game.</summary>
public sealed class FaceGame : Widget
{
    private const float ChangeInTime = 0.1f, SecondsToSee = 0.5f, SecondsOfFlight = 0.4f, SecondsToNext = 2, SecondsToRestart = 5;
    private const int Turns = 10, OfHardOnes = 60;

    private readonly string[] hard, easy;
    private readonly Photo face, target;
    private readonly Icon mark;
    private readonly Button startBtn, stopBtn;
    private readonly Label scoreText;
    private readonly Icon[] slots = new Icon[Turns];
    private string[] faces;
    private string wanted = "";
    private int index, mCurrentScore, mScoreIndex;
    private float sinceChange;
    private bool isRunning;

    private static Chance Chance => Game.Current.Chance;

    public FaceGame(SceneObject parent, Action close) : base(parent, "face game")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        var frame = new PopupFrame(this, "WHO IS IT?", 1080, 880, close) { Place = Place.Centre(0, -30, 1080, 880) };
        _ = new Label(frame, "Faces run by. Press STOP! when yours comes up.", Style.Strong, Colour.Quiet) { Place = Place.Top(74, 980) };
        var all = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Select(static legend => "face_" + legend.mCharacterId).ToArray();
        // Few faces come round sooner.
        (hard, easy) = (all, all[..Math.Min(6, all.Length)]);
        // The first turn runs through all faces. The easy list is the first six, or all where
        // there are fewer; at 0.1 seconds each, six come round in 0.6.
        faces = hard;
        target = new Photo(frame, Role.Sun, 290) { Place = Place.Top(206, 320, 320, -300) };
        _ = new Label(frame, "STOP AT", Style.Heading) { Place = Place.Top(146, 320, 50, -300) };
        face = new Photo(frame, Role.Violet, 390) { Place = Place.Top(140, 520, 420, 190), Picture = all[0] };
        var row = new Row(frame) { Place = Place.Top(586, x: -70), Gap = 14 };
        for (var i = 0; i < Turns; i++) slots[i] = new Icon(row, "check", 58) { Opacity = 0.17f };
        scoreText = new Label(frame, "", Style.Title) { Place = Place.Top(580, 160, 70, 380) };
        startBtn = new Button(frame, "START", OnClickStartBtn, Role.Primary) { Place = Place.Bottom(48, 480, 132) };
        stopBtn = new Button(frame, "STOP!", OnClickStopBtn, Role.Danger) { Place = Place.Bottom(48, 480, 132) };
        mark = new Icon(frame, "check", 130) { Place = Place.Top(285, 130, 130, 190) };
        mark.SetActive(false);
        Add<Clock>(clock => clock.Game = this);
        ResetScore();
        Choose();
    }

    private void ResetScore()
    {
        (mCurrentScore, mScoreIndex) = (0, 0);
        foreach (var slot in slots) (slot.Pin, slot.Opacity) = ("check", 0.17f);
        scoreText.Text = $"0/{Turns}";
        Allow(true);
    }

    /// <summary>One of the two is the next thing to do, and alone is seen.</summary>
    private void Allow(bool on)
    {
        startBtn.SetActive(!isRunning);
        stopBtn.SetActive(isRunning);
        startBtn.IsEnabled = stopBtn.IsEnabled = on;
        if (on) face.Tone = Role.Violet;
    }

    /// <summary>
    /// Picks from the faces that will run, so the wanted one is sure to come by; faces must
    /// therefore be set before this is called.
    /// </summary>
    private void Choose() => target.Picture = wanted = Chance.Pick(faces);

    private void OnClickStartBtn()
    {
        if (isRunning) return;
        // The last one is never the first to be seen.
        (index, isRunning, sinceChange) = (Chance.Int(0, faces.Length - 1), true, 0);
        Allow(true);
    }

    private void StartFaceGame(float seconds)
    {
        // Time counts only while the game runs, and what is left over is kept: 0.09 and an update
        // of 0.03 make 0.12, so the face changes and 0.02 goes on to the next. One call changes
        // one face at most, however long the update took.
        if (!isRunning || (sinceChange += seconds) < ChangeInTime) return;
        sinceChange -= ChangeInTime;
        face.Picture = faces[index];
        index = (index + 1) % faces.Length;
    }

    private void OnClickStopBtn()
    {
        if (!isRunning) return;
        isRunning = false;
        var isWon = face.Picture == wanted;
        Allow(false);
        if (isWon) mCurrentScore++;
        // The index goes up at once, though the slot is filled only on landing. It cannot pass the
        // last slot, as START stays disabled after the tenth turn until ResetScore.
        var slot = slots[mScoreIndex++];
        mark.Pin = isWon ? "check" : "warning";
        face.Tone = isWon ? Role.Leaf : Role.Danger;
        face.Punch(isWon ? 1.08f : 0.95f, 0.25f);
        SoundManager.Instance.PlaySFXSound(isWon ? SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack : SoundLibary.UIInteractionSounds.PopupClose);
        mark.SetActive(true);
        mark.Punch(1.3f, 0.2f);
        // Kept to put the mark back after its flight. It waits 0.5 seconds and flies for 0.4, so
        // the slot fills 0.9 after the press.
        var home = mark.Position;
        mark.MoveTo(home + new Vector3(slot.Middle - mark.Middle, 0), SecondsOfFlight).After(SecondsToSee).Then(() =>
        {
            mark.SetActive(false);
            mark.Position = home;
            (slot.Pin, slot.Opacity) = (mark.Pin, 1);
            slot.Punch(2, 0.3f);
            scoreText.Text = $"{mCurrentScore}/{Turns}";
            if (isWon) scoreText.Punch(1.6f, 0.3f);
            if (isWon) this.After(SecondsToNext, ChangeChar);
            else if (mScoreIndex < Turns) Allow(true);
            // After a win on the tenth turn ChangeChar comes first, at 2 seconds, and leaves the
            // buttons disabled; this comes at 5 and allows them.
            if (mScoreIndex >= Turns) this.After(SecondsToRestart, ResetScore);
        });
    }

    private void ChangeChar()
    {
        // The list may change only while nothing runs: index can lie beyond the end of the shorter
        // one until START draws it anew.
        faces = Chance.Int(0, 100) < OfHardOnes ? hard : easy;
        Choose();
        if (mScoreIndex < Turns) Allow(true);
    }

    /// <summary>Somebody's face before a mown ground.</summary>
    private sealed class Photo : MownGround
    {
        private readonly Image face;

        /// <param name="size">Of the face.</param>
        public Photo(SceneObject parent, Role tone, float size) : base(parent, tone) => face = new Image(this) { Place = Place.Bottom(0, size, size) };

        public string Picture { get => face.Picture; set => face.Picture = value; }
    }

    private sealed class Clock : Component
    {
        public FaceGame Game { get; set; } = null!;
        protected override void OnUpdate() => Game.StartFaceGame(Time.RealDelta);
    }
}
