using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What makes a chapter a place of its own on the map. Its pictures are read when somebody comes by.</summary>
public sealed class ChapterLook
{
    public string name = "";

    /// <summary>Who waits at its end, with his element: "barnuncle@wood".</summary>
    public string boss = "";

    /// <summary>What drifts before the background; null where the air is still.</summary>
    public Template? air;

    public Picture Scene => Assets.Load<Picture>(ScenePath)!;

    public Picture Boss => Assets.Load<Picture>(BossPath)!;

    public Picture IsleOfBoss => Isle("boss");

    internal IEnumerable<string> Paths => [ScenePath, BossPath, IslePath("1"), IslePath("2"), IslePath("3"), IslePath("boss")];

    private string ScenePath => $"ui/scenes/map-{name}";

    private string BossPath => $"battle/boss-{boss.Replace("@", "-whole@", StringComparison.Ordinal)}";

    /// <summary>There are three, and neighbours are never the same.</summary>
    public Picture IsleOf(int map) => Isle((map % 4) switch { 0 => "1", 2 => "3", _ => "2" });

    private Picture Isle(string part) => Assets.Load<Picture>(IslePath(part))!;

    private string IslePath(string part) => $"ui/isles/{name}-{part}";
}

/// <summary>One for each chapter.</summary>
public sealed class ChapterLooks : DataAsset
{
    private List<ChapterLook> chapters = [];

    public static ChapterLook Of(int chapter) => Assets.Load<ChapterLooks>("chapter-looks")!.chapters[chapter];

    public override IEnumerable<string> Problems()
    {
        int wanted = GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode;
        if (chapters.Count != wanted)
            yield return $"{chapters.Count} looks for {wanted} chapters";
        foreach (string path in chapters.SelectMany(look => look.Paths).Where(path => !Assets.Exists<Picture>(path)))
            yield return $"There is no picture \"{path}\"";
    }
}
