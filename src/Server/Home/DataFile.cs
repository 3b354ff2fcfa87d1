using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>The reference data as the file that clients download, sealed with the profile's keys.</summary>
static class DataFile
{
    public const string Name = "TR_LocalDB.sqlite";

    /// <summary>Makes the file unless a whole one is there, and gives its version: another document or another key has another number.</summary>
    public static int Update(string path, byte[] document, PacketKeys keys)
    {
        byte[] mark = SHA256.HashData([.. document, .. Encoding.UTF8.GetBytes(keys.ToJson())]);
        int version = BinaryPrimitives.ReadInt32LittleEndian(mark) & int.MaxValue;
        var packet = new Packet(keys);
        if (IsWhole(path, version, document, packet)) return version;

        string next = path + ".next";
        File.Delete(next);
        Write(next, version, document, packet);
        File.Move(next, path, overwrite: true);
        return version;
    }

    /// <summary>Whether clients find the document in the file. One that only looks right would keep all of them from starting.</summary>
    static bool IsWhole(string path, int version, byte[] document, Packet packet)
    {
        if (!File.Exists(path)) return false;
        try
        {
            using var file = Open(path);
            using var row = Command(file, "SELECT sqlite_ver, ref_data, ts_data FROM lx_sqlite_ver, r_data").ExecuteReader();
            if (!row.Read() || row.GetInt32(0) != version) return false;
            int[] time = [.. packet.Open(row.GetString(2)).Split('|').Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
            string text = packet.Open(Encoding.ASCII.GetString((byte[])row.GetValue(1)), new DateTime(1, 1, 1, time[0], time[1], time[2]));
            return Encoding.UTF8.GetBytes(text).AsSpan().SequenceEqual(document);
        }
        catch (Exception) { return false; } // whatever it is, a new one takes its place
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
