using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>The reference data as the file that clients download, sealed with the profile's keys.</summary>
static class DataFile
{
    public const string Name = "TR_LocalDB.sqlite";

    /// <summary>Makes the file unless it is there already, and gives its version: another document or another key has another number.</summary>
    public static int Update(string path, byte[] document, PacketKeys keys)
    {
        byte[] mark = SHA256.HashData([.. document, .. Encoding.UTF8.GetBytes(keys.ToJson())]);
        int version = BinaryPrimitives.ReadInt32LittleEndian(mark) & int.MaxValue;
        if (VersionOf(path) == version) return version;

        string next = path + ".next";
        File.Delete(next);
        Write(next, version, document, new Packet(keys));
        File.Move(next, path, overwrite: true);
        return version;
    }

    static int? VersionOf(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            using var file = Open(path);
            return Convert.ToInt32(Command(file, "SELECT sqlite_ver FROM lx_sqlite_ver").ExecuteScalar(), null);
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    static void Write(string path, int version, byte[] document, Packet packet)
    {
        var time = DateTime.MinValue.AddSeconds(RandomNumberGenerator.GetInt32(24 * 60 * 60));
        using var file = Open(path);
        Command(file, "CREATE TABLE lx_sqlite_ver (sqlite_ver INTEGER); CREATE TABLE r_data (ref_data BLOB, ts_data TEXT)").ExecuteNonQuery();
        Command(file, "INSERT INTO lx_sqlite_ver VALUES ($0)", version).ExecuteNonQuery();
        Command(file, "INSERT INTO r_data VALUES ($0, $1)",
            Encoding.ASCII.GetBytes(packet.Seal(document, time)), packet.Seal($"{time.Hour}|{time.Minute}|{time.Second}")).ExecuteNonQuery();
    }

    static SqliteConnection Open(string path)
    {
        var file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        file.Open();
        return file;
    }

    static SqliteCommand Command(SqliteConnection file, string sql, params object[] values)
    {
        var command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }
}
