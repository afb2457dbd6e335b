/*
 * Checks that saved data survives damaged files, failed writes and a second running program. Each
 * test works on real files in a temporary folder of its own, which Dispose deletes. Faults that
 * the storage code reports rather than throws arrive in m_Reports. Tests cause damage by writing
 * with File directly, past SafeFile and Preferences, and read preferences back through new
 * instances so that values come from disk, not memory.
 */
namespace Starveil.Engine.Tests.Storage;

public sealed class StorageTests : IDisposable
{
    private readonly DataFolder m_Folder = new(Directory.CreateTempSubdirectory("starveil-storage-").FullName);
    private readonly FaultLog m_Faults = new();
    private readonly List<string> m_Reports = [];

    public StorageTests() => m_Faults.Reported += (message, _) => m_Reports.Add(message);

    public void Dispose() => Directory.Delete(m_Folder.Path, recursive: true);

    /// <summary>
    /// The parser doubles as the check: int.Parse throws on damaged text, which makes SafeFile turn
    /// to the previous version. Null means that no version could be read.
    /// </summary>
    private string? ReadNumber(string path) => SafeFile.Read(path, text => int.Parse(text).ToString(), m_Faults.Report);

    [Fact]
    public void ADamagedFileIsSetAsideAndItsPreviousVersionIsRead()
    {
        var path = m_Folder.PathOf("saves/player.dat");
        Assert.Null(ReadNumber(path));
        SafeFile.Write(path, "1");
        // The second write keeps "1" as the previous version, which the fallback below needs.
        SafeFile.Write(path, "2");
        Assert.Equal("2", ReadNumber(path));

        File.WriteAllText(path, "2 and half a sent");
        Assert.Equal("1", ReadNumber(path));
        Assert.Equal("2 and half a sent", File.ReadAllText(path + ".damaged-1"));
        Assert.Contains("player.dat.damaged-1", Assert.Single(m_Reports));

        // The next save neither needs the damaged version nor touches it.
        SafeFile.Write(path, "3");
        Assert.Equal("3", ReadNumber(path));
        Assert.True(File.Exists(path + ".damaged-1"));

        SafeFile.Delete(path);
        // Delete has to remove the previous version too, or an old number would come back here.
        Assert.Null(ReadNumber(path));
    }

    [Fact]
    public void AWriteThatFailsLeavesTheOldVersion()
    {
        var path = m_Folder.PathOf("player.dat");
        SafeFile.Write(path, "1");
        // A folder in the place of the ".new" file makes the write fail before the old version is
        // touched.
        Directory.CreateDirectory(path + ".new");
        Assert.ThrowsAny<Exception>(() => SafeFile.Write(path, "2"));
        Assert.Equal("1", ReadNumber(path));
    }

    [Fact]
    public void PreferencesAreStoredAndADamagedFileIsTolerated()
    {
        var preferences = new Preferences(m_Folder, m_Faults);
        Assert.Equal((-1, "en"), (preferences.GetInt("asked", -1), preferences.GetText("language", "en")));
        preferences.Set("asked", 1);
        preferences.Set("language", "日本語 \"ja\"");
        preferences.Set("gone", 5);
        preferences.Remove("gone");
        preferences.Save();

        var again = new Preferences(m_Folder, m_Faults);
        Assert.Equal((1, "日本語 \"ja\""), (again.GetInt("asked", -1), again.GetText("language")));
        Assert.False(again.Has("gone"));
        Assert.Equal("", again.GetText("asked"));

        // Cut off in the middle. Only one save has happened so far, so there is no previous
        // version to fall back on and the settings start empty, with one report.
        File.WriteAllText(m_Folder.PathOf("preferences.json"), "{ \"asked\": 1, ");
        var fresh = new Preferences(m_Folder, m_Faults);
        Assert.False(fresh.Has("asked"));
        Assert.Contains("preferences.json", Assert.Single(m_Reports));
        fresh.Set("asked", 2);
        fresh.Save();
        Assert.Equal(2, new Preferences(m_Folder, m_Faults).GetInt("asked"));

        // If the file is empty, the previous version applies. Settings that were removed do not come back.
        m_Reports.Clear();
        fresh.Set("asked", 3);
        // The file now holds 3 and its previous version 2, which both rounds of the loop must
        // find. Reading must therefore leave the previous version in place.
        fresh.Save();
        foreach (var empty in new[] { "", "{}" })
        {
            File.WriteAllText(m_Folder.PathOf("preferences.json"), empty);
            Assert.Equal(2, new Preferences(m_Folder, m_Faults).GetInt("asked"));
        }
        var previous = new Preferences(m_Folder, m_Faults);
        previous.Clear();
        previous.Save();
        // Settings that were cleared and saved must stay gone, although an empty "{}" found in the
        // file above led back to the previous version.
        Assert.False(new Preferences(m_Folder, m_Faults).Has("asked"));
        Assert.Empty(m_Reports);
    }

