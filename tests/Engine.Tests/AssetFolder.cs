/*
 * Gives a test a world whose asset store reads from a fresh temporary directory, so that tests
 * share no files. The constructor writes the given files, Write adds or replaces one later, and
 * Dispose removes everything.
 */
namespace Cindertide.Engine.Tests;

/// <summary>A world with an assets folder of its own, filled by the test.</summary>
internal sealed class AssetFolder : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cindertide-");

    public AssetFolder(params (string Path, string Json)[] files)
    {
        World = new World(1);
        World.Get<AssetStore>().Root = folder.FullName;
        foreach (var (path, json) in files)
            Write(path, json);
    }

    public World World { get; }

    public string Root => folder.FullName;

    public void Write(string path, string text)
    {
        string file = Path.Combine(folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public void Dispose()
    {
        // The world goes first, while its files still exist.
        World.Dispose();
        folder.Delete(recursive: true);
    }
}
