/*
 * Shows a live summary of machine, screen, sound, network and battery, and offers two test
 * actions. A Refresh component calls Show four times a second, which rebuilds the whole text from
 * current values, so nothing is cached between calls. The buttons work apart from the label: one
 * logs bone names, the other schedules all notifications.
 */
using System.Runtime.InteropServices;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the game knows of this machine.</summary>
public sealed class DeviceInfo : Widget
{
    private readonly Label text;

    public DeviceInfo(SceneObject parent) : base(parent, "device")
    {
        text = new Label(this, "", Style.Heading) { Place = Place.TopLeft(0, 0, 1400, 640), Wrap = true, Align = Align.Left };
        new Button(this, "WRITE DOWN ALL BONES", PrintBones) { Place = Place.BottomLeft(0, 0, 520, 84) };
        new Button(this, "ALL NOTICES IN 3 MINUTES", static () => PushNotificationManager.Instance.ScheduleAllNotification())
        {
            Place = Place.BottomLeft(544, 0, 620, 84),
        };
        Add<Refresh>(refresh => refresh.Show = Show);
    }

    private void Show()
    {
        // Read anew at each call, since window size, network and charge can change while the page
        // is open; a null battery is shown as Unknown.
        var (device, canvas, battery) = (Device.Instance, Game.Service<Canvases>().Units, Battery.Read());
        // Escaped as a whole after joining, so that markup characters in a device or card name
        // appear as plain text. Shifting by 20 turns bytes into megabytes: 1073741824 becomes
        // 1024.
        text.Text = TextBlock.Escape(string.Join('\n',
            device.Model, device.Name, device.System, $"{RuntimeInformation.ProcessArchitecture} / {Environment.ProcessorCount}cores",
            $"{Renderer.Instance.CardName} / {CardMemory.All >> 20}MB", $"{device.MemoryMegabytes}MB, {Environment.WorkingSet >> 20}MB used",
            $"{Game.Current.Host.Width} x {Game.Current.Host.Height}, {canvas.X:0} x {canvas.Y:0} units, {device.RefreshRate}Hz",
            "[top] 0px [bottom] 0px [right] 0px [left] 0px", $"{SoundMixer.Rate}Hz / Stereo",
            device.NetworkWay switch { NetworkWay.Carrier => "Carrier connection", NetworkWay.Local => "Wifi Connection", _ => "Disconnected" },
            battery == null ? "Unknown" : $"{battery.Percent}% {battery.State}"));
    }

    /// <summary>Each model once, into the log.</summary>
    private static void PrintBones()
    {
        // OfType also drops the nulls left by views without an animator or model, so the bone
        // count can be read without a check. Distinct keeps a model shared by several views from
        // being logged repeatedly.
        foreach (var model in Game.All<ModelView>().Select(static each => each.Animator?.Model).OfType<Model>()
            .Where(static each => each.Skeleton.Bones.Count > 0).Distinct())
        {
            Log.Info($"==== {model.Name}");
            foreach (var bone in model.Skeleton.Bones) Log.Info(bone.Name);
        }
    }
}
