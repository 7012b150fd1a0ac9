using System.Collections;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who has played a newer version, perhaps on another computer, comes with ships, drones and things that this one does not have.</summary>
public sealed class NewerVersionTests
{
    private static readonly Dictionary<Type, object> unknown = new()
    {
        [typeof(ItemInfo.ItemID)] = (ItemInfo.ItemID)999_999, [typeof(IMountInfo.MountType)] = (IMountInfo.MountType)999, [typeof(IPetInfo.PetType)] = (IPetInfo.PetType)9999,
    };

    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    /// <summary>The fields where the save names something unknown, each once.</summary>
    private readonly HashSet<string> changed = [];

    [Theory]
    [InlineData("gallery/menu")]
    [InlineData("gallery/festival")]
    public void EveryScreenOpens(string home)
    {
        using var world = new World(1);
        Scenes.LoadNow(home);
        world.Frames(60);
        Change(DataManager.Instance, "");
        Assert.True(changed.Count > 30, string.Join('\n', changed));
        DataManager.Instance = SaveFormat.Read<DataManager>(SaveFormat.Write(DataManager.Instance));
        DataManager.Instance.ValidateDataAfterLoading(forceValidate: true);
        world.Log.ClearErrors();
        foreach (var screen in Enum.GetValues<ScreenID>().Where(id => id != ScreenID.Home && MainMenuScreenController.HasScreen(id)))
        {
            MainMenuScreenController.instance.GoToScreen(screen);
            world.Frames(12);
            PopupManager.Instance.CloseAll();
            world.Frames(3);
        }
        Assert.Empty(world.Log.Errors);
    }

    private void Change(object record, string path)
    {
        if (record is null or string or DataAsset || !seen.Add(record))
            return;
        if (record is IList list)
        {
            for (int i = 0; i < list.Count; i++)
                ChangeValue(list[i], path, value => list[i] = value);
            return;
        }
        if (record.GetType().Assembly != typeof(DataManager).Assembly)
            return;
        for (var type = record.GetType(); type != typeof(object); type = type.BaseType)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (!field.IsDefined(typeof(NotSavedAttribute)))
                    ChangeValue(field.GetValue(record), $"{path}.{field.Name}", value => field.SetValue(record, value));
            }
        }
    }

    private void ChangeValue(object value, string path, Action<object> set)
    {
        if (value == null || !unknown.TryGetValue(value.GetType(), out object other))
            Change(value, path);
        else if (Convert.ToInt32(value) > 0 && changed.Add(path))
            set(other);
    }
}
