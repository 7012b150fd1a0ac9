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

    /// <summary>Events go on where they were, with maps and bosses that this version has.</summary>
    [Theory]
    [InlineData("gallery/tower", ScreenID.Dungeon, GamePlayMode.TowerOfTrials)]
    [InlineData("gallery/forge", ScreenID.SubmarineVolcano, GamePlayMode.SubmarineVolcano)]
    [InlineData("gallery/expedition", ScreenID.Expedition, GamePlayMode.Expeditionary)]
    public void MapsOfEventsCanBePlayed(string home, ScreenID screen, GamePlayMode mode)
    {
        using var world = new World(1);
        Scenes.LoadNow(home);
        world.Frames(60);
        var run = Run();
        var maps = run.listMapId.ToList();
        (run.currentMap, run.listMapId[1], run._listPlayIndex) = (1, 9999, []);
        if (run is DungeonEvent_04_Data tower)
            tower.listRandomBossID[2][0] = 1999;
        if (run is DungeonEvent_SubmarineVolcano_Data forge)
            (forge.listExtraMapId, forge.listExtraStatusPassed) = (forge.listExtraMapId.ConvertAll(id => id < 0 ? id : 9999), []);
        Restart.Now();
        Scenes.LoadNow("MainMenu");
        MainMenuScreenController.instance.GoToScreen(screen);
        world.Frames(60);
        run = Run();
        Assert.Equal((1, maps.Count), (run.currentMap, run.listMapId.Count));
        Assert.Equal(maps.Where((_, place) => place != 1), run.listMapId.Where((_, place) => place != 1));
        Assert.False(BattleMode.Of(mode).Offer.IsDone);
        run.IncreasePlayIndex(1);
        Assert.Equal(1, run.GetPlayIndexAt(1));
        if (run is DungeonEvent_04_Data)
            Assert.All(run.listMapId, id => Assert.Contains(run.Table[id].listEnemyInfo, enemy => enemy.monsterType >= IEnemyController.TypeEnemy.Boss01));
        Assert.Empty(world.Log.Errors);

        DungeonEventData Run() => ((EventMapBattle)BattleMode.Of(mode)).Run;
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
