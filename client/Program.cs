/*
 * Starts the game and turns the ways it can end into an exit code. Main reads the options, checks
 * the content, makes the home folder, claims it through the doorbell, opens the log and only then
 * plays. A step that cannot go on returns early: 1 after a complaint, 0 when the game is already
 * running. Damaged content may show up before play, during it or on another thread, and is
 * reported by ComplainOfDamage in each case.
 */
using Quorvale.Engine;

namespace Quorvale;

internal static class Program
{
    private static async Task<int> Main(string[] args)
    {
        if (StartOptions.Read(args) is not { } options) return Explain(args);
        // Who plays where others do must come with his key: he is only reminded.
        if (options.Reminder is { } due && !(WindowHost.Remind(due.Title, due.Text) && options.NamesHome)) return 0;
        if (!AssetFolder.IsThere) return Complain($"The game's content is missing: put the folder \"assets\" into {AppContext.BaseDirectory} or above it.");
        if (Tables.FindDamage() is { } damage) return ComplainOfDamage(damage);
        // Must come before the doorbell and the log, which both get this folder; one that exists
        // already is left alone.
        try { Directory.CreateDirectory(options.Home); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Complain($"The game can't save anything in {options.Home}. Choose another folder with --home. ({error.Message})");
        }
        using var bell = Doorbell.HangOrRing(options.Home, options.Link ?? "");
        if (bell == null)
        {
            Console.WriteLine("Quorvale is already running: here it is. Close it first to start it with other options.");
            return 0;
        }
        Log.KeepIn(Path.Combine(options.Home, "log.txt"));
        // Hears what the catches below cannot, such as an exception on another thread.
        AppDomain.CurrentDomain.UnhandledException += static (_, ending) =>
        {
            var error = (Exception)ending.ExceptionObject;
            Log.Error("The game ends", error);
            if (WrongTable(error) is { } wrong) Environment.Exit(ComplainOfDamage(wrong.Message));
        };
        // Disposed before the bell, since usings end in reverse order.
        await using var local = options.Server != null ? null : new LocalServer(Path.Combine(options.Home, "backend"), options.House, options.IsForDeveloper);
        AppConfig.IsDeveloper = options.IsForDeveloper;
        try { new Sitting(options, local).Play(bell); }
        catch (InvalidOperationException error) { return Complain(error.Message); }
        catch (Exception error) when (WrongTable(error) is { } wrong)
        {
            Log.Error("The game ends", error);
            return ComplainOfDamage(wrong.Message);
        }
        return 0;
    }

    private static int Explain(string[] args)
    {
        // Only a lone "--help" or "-h" counts as asked and gives 0.
        var isAsked = args is ["--help" or "-h"];
        if (!isAsked) Console.Error.WriteLine($"Not understood: {string.Join(' ', args)}");
        Console.WriteLine(StartOptions.Help);
        return isAsked ? 0 : 1;
    }

    /// <summary>
    /// Follows the inner exceptions down to the first InvalidDataException; null when the chain
    /// ends without one.
    /// </summary>
    private static InvalidDataException? WrongTable(Exception? error) =>
        error is null or InvalidDataException ? (InvalidDataException?)error : WrongTable(error.InnerException);

    private static int ComplainOfDamage(string what) => Complain($"The game's content is damaged: install it again. ({what})");

    private static int Complain(string what)
    {
        Console.Error.WriteLine(what);
        return 1;
    }
}
