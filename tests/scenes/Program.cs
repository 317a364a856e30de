/*
 * Runs the scene named by the first argument in a window, or lists the names there are. Scenes are
 * found by reflection, so a new concrete subclass of TestScene needs no entry here. One window
 * lasts for the whole run, while each round of the loop builds a fresh Game and a fresh scene in
 * it.
 */
using Quorvale.Engine;
using Quorvale.Scenes;

var scenes = typeof(TestScene).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TestScene)) && !type.IsAbstract).OrderBy(type => type.Name).ToArray();
var chosen = args.Length == 0 ? null : scenes.FirstOrDefault(type => type.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen is null)
{
    Console.WriteLine("./play --scene NAME [WIDTHxHEIGHT]");
    foreach (var scene in scenes) Console.WriteLine($"  {scene.Name}");
    // Asking for the list is a success, a name that fits no scene a failure for the calling shell.
    return args.Length == 0 ? 0 : 1;
}
var size = args.Length > 1 ? args[1].Split('x').Select(int.Parse).ToArray() : [1280, 720];
using var host = new WindowHost($"Quorvale: {chosen.Name}", size[0], size[1])
{
    DataFolder = Path.Combine(Environment.GetEnvironmentVariable("KEEP") ?? ScratchFolder.New(), "data"),
};
if (Environment.GetEnvironmentVariable("NOAHEAD") == null) Quorvale.ReadyAhead.Begin();
// Whoever logs out, or lets friends in, begins anew.
for (var again = true; again; host.QuitRequested &= !again)
{
    again = false;
    using var game = new Game(host);
    ((TestScene)Activator.CreateInstance(chosen)!).Build();
    // The quit request ends this round; again makes the loop withdraw it and go round once more.
    Quorvale.AppService.Instance.RestartRequested += () => host.QuitRequested = again = true;
    // Scenes that show one ball or one film begin to keep it themselves, when it comes.
    if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file && Environment.GetEnvironmentVariable("NOW") != null)
        Game.Service<Film>().Begin(file);
    host.Run(game);
}
return 0;
