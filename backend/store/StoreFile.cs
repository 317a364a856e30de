using Microsoft.Data.Sqlite;

namespace Quorvale.Backend;

/// <summary>
/// The file in which the players are kept, and its second copy. Each good start counts up a number in the file: one that is
/// unreadable, missing or older than its copy gives way to the copy.
/// </summary>
internal sealed class StoreFile(string path) : IDisposable
{
    private static readonly string[] Companions = ["-wal", "-shm"];

    private readonly string copy = path + ".copy";
    private readonly Lock gate = new();
    private Microsoft.Win32.SafeHandles.SafeFileHandle? log;
    private long written, safe;

    /// <summary>The file was broken, and the players are back as the last copy knew them.</summary>
    public bool IsRestored { get; private set; }

    /// <summary>File and copy were broken, and nobody is known any more.</summary>
    public bool IsLost { get; private set; }

    public SqliteConnection Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var kept = Starts(copy);
        if (File.Exists(path) ? Starts(path) is not { } starts || starts < kept : kept != null) Restore(kept != null);
        var connection = Connect(path);
        // Among many players each request reads other pages: 16 MB of them stay at hand.
        Run(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -16000;");
        return connection;
    }

    /// <summary>Everything could be read and prepared. What the log held is in the file itself from now on. On a full disk it stays where it is.</summary>
    public static void Confirm(SqliteConnection connection)
    {
        try { Run(connection, $"PRAGMA user_version = {Number(connection, "PRAGMA user_version") + 1}; PRAGMA wal_checkpoint(TRUNCATE);"); }
        catch (SqliteException error) when (error.SqliteErrorCode == SQLitePCL.raw.SQLITE_FULL)
        {
            Console.Error.WriteLine("backend: the disk is full. Players can look, but not play.");
        }
    }

    /// <summary>Makes the second copy anew, while others go on working.</summary>
    public void Copy()
    {
        var aside = copy + ".new";
        File.Delete(aside);
        using (var connection = Connect(path))
        {
            using var command = connection.CreateCommand();
            command.CommandText = "VACUUM INTO $1";
            command.Parameters.AddWithValue("$1", aside);
            command.ExecuteNonQuery();
        }
        using (var file = File.OpenHandle(aside, access: FileAccess.ReadWrite)) RandomAccess.FlushToDisk(file);
        File.Move(aside, copy, overwrite: true);
    }

    /// <summary>Counts a change that was written.</summary>
    public long Written() => Interlocked.Increment(ref written);

    /// <summary>Returns when this change is on the disk itself. Changes that arrive together share one wait.</summary>
    public void Secure(long change)
    {
        lock (gate)
        {
            if (safe >= change) return;
            var upTo = Interlocked.Read(ref written);
            log ??= File.OpenHandle(path + Companions[0], access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete);
            RandomAccess.FlushToDisk(log);
            safe = upTo;
        }
    }

    public void Dispose() => log?.Dispose();

    private static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }

    private void Restore(bool hasCopy)
    {
        Console.Error.WriteLine($"backend: {path} is broken{(hasCopy ? ", its copy takes its place" : "")}. What is left of it is kept beside it.");
        if (File.Exists(path)) File.Move(path, path + ".broken", overwrite: true);
        foreach (var end in Companions) File.Delete(path + end);
        IsLost = !hasCopy;
        if (!hasCopy) return;
        File.Copy(copy, path + ".new", overwrite: true);
        File.Move(path + ".new", path);
        IsRestored = true;
    }

    /// <summary>How often a file was opened well; nothing where it cannot be read whole.</summary>
    private static long? Starts(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            using var connection = Connect(file);
            using var command = connection.CreateCommand();
            command.CommandText = "PRAGMA quick_check(1)";
            return command.ExecuteScalar() is "ok" ? Number(connection, "PRAGMA user_version") : null;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            return null;
        }
    }

    private static long Number(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return (long)command.ExecuteScalar()!;
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
