namespace Quorvale.Backend;

internal static class Program
{
    private static void Main()
    {
        var clock = System.Diagnostics.Stopwatch.StartNew();
        using var server = new Server(new BackendSettings { ServerKey = "test" });
        Console.WriteLine($"{clock.ElapsedMilliseconds} ms");
    }
}
