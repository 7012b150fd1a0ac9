/*
 * Exercises what the engine keeps outside the game: settings, files replaced safely, the claim on
 * a folder, the log file and the terms of a language. Most tests provoke trouble with the file
 * system itself, by a locked file, a folder where a file should go or a name that is too long, and
 * then check what was kept and what was logged. Hold and Block make such an obstacle and return a
 * Passing, whose thread takes it away after 100 ms while the code under test is already trying.
 */
using System.Collections.Concurrent;
using System.Text;
using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

public class StorageTests
{
    [Fact]
    public void SettingsOutliveTheWorldAndADamagedFileIsSetAside()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "settings.json");
        using (var world = new World(1))
        {
            // Save is not called in this block: the values have to be in the file once the world
            // is disposed.
            world.Set(new SettingsStore(path));
            var store = world.Get<SettingsStore>();
            Assert.Equal(3, store.GetInt("volume", 3));
            store.Set("volume", 0.25f);
            store.Set("name", "Åse \"Kiln\"");
            store.Set("gone", 1);
            store.Delete("gone");
        }
        using (var world = new World(1))
        {
            var store = new SettingsStore(path);
            // "volume" holds 0.25, which is no whole number, so GetInt gives its default 7 and not
            // a rounded 0.
            Assert.Equal((0.25f, 7, "Åse \"Kiln\"", false), (store.GetFloat("volume"), store.GetInt("volume", 7), store.GetText("name"), store.Has("gone")));
            File.WriteAllText(path, """{ "volume": 0.5, "name": "by hand" }""");
            Assert.Equal(0.5f, new SettingsStore(path).GetFloat("volume"));
            // With the mark that some editors put before the text.
            File.WriteAllText(path, """{ "volume": 0.75, /* loud */ }""", Encoding.UTF8);
            // The text also has a comment and a trailing comma. Strict JSON allows neither, but a
            // file edited by hand may hold both.
            Assert.Equal(0.75f, new SettingsStore(path).GetFloat("volume"));
            // A text cut off in the middle counts as damaged: the caller gets its default 1, one
            // error is logged, and the broken text stays under another name for the player to
            // rescue.
            File.WriteAllText(path, "{ \"volume\": ");
            Assert.Equal(1, new SettingsStore(path).GetFloat("volume", 1));
            Assert.Contains("settings.json.damaged-", Assert.Single(world.Log.Errors));
            Assert.Contains(Directory.GetFiles(assets.Root), file => file.Contains(".damaged-") && File.ReadAllText(file) == "{ \"volume\": ");
        }
    }

    [Fact]
    public void DamagedSettingsThatCannotBeSetAsideKeepNobodyFromTheGame()
    {
        using var assets = new AssetFolder();
        // No longer name fits into a folder.
        string path = Path.Combine(assets.Root, new string('s', 250));
        // The name has 250 characters, and ".damaged-" alone would add 9. That makes 259, above
        // the 255 that common file systems allow, so setting the file aside has to fail. The
        // default and one logged error are still expected.
        File.WriteAllText(path, "{ \"volume\": ");
        Assert.Equal(1, new SettingsStore(path).GetFloat("volume", 1));
        Assert.Contains("damaged", Assert.Single(assets.World.Log.Errors));
    }

    /// <summary>Scanners for viruses and backups open new files: that passes.</summary>
    [Fact]
    public void AFileThatSomebodyHoldsIsTriedAgain()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "save.dat"), backup = path + ".bak";
        SafeFile.Write(path, "one"u8);
        using (Hold(path))
            Assert.Equal("one"u8, SafeFile.Read(path));
        // A write needs the name with ".new" for itself. Hold creates that file and locks it, so
        // the first attempt fails.
        using (Hold(path + ".new"))
            SafeFile.Write(path, "two"u8, backup);
        // Other systems let go of a file's name whoever reads it: a folder in its place refuses as Windows does.
        using (Block(backup))
            SafeFile.Write(path, "three"u8, backup);
        using (Block(path))
            SafeFile.Write(path, "four"u8);
        // Writing "two" turns "one" into the backup. Block deletes that backup, and writing
        // "three" then leaves "two" there. The last write names no backup, so only the file itself
        // changes, to "four".
        Assert.Equal(("two", "four"), (File.ReadAllText(backup), File.ReadAllText(path)));
    }

    [Fact]
    public void SettingsThatCouldNotBeWrittenAreWrittenLater()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "settings.json");
        using var world = new World(1);
        var store = new SettingsStore(path);
        world.Set(store);
        // A folder with this name makes each write fail until it is deleted. Nothing here calls
        // Save: running the world has to bring about both the failed attempt, seen by its error,
        // and the later one that succeeds.
        Directory.CreateDirectory(path + ".new");
        store.Set("language", "ja");
        world.RunUntil(() => world.Log.Errors.Count > 0);
        Directory.Delete(path + ".new");
        world.RunUntil(() => File.Exists(path));
        Assert.Equal("ja", new SettingsStore(path).GetText("language"));
        // The last chance, when the game is closed.
        Directory.CreateDirectory(path + ".new");
        store.Set("language", "ko");
        // The folder is in the way again, so this Save cannot write, and it must not throw. The
        // value stays due until the world is disposed, which comes after the folder has gone.
        store.Save();
        Directory.Delete(path + ".new");
        world.Dispose();
        using var next = new World(1);
        Assert.Equal("ko", new SettingsStore(path).GetText("language"));
    }

    /// <summary>What was set before it lets go of them counts.</summary>
    [Fact]
    public void SettingsThatAnotherProgramHoldsAreThereWhenItLetsGo()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "settings.json");
        File.WriteAllText(path, """{ "language": "ja", "device": "this one" }""");
        SettingsStore store;
        // FileShare.None keeps the store from reading the file for the whole block, so "language"
        // is empty for now.
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            store = new(path);
            Assert.Equal("", store.GetText("language"));
            store.Set("language", "en");
        }
        // With the lock gone the file can be read after all: "device" comes from it, while
        // "language" keeps the "en" that was set meanwhile and does not fall back to "ja".
        Assert.True(store.Has("device"));
        store.Save();
        // The count of 1 shows that neither a ".new" nor a ".damaged-" file is left beside the
        // settings.
        Assert.Equal(("en", "this one", 1), (new SettingsStore(path).GetText("language"), store.GetText("device"), Directory.GetFiles(assets.Root, "settings.json*").Length));
    }

    [Fact]
    public void SettingsThatCannotBeReadAreKeptAside()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "settings.json");
        File.WriteAllText(path, """{ "language": "ja", "folder": "copies" }""");
        SettingsStore store;
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            store = new(path);
            store.Set("language", "en");
            // Unlike in the test before, Save comes while the lock still lasts, so the store
            // writes without ever having read the file. The old text must then survive under a
            // ".damaged-" name.
            store.Save();
        }
        Assert.Contains("copies", File.ReadAllText(Assert.Single(Directory.GetFiles(assets.Root, "*.damaged-*"))));
        Assert.Equal("en", new SettingsStore(path).GetText("language"));
    }

    [Fact]
    public void WorldsSideBySideShareTheSettings()
    {
        using var assets = new AssetFolder();
        string path = Path.Combine(assets.Root, "settings.json");
        // The loop's bodies run on several threads at once, each with its own world and log, so
        // their errors are gathered in a collection that takes additions from all of them.
        var errors = new ConcurrentBag<string>();
        Parallel.For(0, 200, i =>
        {
            using var world = new World(1);
            var store = new SettingsStore(path);
            store.Set("number", i);
            store.Save();
            foreach (string error in world.Log.Errors)
                errors.Add(error);
        });
        Assert.Empty(errors);
        using var last = new World(1);
        // Which of the 200 writes comes last is open, so only the presence of a number can be
        // checked, not its value.
        Assert.True(new SettingsStore(path).Has("number"));
    }

    [Fact]
    public void AFolderBelongsToOneProgramAndASecondCallsIt()
    {
        using var assets = new AssetFolder();
        using (var first = OnlyWindow.Claim(assets.Root))
        {
            Assert.Null(first.TakeCall());
            foreach (string link in new[] { "", "cindertide://battlepass" })
            {
                // While the folder is taken, Claim gives null and leaves its link for the holder.
                // A patience of 0 spares the wait for the holder to end.
                Assert.Null(OnlyWindow.Claim(assets.Root, link, patience: 0));
                // A scanner for viruses looks at each new file.
                using (new FileStream(Path.Combine(assets.Root, "come-forward"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
                    Assert.Null(first.TakeCall());
                // The call outlives the failed look at the locked file, and taking it uses it up:
                // the next TakeCall gives null.
                Assert.Equal(link, first.TakeCall());
                Assert.Null(first.TakeCall());
            }
            // No file can be written.
            Directory.CreateDirectory(Path.Combine(assets.Root, "come-forward.new"));
            // The call cannot be left this time, yet the answer is still null and no exception.
            Assert.Null(OnlyWindow.Claim(assets.Root, "cindertide://battlepass"));
        }
        using var next = OnlyWindow.Claim(assets.Root);
        Assert.NotNull(next);
    }

    /// <summary>The window has gone, and the last save is still being written.</summary>
    [Fact]
    public void WhoStartsWhileTheFormerProgramEndsPlays()
    {
        using var assets = new AssetFolder();
        var former = OnlyWindow.Claim(assets.Root);
        // The former claim ends about 100 ms later on another thread, so Claim first meets a taken
        // folder and has to get it within its default patience. TakeCall must then give null: the
        // newcomer's own link may not come back to it as a call.
        using (new Passing(former.Dispose))
        using (var next = OnlyWindow.Claim(assets.Root, "cindertide://battlepass"))
            Assert.Null(next.TakeCall());
    }

    /// <summary>For a moment.</summary>
    private static Passing Hold(string path) => new(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None).Dispose);

    /// <inheritdoc cref="Hold"/>
    private static Passing Block(string path)
    {
        // The file has to go first, since a folder cannot take its name. The folder must stay
        // empty, because Directory.Delete without recursion refuses a full one.
        File.Delete(path);
        Directory.CreateDirectory(path);
        return new(() => Directory.Delete(path));
    }

    /// <summary>
    /// Runs an action on a thread of its own, 100 ms after it was made. Dispose joins that thread,
    /// so the obstacle is gone before the test's next step even if the code under test returned
    /// sooner. The action must not throw: an unhandled exception on a thread ends the whole test
    /// process.
    /// </summary>
    private sealed class Passing : IDisposable
    {
        // Not a worker: other tests may keep all of them busy.
        private readonly Thread thread;

        public Passing(Action end)
        {
            thread = new(() =>
            {
                Thread.Sleep(100);
                end();
            });
            thread.Start();
        }

        public void Dispose() => thread.Join();
    }

    /// <summary>
    /// Fails both when a line is written and when it is closed, since closing a file may still have
    /// to write what was buffered.
    /// </summary>
    private sealed class FullDisk : StreamWriter
    {
        public FullDisk() : base(new MemoryStream())
        {
        }

        public override void WriteLine(string line) => throw new IOException("No space left on device");

        protected override void Dispose(bool disposing) => throw new IOException("No space left on device");
    }

    [Fact]
    public void AFullDiskEndsTheLogFileAndNothingElse()
    {
        // There is nothing to assert: the test passes if neither the two writes nor the disposal
        // of the log at its end let an IOException out.
        using var log = new LogFile(new FullDisk());
        log.Write(LogLevel.Info, "one");
        log.Write(LogLevel.Info, "two");
    }

    [Fact]
    public void AConsoleThatTakesNothingLeavesTheLogFile()
    {
        var (output, errors) = (Console.Out, Console.Error);
        using var file = new StringWriter();
        using var log = new LogFile(file);
        try
        {
            Console.SetOut(new FullDisk());
            Console.SetError(new FullDisk());
            log.Write(LogLevel.Info, "one");
            log.Write(LogLevel.Error, "two");
        }
        finally
        {
            // The console's writers belong to the whole process, so they are put back even after a
            // failure. Otherwise later tests would write to the full disk.
            Console.SetOut(output);
            Console.SetError(errors);
        }
        // Both messages must be in the file although the console failed at each. Dropping empty
        // entries removes the one after the last line break.
        Assert.Equal(2, file.ToString().Split("\n", StringSplitOptions.RemoveEmptyEntries).Length);
    }

    [Fact]
    public void TermsFollowTheLanguageAndFallBack()
    {
        using var assets = new AssetFolder(
            ("text/UI.json", """{ "Ok": "Okay", "Close": "Close" }"""),
            ("text/UI.de.json", """{ "Close": "Zu" }"""));
        var warnings = new List<string>();
        assets.World.Log.Written = (level, text) => warnings.Add(text);
        Assert.Equal("Close", Terms.Get("UI/Close"));
        Terms.Speak("de");
        // "Ok" has no German entry and falls back to the file without a language.
        Assert.Equal(("Zu", "Okay"), (Terms.Get("UI/Close"), Terms.Get("UI/Ok")));
        // A term found nowhere is shown as the part behind its slash. It is asked for twice, but
        // only one warning may come of it.
        Assert.Equal(("Login Failed", "Login Failed"), (Terms.Get("Start/Login Failed"), Terms.Get("Start/Login Failed")));
        Assert.Single(warnings);
    }

    [Theory]
    [InlineData("UI/Close", "Zu")]
    [InlineData("Battle<br><size=72%><icon=ui/fuel> 5</size>", "Battle<br><size=72%><icon=ui/fuel> 5</size>")]
    public void ACaptionIsATermOrItsOwnWords(string caption, string shown)
    {
        using var assets = new AssetFolder(
            ("templates/button.json", $$"""{ "components": { "Button": { "caption": "{{caption}}" } }, "children": [ { "name": "Label", "components": { "Text": {} } } ] }"""),
            ("text/UI.json", """{ "Close": "Close" }"""),
            ("text/UI.de.json", """{ "Close": "Zu" }"""));
        // The button is made before the language changes, so its caption has to follow the later
        // Speak. The second case contains slashes too, in a tag and an icon's name, and must still
        // be shown as it stands.
        var button = Assets.Load<Template>("button").Instantiate().Get<Button>();
        Terms.Speak("de");
        Assert.Equal(shown, button.Caption);
    }
}
