/*
 * Lays out the panel for trying vibrations: events on the left, and on the right a strength bar,
 * pulses and patterns of one's own, and the known effects. OnCreated calls Build, which fills the
 * input fields. The play methods read those fields only at a click, so they can be handed over
 * before the fields exist.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HapticsTestController
{
    private TextInput oneDuration = null!, oneAmplitude = null!, waveRepeat = null!, patternDurations = null!, patternAmplitudes = null!, patternRepeat = null!;
    /// <summary>
    /// No amplitudes go with these three times, so the even places are still and the odd one
    /// shakes: left empty they give 200, 200, 200, and only the middle one is felt.
    /// </summary>
    private TextInput[] waveDurations = [];

    private void Build()
    {
        new Veil(Object);
        var frame = new PopupFrame(Object, "HAPTICS", 1720, 880, () =>
        {
            // A repeating pattern has no end of its own and would go on after the panel is hidden.
            CancelHaptics();
            Object.SetActive(false);
        });
        // Nine rows take 762 of the 804 below the top; a nineteenth event would need a tenth row,
        // and 848.
        var events = new Grid(frame, 2) { Place = Place.TopLeft(48, 76), Cell = new(444, 74), Gap = new(12, 12) };
        foreach (var each in Enum.GetValues<HapticsEvent>())
            if (each != HapticsEvent.None)
                new Button(events, each.ToString(), () => HapticsController.CallOneShotHaptics(each)) { Style = Style.Tag, Size = new(444, 74) };

        var right = new Column(frame) { Place = Place.TopRight(48, 76, 680), Across = Lean.Stretch, Gap = 14 };
        new StrengthBar(right);

        var one = Group("ONE PULSE", OneShotHaptics);
        (oneDuration, oneAmplitude) = (Field(one, "200 ms"), Field(one, "1 - 255"));
        var wave = Group("WAVE", HapticWavesWithTiming);
        (waveDurations, waveRepeat) = ([Field(wave, "still"), Field(wave, "shake"), Field(wave, "still")], Field(wave, "again at"));
        // Both lists need the same count, or the amplitudes are dropped; a 0 among them is raised
        // to 1.
        var pattern = Group("PATTERN", HapticWavesWithTimingNAmplitude);
        (patternDurations, patternAmplitudes, patternRepeat) = (Field(pattern, "100,50,100"), Field(pattern, "255,1,90"), Field(pattern, "again at"));
        var known = new Row(right) { Gap = 10 };
        // These shake even when the player has switched vibration off; the other play buttons here
        // do not.
        foreach (var (name, effect) in new[]
        {
            ("TICK", HapticsV2.PredefinedEffect.EFFECT_TICK), ("CLICK", HapticsV2.PredefinedEffect.EFFECT_CLICK),
            ("DOUBLE", HapticsV2.PredefinedEffect.EFFECT_DOUBLE_CLICK), ("HEAVY", HapticsV2.PredefinedEffect.EFFECT_HEAVY_CLICK),
        }) new Button(known, name, () => HapticsV2.VibratePredefined(effect), Role.Secondary) { Size = new(162, 84), Style = Style.Tag };
        new Button(frame, "STOP", CancelHaptics, Role.Danger) { Place = Place.BottomRight(48, 48, 300, 100) };

        Row Group(string name, Action play)
        {
            new Label(right, name, Style.Label) { Align = Align.Left };
            var row = new Row(right) { Gap = 10 };
            new Button(row, "PLAY", play, Role.Secondary) { Size = new(150, 84), Style = Style.Label, Name = $"play {name}" };
            return row;
        }

        static TextInput Field(Row row, string hint) => new(row, hint, mostLetters: 40) { Grow = 1, Size = new(40, 84) };
    }

    /// <summary>How hard the device shakes at this moment.</summary>
    private sealed class StrengthBar(SceneObject parent) : Bar(parent, role: Role.Sun, text: "STRENGTH")
    {
        protected override void Draw(Brush brush)
        {
            Value = Vibrator.Instance.Strength;
            base.Draw(brush);
        }
    }
}
