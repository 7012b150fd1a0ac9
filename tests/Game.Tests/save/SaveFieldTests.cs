using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>One odd value in a save costs at most the section that holds it, never the whole save.</summary>
public sealed class SaveFieldTests
{
    private readonly string folder = TestFolder.New();

    [Fact]
    public void ASaveWithOneOddValueIsStillRead()
    {
        string text = SaveOfAPlayer();
        var fields = new Dictionary<string, JsonNode>();
        Collect(JsonNode.Parse(text)!, "", fields);
        var refused = new List<string>();
        int turn = 0;
        foreach (var (name, field) in fields)
        {
            // One for each field, each in its turn: the field's type, not its name, decides what it takes.
            string[] values = OddValuesFor(field);
            string value = values[turn++ % values.Length];
            if (!CanBeLoaded(Replace(text, field.GetPath(), value)))
                refused.Add($"{name} = {value}");
        }
        Assert.True(refused.Count == 0, $"{refused.Count} values make the whole save unreadable, the first: {string.Join("; ", refused.Take(10))}");
    }

    private string SaveOfAPlayer()
    {
        using var world = new World(1);
        DataManager.Init(folder);
        var save = DataManager.Instance;
        save.playerData.PlayerName = "Ash";
        save.petData.AddNewPet(IPetInfo.PetType.Pet_03, 5);
        save.mailBoxData.CreateAndAddNewMail("A gift", MailDetail.MailType.Default, new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 1)), 0);
        DataManager.WaitForWriting();
        return Encoding.UTF8.GetString(SaveFormat.Write(save));
    }

    /// <summary>Each field once, however many records have it.</summary>
    private static void Collect(JsonNode node, string name, Dictionary<string, JsonNode> fields)
    {
        if (node is JsonObject record)
        {
            foreach (var (key, value) in record)
            {
                if (value != null)
                    Collect(value, $"{name}.{key}", fields);
            }
        }
        else if (node is JsonArray { Count: > 0 } list && list[0] is { } first)
            Collect(first, name + "[]", fields);
        else
            fields.TryAdd(name, node);
    }

    private static string[] OddValuesFor(JsonNode field) => field.GetValueKind() switch
    {
        JsonValueKind.Number => ["-1", "3.5", "99999999999", "\"text\""],
        JsonValueKind.String => ["\"soon\"", "7"],
        _ => ["null", "{}", "7"],
    };

    private static string Replace(string text, string path, string value)
    {
        var root = JsonNode.Parse(text)!;
        Find(root, path).ReplaceWith(JsonNode.Parse(value));
        return root.ToJsonString();
    }

    /// <summary>By the way that <see cref="JsonNode.GetPath"/> gives.</summary>
    private static JsonNode Find(JsonNode root, string path)
    {
        foreach (string step in path.Replace("[", ".[").Split('.').Skip(1))
            root = step.StartsWith('[') ? root[int.Parse(step[1..^1])] : root[step];
        return root;
    }

    private static bool CanBeLoaded(string text)
    {
        using var world = new World(1);
        try
        {
            return DataManager.Load(text) != null;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
