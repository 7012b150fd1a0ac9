namespace Cindertide.Engine;

/// <summary>A sound file instead of a recipe; the sound device knows how to read it.</summary>
internal sealed class RecordedClip(string file, AudioMixer mixer) : AudioClip
{
    public override Waveform Render() => mixer.ReadRecording(file);
}

/// <summary>Finds the .ogg and .wav files of assets/sound.</summary>
internal sealed class Recordings(AssetStore store) : IAssetSource
{
    private static readonly string[] endings = [".ogg", ".wav"];

    private string Folder => Path.Combine(store.Root, "sound");

    public object? Make(Type type, string path)
    {
        if (type != typeof(AudioClip))
            return null;
        string? file = Array.Find(Array.ConvertAll(endings, ending => Path.Combine(Folder, path + ending)), File.Exists);
        return file == null ? null : new RecordedClip(file, store.World.Get<AudioMixer>()) { AssetPath = path, AssetName = Path.GetFileName(path) };
    }

    public IEnumerable<string> Paths(Type type) =>
        type == typeof(AudioClip) && Directory.Exists(Folder)
            ? Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories)
                .Where(file => endings.Contains(Path.GetExtension(file)))
                .Select(file => Path.ChangeExtension(Path.GetRelativePath(Folder, file), null).Replace('\\', '/'))
            : [];
}
