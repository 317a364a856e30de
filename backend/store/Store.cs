using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Quorvale.Backend;

/// <summary>
/// The players and all that is kept for them, in one file. Every change happens inside <see cref="InTransaction{T}"/>:
/// what it returned is on the disk, what threw has never happened.
/// </summary>
internal sealed class Store : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, trophies INTEGER NOT NULL, data BLOB NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS players_by_trophies ON players (trophies);
        CREATE TABLE IF NOT EXISTS keys (kind TEXT, key TEXT, player TEXT NOT NULL, PRIMARY KEY (kind, key)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS keys_by_player ON keys (player);
        CREATE TABLE IF NOT EXISTS records (owner TEXT, kind TEXT, id TEXT, data BLOB NOT NULL, PRIMARY KEY (owner, kind, id)) WITHOUT ROWID;

        -- How many players hold so many trophies: a rank must not cost more the more players there are.
        CREATE TABLE IF NOT EXISTS ladder (trophies INTEGER PRIMARY KEY, players INTEGER NOT NULL);
        INSERT INTO ladder SELECT trophies, count(*) FROM players WHERE NOT EXISTS (SELECT 1 FROM ladder) GROUP BY trophies;
        CREATE TRIGGER IF NOT EXISTS player_came AFTER INSERT ON players BEGIN
            INSERT INTO ladder VALUES (new.trophies, 1) ON CONFLICT DO UPDATE SET players = players + 1;
        END;
        CREATE TRIGGER IF NOT EXISTS player_moved AFTER UPDATE OF trophies ON players WHEN old.trophies <> new.trophies BEGIN
            UPDATE ladder SET players = players - 1 WHERE trophies = old.trophies;
            INSERT INTO ladder VALUES (new.trophies, 1) ON CONFLICT DO UPDATE SET players = players + 1;
        END;
        CREATE TRIGGER IF NOT EXISTS player_left AFTER DELETE ON players BEGIN
            UPDATE ladder SET players = players - 1 WHERE trophies = old.trophies;
        END;
        """;

    private readonly Lock gate = new();
    private readonly StoreFile? file;
    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];

    /// <summary>What was last made of the best players, and how many trophies bring somebody among them.</summary>
    private (Array Players, int From)? best;

    /// <summary>Without a path everything is kept in memory and ends with the process.</summary>
    public Store(string? path = null)
    {
        if (path != null) file = new StoreFile(path);
        connection = file?.Open() ?? new SqliteConnection("Data Source=:memory:");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = Schema;
        command.ExecuteNonQuery();
        if (file != null) StoreFile.Confirm(connection);
    }

    /// <summary>The players are back as an older copy knew them: their file was broken.</summary>
    public bool IsRestored => file is { IsRestored: true };
    public bool IsLost => file is { IsLost: true };

    /// <summary>Whether the running transaction has changed anything yet.</summary>
    public bool HasChanged { get; private set; }

    /// <summary>Makes the second copy anew.</summary>
    public void Copy() => file?.Copy();

    public T InTransaction<T>(Func<T> work)
    {
        T result;
        var change = 0L;
        lock (gate)
        {
            Run("BEGIN");
            HasChanged = false;
            try
            {
                result = work();
                Run("COMMIT");
            }
            catch
            {
                best = null;
                // A full disk has ended it already.
                if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0) Run("ROLLBACK");
                throw;
            }
            if (HasChanged && file != null) change = file.Written();
        }
        // Others may go on meanwhile.
        if (change > 0) file!.Secure(change);
        return result;
    }

    public byte[]? Player(string id) => One("SELECT data FROM players WHERE id = $1", id);

    public void SavePlayer(string id, int trophies, byte[] data)
    {
        if (best?.From <= trophies || best?.From <= Convert.ToInt32(Scalar("SELECT trophies FROM players WHERE id = $1", id) ?? 0)) best = null;
        Change("INSERT INTO players VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET trophies = excluded.trophies, data = excluded.data", id, trophies, data);
    }

    /// <summary>Read anew only when one of them has changed.</summary>
    public T[] BestPlayers<T>(int count, Func<byte[], T> read)
    {
        if (best?.Players is T[] known) return known;
        T[] made = [.. All("SELECT data FROM players ORDER BY trophies DESC, id LIMIT $1", count).Select(read)];
        var last = Scalar("SELECT trophies FROM players ORDER BY trophies DESC, id LIMIT 1 OFFSET $1", count - 1);
        best = (made, last == null ? int.MinValue : Convert.ToInt32(last));
        return made;
    }

    public long PlayersAbove(int trophies) => Convert.ToInt64(Scalar("SELECT coalesce(sum(players), 0) FROM ladder WHERE trophies > $1", trophies));

    /// <summary>A few players, other ones each time.</summary>
    public List<string> SomePlayers(string except, string from, int count) =>
        Texts("SELECT id FROM players WHERE id <> $1 AND id > $2 LIMIT $3", except, from, count);

    /// <summary>The player that a device, a linked account or a name belongs to.</summary>
    public string? PlayerOf(string kind, string key) => Scalar("SELECT player FROM keys WHERE kind = $1 AND key = $2", kind, key) as string;

    public void SetKey(string kind, string key, string player) => Change("INSERT OR REPLACE INTO keys VALUES ($1, $2, $3)", kind, key, player);

    public void DropKey(string kind, string key) => Change("DELETE FROM keys WHERE kind = $1 AND key = $2", kind, key);

    /// <summary>All keys of a kind that open one player open another one from now on.</summary>
    /// <param name="but">This one stays.</param>
    public void MoveKeys(string kind, string from, string to, string but) =>
        Change("UPDATE keys SET player = $3 WHERE kind = $1 AND player = $2 AND key <> $4", kind, from, to, but);

    public void DropPlayer(string id)
    {
        best = null;
        Change("DELETE FROM players WHERE id = $1", id);
        Change("DELETE FROM keys WHERE player = $1", id);
        Change("DELETE FROM records WHERE owner = $1", id);
    }

    /// <summary>Anything else that is kept for an owner, by kind and id.</summary>
    public T? Get<T>(string owner, string kind, string id) where T : class, IMessage<T>, new() =>
        One("SELECT data FROM records WHERE owner = $1 AND kind = $2 AND id = $3", owner, kind, id) is { } data ? Parsed<T>(data) : null;

    public List<T> GetAll<T>(string owner, string kind) where T : class, IMessage<T>, new() =>
        [.. All("SELECT data FROM records WHERE owner = $1 AND kind = $2 ORDER BY id", owner, kind).Select(Parsed<T>)];

    /// <summary>The newest ones, where ids rise with time.</summary>
    public List<T> GetLast<T>(string owner, string kind, int count) where T : class, IMessage<T>, new() =>
        [.. All("SELECT data FROM records WHERE owner = $1 AND kind = $2 ORDER BY id DESC LIMIT $3", owner, kind, count).Select(Parsed<T>)];

    public void Put(string owner, string kind, string id, IMessage data) => Put(owner, kind, id, data.ToByteArray());

    public void Put(string owner, string kind, string id, byte[] data) =>
        Change("INSERT OR REPLACE INTO records VALUES ($1, $2, $3, $4)", owner, kind, id, data);

    public byte[]? Bytes(string owner, string kind, string id) =>
        One("SELECT data FROM records WHERE owner = $1 AND kind = $2 AND id = $3", owner, kind, id);

    /// <summary>In their order.</summary>
    public List<string> Ids(string owner, string kind) => Texts("SELECT id FROM records WHERE owner = $1 AND kind = $2 ORDER BY id", owner, kind);

    public void Drop(string owner, string kind, string id) => Change("DELETE FROM records WHERE owner = $1 AND kind = $2 AND id = $3", owner, kind, id);

    /// <summary>Forgets all but the newest, where ids rise with time.</summary>
    public void KeepLast(string owner, string kind, int count) => Change(
        "DELETE FROM records WHERE owner = $1 AND kind = $2 AND id NOT IN (SELECT id FROM records WHERE owner = $1 AND kind = $2 ORDER BY id DESC LIMIT $3)",
        owner, kind, count);

    public void Dispose()
    {
        lock (gate)
        {
            foreach (var command in commands.Values) command.Dispose();
            connection.Dispose();
            file?.Dispose();
        }
    }

    private static T Parsed<T>(byte[] data) where T : IMessage<T>, new()
    {
        var made = new T();
        made.MergeFrom(data);
        return made;
    }

    private byte[]? One(string sql, params object[] values) => Scalar(sql, values) as byte[];

    private List<byte[]> All(string sql, params object[] values)
    {
        var found = new List<byte[]>();
        using var rows = Command(sql, values).ExecuteReader();
        while (rows.Read()) found.Add((byte[])rows[0]);
        return found;
    }

    private List<string> Texts(string sql, params object[] values)
    {
        var found = new List<string>();
        using var rows = Command(sql, values).ExecuteReader();
        while (rows.Read()) found.Add(rows.GetString(0));
        return found;
    }

    private object? Scalar(string sql, params object[] values) => Command(sql, values).ExecuteScalar();

    private void Change(string sql, params object[] values) => HasChanged |= Command(sql, values).ExecuteNonQuery() > 0;

    private void Run(string sql, params object[] values) => Command(sql, values).ExecuteNonQuery();

    /// <summary>Commands are made once and kept.</summary>
    private SqliteCommand Command(string sql, object[] values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            commands[sql] = command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
        }
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }
}
