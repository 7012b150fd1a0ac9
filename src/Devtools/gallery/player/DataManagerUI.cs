using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The sections of the save as they are written, the largest first.</summary>
public sealed class DataManagerUI : ListBench
{
    private const int MostLetters = 600;

    protected override string Summary => $"{DataManager.GenerateDataJsonString().Length:N0} letters";

    protected override IEnumerable<BenchAction> Actions => [Act("Write to log", () => World.Log.Info(DataManager.GenerateDataJsonString()))];

    protected override IEnumerable<Line> Lines() =>
        from section in JsonNode.Parse(DataManager.GenerateDataJsonString())!.AsObject()
        let text = section.Value?.ToJsonString() ?? ""
        where section.Value is JsonObject or JsonArray
        orderby text.Length descending
        // The chosen line is known by its name, which is made anew each time.
        select new Line(string.Intern(section.Key), Assets.Load<Picture>("ui/icons/settings"), 1, section.Key, $"{text.Length:N0} letters",
            Act("Read", () => PopupManager.Instance.CreatePopupMessage(section.Key, FBUtils.Truncate(text, MostLetters).Replace(",", ", "))),
            Act("Write to log", () => World.Log.Info($"{section.Key}: {text}")));
}
