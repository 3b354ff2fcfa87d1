/*
 * Builds data files with DataFile.Update, spoils or outdates them, and checks which of them
 * LocalDataManager accepts at the start. A test puts a file at the stored path or queues it as a
 * download reply, then Load runs installing and reading as one routine of the host. The verdict is
 * read from the lists in Data: a filled one means that a file was used, an empty one that none
 * was. The files lie in a temporary folder, which is the host's profile and is deleted at the end.
 */
using Server;

namespace Tests;

/// <summary>The reference data's file: only a whole one of the right version takes the place of the old one.</summary>
public sealed class LocalDataTests() : CoreTest(Directory.CreateTempSubdirectory("tavin").FullName), IDisposable
{
    string Folder => host.Options.Profile!;

    /// <summary>
    /// Implemented explicitly, so that Dispose() inside still means the inherited method and does
    /// not call itself. The inherited clean-up goes first, as the folder it may still use is
    /// deleted after it.
    /// </summary>
    void IDisposable.Dispose()
    {
        Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    string Stored => Path.Combine(Folder, LocalDataManager.DB_NAME);

    (byte[] File, int Version) Make(byte[] document)
    {
        string path = Path.Combine(Folder, "made");
        int version = DataFile.Update(path, document, keys);
        return (File.ReadAllBytes(path), version);
    }

    void Load(int version)
    {
        // Becomes true only if both steps got to their end within the run; a routine that hangs or
        // breaks off fails the test here.
        bool ended = false;
        System.Collections.IEnumerator Start()
        {
            yield return LocalDataManager.Ins.InstallDB(version);
            yield return LocalDataManager.Ins.LoadRefInitData();
            ended = true;
        }
        host.Routines.Start(Start());
        Run(30);
        Assert.True(ended);
        host.Log.ForgetErrors(); // files that can't be used
    }

    byte[] Query(byte[] content, string change)
    {
        string path = Path.Combine(Folder, "changed");
        File.WriteAllBytes(path, content);
        // Without pooling the connection lets go of the file when it is disposed, so that it can
        // be read, overwritten and deleted afterwards.
        using (var file = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={path};Pooling=False"))
        {
            file.Open();
            using var command = file.CreateCommand();
            command.CommandText = change;
            command.ExecuteNonQuery();
        }
        return File.ReadAllBytes(path);
    }

    [Fact]
    public void Bad_downloads_are_tried_again_and_a_good_file_stays()
    {
        var (good, version) = Make(PlayTest.World.Document);
        // One more space makes another document, and thus a whole file whose version is not the
        // one asked for.
        var (old, _) = Make([.. PlayTest.World.Document, (byte)' ']);
        foreach (byte[] content in (byte[][])[new byte[30_000], old, good[..^30_000], good]) server.Downloads.Enqueue(new WebReply(200, content));
        Load(version);
        Assert.NotEmpty(Data.r_explore_list);
        Assert.Single(server.Downloads);

        // With no download left and the list emptied, only the file kept by the first load can
        // fill it again.
        server.Downloads.Clear();
        Data.r_account_level_list.Clear();
        Load(version);
        Assert.NotEmpty(Data.r_account_level_list);
    }

    /// <summary>The start then asks the game server itself for the data.</summary>
    [Theory]
    [InlineData("DELETE FROM r_data")]
    [InlineData("DROP TABLE lx_sqlite_ver; CREATE VIEW lx_sqlite_ver AS WITH n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT i AS sqlite_ver FROM n WHERE i < 0")]
    [InlineData("DROP TABLE r_data; CREATE VIEW r_data AS SELECT zeroblob(900000000) AS ts_data, 1 AS ref_data")]
    public void A_server_with_nothing_but_bad_files_does_not_hold_the_start_up(string fault)
    {
        // The faults are a table without rows, a view that counts up for ever because i starts at
        // 1 and is never below 0, and a single value of 900,000,000 bytes.
        var (good, version) = Make(PlayTest.World.Document);
        server.Downloads.Enqueue(new WebReply(200, Query(good, fault)));
        Load(version);
        Assert.Empty(Data.r_account_level_list);
    }

    /// <summary>The same file lies on the player's device and at the server.</summary>
    [Theory]
    [InlineData("lx_sqlite_ver SET sqlite_ver = NULL")]
    [InlineData("lx_sqlite_ver SET sqlite_ver = 99999999999")]
    [InlineData("r_data SET ts_data = 'x'")]
    [InlineData("r_data SET ts_data = NULL")]
    [InlineData("r_data SET ref_data = NULL")]
    public void A_damaged_file_is_replaced(string damage)
    {
        var (good, version) = Make(PlayTest.World.Document);
        byte[] damaged = Query(good, "UPDATE " + damage);
        File.WriteAllBytes(Stored, damaged);
        server.Downloads.Enqueue(new WebReply(200, good));
        Load(version);
        Assert.NotEmpty(Data.r_explore_list);

        File.WriteAllBytes(Stored, damaged);
        // The document is the same as before, yet the damaged file must be rewritten and not kept
        // as up to date.
        Assert.Equal(version, DataFile.Update(Stored, PlayTest.World.Document, keys));
        Assert.NotEqual(damaged, File.ReadAllBytes(Stored));
    }

    /// <summary>The start then asks the game server itself for the data.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_old_file_is_not_used_when_the_new_one_cannot_be_stored(bool isDiskFull)
    {
        var (good, version) = Make(PlayTest.World.Document);
        File.WriteAllBytes(Stored, Make([.. PlayTest.World.Document, (byte)' ']).File);
        server.Downloads.Enqueue(new WebReply(200, isDiskFull ? good : new byte[30_000]));
        // A folder of that name makes opening a file there fail, even though the download itself
        // is good.
        if (isDiskFull) Directory.CreateDirectory(Stored + ".next"); // nothing can be written there
        Load(version);
        Assert.Empty(Data.r_explore_list);
    }
}
