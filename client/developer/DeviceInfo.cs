using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the game knows of this machine, and how strong the computer is that it plays against.</summary>
public sealed class DeviceInfo : Widget
{
    private static readonly string[] Difficulties = ["No difficulty setup", "Very Easy", "Easy", "Average", "Hard", "Very Hard"];

    private readonly Label text;

    public DeviceInfo(SceneObject parent) : base(parent, "device")
    {
        text = new Label(this, "", Style.Heading) { Place = Place.TopLeft(0, 0, 1400, 600), Wrap = true, Align = Align.Left };
        new Button(this, "WRITE DOWN ALL BONES", PrintBones) { Place = Place.BottomLeft(0, 0, 520, 84) };
        Add<Refresh>(refresh => refresh.Show = Show);
    }

    /// <summary>Of 1 to 5.</summary>
    public static string GetDifficulty(int difficulty) => difficulty is >= 1 and <= 5 ? Difficulties[difficulty] : Difficulties[0];

    private void Show()
    {
        var (device, canvas) = (Device.Instance, Game.Service<Canvases>().Units);
        text.Text = string.Join('\n',
            device.Model, device.Name, device.System, $"{RuntimeInformation.ProcessArchitecture} / {Environment.ProcessorCount}cores", $"{device.MemoryMegabytes}MB, {Environment.WorkingSet >> 20}MB used",
            $"{Game.Current.Host.Width} x {Game.Current.Host.Height}, {canvas.X:0} x {canvas.Y:0} units, {device.RefreshRate}Hz",
            NetworkInterface.GetIsNetworkAvailable() ? "Connected" : "Disconnected", PhysicsSceneManager.Instance is { } match ? GetDifficulty(match.Fixture.BotDifficulty) : GetDifficulty(0));
    }

    /// <summary>Each model once, into the log.</summary>
    private static void PrintBones()
    {
        foreach (var model in Game.All<ModelView>().Select(static each => each.Animator?.Model).OfType<Model>().Where(static each => each.Skeleton.Bones.Count > 0).Distinct())
        {
            Log.Info($"==== {model.Name}");
            foreach (var bone in model.Skeleton.Bones) Log.Info(bone.Name);
        }
    }
}
