using System.Text;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

// What holds after each step.
internal sealed partial class AccountsHunt
{
    /// <summary>Of each game the latest state that can be read anywhere.</summary>
    private Dictionary<int, int> Kept
    {
        get
        {
            var kept = new Dictionary<int, int>();
            foreach (int state in Directory.EnumerateFiles(home, "*", SearchOption.AllDirectories).Select(StateIn).OfType<int>())
                kept[state / 1000] = Math.Max(kept.GetValueOrDefault(state / 1000), state);
            return kept;
        }
    }

    private List<string> GoodBackups => [.. Directory.EnumerateFiles(home, "*.bak", SearchOption.AllDirectories).Where(IsGood)];

    private IEnumerable<string> Check(Action act)
    {
        Settle();
        var (before, backups) = (Kept, GoodBackups);
        act();
        Settle();
        var after = Kept;
        foreach (string backup in backups.Except(GoodBackups))
            yield return $"{Path.GetRelativePath(home, backup)} was good, and is no more";
        foreach (var (game, state) in before.Where(entry => after.GetValueOrDefault(entry.Key) < entry.Value))
            yield return $"state {state} of game {game} is nowhere any more, the latest is {after.GetValueOrDefault(game)}";
        int here = Save.totalBattleEnter / 1000;
        if ((CountAdjustStorage.Instance.Data.countAdClick, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex) is var parts && parts != (here, here))
            yield return $"game {here} is mixed with {parts}";
        if (Save.playerData.changeNameCount > 0 && !Save.playerData.name.StartsWith(PaidName, StringComparison.Ordinal))
            yield return $"a name was paid for, and the player is called {Save.playerData.name}";
        if (world.Get<Display>().HalfRate == Save.isHighFPS)
            yield return "the frame rate is that of another game";
        if (BrokenPromise() is { } promise)
            yield return promise;
        foreach (string text in ForeignTexts().Concat(foreign).Distinct().Take(5))
            yield return $"in {Terms.Language} there stands \"{text}\"";
        foreign.Clear();
    }

    /// <summary>Workers may still write.</summary>
    private static void Settle()
    {
        DataManager.WaitForWriting();
        foreach (var storage in StorageHelper.ListAllStorage)
            storage.WaitForWriting();
    }

    /// <summary>The settings say that this game has a copy.</summary>
    private string? BrokenPromise()
    {
        if (!hasLooked || folder is not { Seconds: 0, IsAway: false } || Save.playerData.isGuest || Save.lastSaveTime == default)
            return null;
        string? copy = new CloudFolder().Read($"SaveData/{Save.playerData.socialId}_V3").Result is { } content ? TextOf(content) : null;
        return copy == null ? $"the copy of {Save.lastSaveTime:s} is not there"
            : int.Parse(Field(copy, "totalBattleEnter")) / 1000 != Save.totalBattleEnter / 1000 ? $"the copy of {Save.lastSaveTime:s} is of another game" : null;
    }

    private IEnumerable<string> ForeignTexts()
    {
        var letters = Terms.Language switch { "ja" => Korean(), "ko" => Japanese(), _ => Eastern() };
        var texts = new List<Text>();
        world.Root.GetAllInChildren(texts);
        // A letter that keeps a sentence speaks one language for good.
        return texts.Select(text => text.Content).Where(text => letters.IsMatch(text))
            .Concat(Save.mailBoxData.listMails.Select(mail => $"{mail.name}{mail.message}{mail.subTitle}").Where(text => Eastern().IsMatch(text))).Distinct();
    }

    /// <summary>While nobody plays, half a file is lost, or all of it. There is a good one before it, so the player need not notice.</summary>
    private void Damage()
    {
        string[] files = [.. Directory.EnumerateFiles(home, "*", SearchOption.AllDirectories).Where(HasBackup).Order(StringComparer.Ordinal)];
        if (files.Length == 0)
            return;
        string file = chance.Pick(files);
        if (chance.Chance(0.5f))
            File.Delete(file);
        else
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length / 2)]);

        static bool HasBackup(string file) =>
            IsGood(file) && new[] { Path.ChangeExtension(file, ".bak"), file + ".bak" }.Any(backup => backup != file && File.Exists(backup) && IsGood(backup));
    }

    private static bool IsGood(string file) => SaveFile.IsPacked(File.ReadAllBytes(file));

    /// <summary>Null for other files and damaged ones.</summary>
    private static int? StateIn(string file) =>
        (Path.GetFileName(file).StartsWith("PlayerInfo3", StringComparison.Ordinal) || file.Contains("_V3", StringComparison.Ordinal))
        && TextOf(File.ReadAllBytes(file)) is { } text && int.TryParse(Field(text, "totalBattleEnter"), out int state) ? state : null;

    private static string? TextOf(byte[] content) => SaveFile.IsPacked(content) ? Encoding.UTF8.GetString(SaveFile.Unpack(content)) : null;

    private static string Field(string text, string name) => Regex.Match(text, $"\"{name}\":(\\d+)").Groups[1].Value;

    [GeneratedRegex("[\u3040-\u30ff]")]
    private static partial Regex Japanese();

    [GeneratedRegex("[\uac00-\ud7a3]")]
    private static partial Regex Korean();

    [GeneratedRegex("[\u3040-\u30ff\u4e00-\u9fff\uac00-\ud7a3]")]
    private static partial Regex Eastern();
}