    [Fact]
    public void PreferencesThatCannotBeSavedStayInMemoryAndAreSavedLater()
    {
        var preferences = new Preferences(m_Folder, m_Faults);
        var obstacle = Directory.CreateDirectory(m_Folder.PathOf("preferences.json.new"));
        preferences.Set("asked", 1);
        // The blocked save reports its fault instead of throwing, and the value stays readable in
        // memory.
        preferences.Save();
        Assert.Equal(1, preferences.GetInt("asked"));
        Assert.Single(m_Reports);

        obstacle.Delete();
        // Nothing was set since the failed save, so the preferences must still know that they have
        // something to write.
        preferences.Save();
        Assert.Equal(1, new Preferences(m_Folder, m_Faults).GetInt("asked"));
    }

    [Fact]
    public void AnArgumentSetsTheDataFolderAndFileNamesCannotLeaveIt()
    {
        var other = m_Folder.PathOf("elsewhere");
        // With or without a separator at its end, the argument must lead to the same folder, which
        // Locate also creates.
        foreach (var named in new[] { other, other + Path.DirectorySeparatorChar })
            Assert.Equal(Path.Combine(other, "x.dat"), DataFolder.Locate("Starveil", ["--quiet", "--data", named]).PathOf("x.dat"));
        Assert.True(Directory.Exists(other));
        Assert.Throws<SetupException>(() => DataFolder.Locate("Starveil", ["--data"]));

        // Climbing out, a rooted path, an empty name, and a path that goes down one step but up
        // two are all refused.
        foreach (var name in new[] { "../x.dat", "/etc/passwd", "", "a/../../x" })
            Assert.Throws<ArgumentException>(() => m_Folder.PathOf(name));

        // An ordinary file stands where a folder would be needed, so creating the folder fails.
        // The message must name the argument that can change it.
        File.WriteAllText(m_Folder.PathOf("file"), "");
        Assert.Contains("--data", Assert.Throws<SetupException>(() => new DataFolder(m_Folder.PathOf("file/folder"))).Message);
    }

    [Fact]
    public async Task ASecondProgramCannotLockTheFolderButCanNotifyTheFirst()
    {
        var first = FolderClaim.Take(m_Folder)!;
        Assert.Null(FolderClaim.Take(m_Folder));
        // A failed attempt to take the folder does not count as a request to the holder.
        Assert.False(first.WasWanted());

        // Asking runs on another thread because the holder has to respond meanwhile. The loop
        // below plays the holder, and also ends if the request finishes without being noticed.
        var answer = Task.Run(() => FolderClaim.AskHolder(m_Folder));
        while (!answer.IsCompleted && !first.WasWanted()) await Task.Delay(1);
        Assert.True(await answer);
        // The loop has already taken the notice, and one request is reported only once.
        Assert.False(first.WasWanted());

        first.Dispose();
        FolderClaim.Take(m_Folder)!.Dispose();
    }
}
