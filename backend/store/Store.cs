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
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, trophies INTEGER NOT NULL, data BLOB NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS players_by_trophies ON players (trophies);
        CREATE TABLE IF NOT EXISTS keys (kind TEXT, key TEXT, player TEXT NOT NULL, PRIMARY KEY (kind, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS records (owner TEXT, kind TEXT, id TEXT, data BLOB NOT NULL, PRIMARY KEY (owner, kind, id)) WITHOUT ROWID;
        """;

    private readonly Lock gate = new();
    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];

    /// <summary>Without a path everything is kept in memory and ends with the process.</summary>
    public Store(string? path = null)
    {
        if (path != null) Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path ?? ":memory:", Pooling = false }.ToString());
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = Schema;
        command.ExecuteNonQuery();
    }

    public T InTransaction<T>(Func<T> work)
    {
        lock (gate)
        {
            Run("BEGIN");
            try
            {
                var result = work();
                Run("COMMIT");
                return result;
            }
            catch
            {
                Run("ROLLBACK");
                throw;
            }
        }
    }

    public byte[]? Player(string id) => One("SELECT data FROM players WHERE id = $1", id);

    public void SavePlayer(string id, int trophies, byte[] data) => Run("INSERT OR REPLACE INTO players VALUES ($1, $2, $3)", id, trophies, data);

    public List<byte[]> BestPlayers(int count) => All("SELECT data FROM players ORDER BY trophies DESC, id LIMIT $1", count);

    public long PlayersAbove(int trophies) => Convert.ToInt64(Scalar("SELECT count(*) FROM players WHERE trophies > $1", trophies));

    /// <summary>A few players, other ones each time.</summary>
    public List<byte[]> SomePlayers(string except, string from, int count) =>
        All("SELECT data FROM players WHERE id <> $1 AND id > $2 LIMIT $3", except, from, count);

    /// <summary>The player that a device, a linked account or a name belongs to.</summary>
    public string? PlayerOf(string kind, string key) => Scalar("SELECT player FROM keys WHERE kind = $1 AND key = $2", kind, key) as string;

    public void SetKey(string kind, string key, string player) => Run("INSERT OR REPLACE INTO keys VALUES ($1, $2, $3)", kind, key, player);

    public void DropKey(string kind, string key) => Run("DELETE FROM keys WHERE kind = $1 AND key = $2", kind, key);

    public void DropPlayer(string id)
    {
        Run("DELETE FROM players WHERE id = $1", id);
        Run("DELETE FROM keys WHERE player = $1", id);
        Run("DELETE FROM records WHERE owner = $1", id);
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

    public void Put(string owner, string kind, string id, byte[] data) => Run("INSERT OR REPLACE INTO records VALUES ($1, $2, $3, $4)", owner, kind, id, data);

    public byte[]? Bytes(string owner, string kind, string id) =>
        One("SELECT data FROM records WHERE owner = $1 AND kind = $2 AND id = $3", owner, kind, id);

    public void Drop(string owner, string kind, string id) => Run("DELETE FROM records WHERE owner = $1 AND kind = $2 AND id = $3", owner, kind, id);

    /// <summary>Forgets all but the newest, where ids rise with time.</summary>
    public void KeepLast(string owner, string kind, int count) => Run(
        "DELETE FROM records WHERE owner = $1 AND kind = $2 AND id NOT IN (SELECT id FROM records WHERE owner = $1 AND kind = $2 ORDER BY id DESC LIMIT $3)", owner, kind, count);

    public void Dispose()
    {
        lock (gate)
        {
            foreach (var command in commands.Values) command.Dispose();
            connection.Dispose();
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

    private object? Scalar(string sql, params object[] values) => Command(sql, values).ExecuteScalar();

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
