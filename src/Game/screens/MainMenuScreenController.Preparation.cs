using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// While the player looks at home, what he may open next is made ready, a little in each frame: no screen stops the picture when
// it opens for the first time.
public sealed partial class MainMenuScreenController
{
    /// <summary>Milliseconds of a frame.</summary>
    private const double Share = 2;

    /// <summary>Bytes after which the collector goes over what is new. It would come by itself much later, and stop the picture for longer.</summary>
    private const long Bite = 512 << 10;

    private Routine? gettingReady;

    /// <summary>The player only looks at home.</summary>
    private bool IsFree => screen == null && !PopupManager.Instance.HasActivePopup && !SceneLoader.Instance.isLoading && World.Get<Input>().Pointers.Count == 0;

    /// <summary>Screens are still being made behind home.</summary>
    public bool IsGettingReady => gettingReady is { IsRunning: true };

    private IEnumerator GetScreensReady()
    {
        // Without a window nobody sees a picture stop.
        if (!World.Get<BackgroundWork>().HasWorkers)
            yield break;
        yield return WaitUntilFree();
        var time = new FrameShare(Share);
        long collected = GC.GetAllocatedBytesForCurrentThread();
        using var steps = WhatComesNext().GetEnumerator();
        // To find the next step can take as long as the step.
        for (bool isFound = false; isFound || steps.MoveNext(); isFound = !isFound)
        {
            if (isFound)
                Safely.Do(steps.Current);
            if (!time.IsSpent)
                continue;
            yield return WaitUntilFree();
            if (GC.GetAllocatedBytesForCurrentThread() - collected > Bite)
            {
                GC.Collect(1, GCCollectionMode.Default, blocking: false);
                collected = GC.GetAllocatedBytesForCurrentThread();
                yield return WaitUntilFree();
            }
            time = new(Share);
        }
        StartRoutine(TidyUp(collected));
    }

    /// <summary>What this and each screen leave behind would else be collected in the frame in which the next one opens.</summary>
    private IEnumerator TidyUp(long collected)
    {
        for (; ; )
        {
            yield return null;
            if (!IsFree || GC.GetAllocatedBytesForCurrentThread() - collected <= Bite)
                continue;
            GC.Collect(1, GCCollectionMode.Default, blocking: false);
            collected = GC.GetAllocatedBytesForCurrentThread();
        }
    }

    private IEnumerator WaitUntilFree()
    {
        do
            yield return null;
        while (!IsFree);
    }

    /// <summary>Small ones first: the screens with their maps are soon made of them.</summary>
    private IEnumerable<Action> WhatComesNext()
    {
        var assets = World.Get<AssetStore>();
        foreach (var (type, folder) in ((Type, string)[])[(typeof(DataAsset), "battle/kinds"), (typeof(Template), "battle/bosses")])
        {
            foreach (string path in assets.PathsIn(type, folder).Where(path => !assets.IsLoaded(type, path)))
                yield return () => assets.Load(type, path);
        }
        foreach (string folder in Terms.Folders)
            yield return () => Terms.Prepare(folder);
        yield return () => _ = Dialogue_Manager.instance;
        var story = DataManager.Instance.storyModeData;
        for (int map = 0; map < GameInformation.instance.mapStoryModeInfo.TotalMaps; map++)
        {
            int index = map;
            yield return () => story.MapInfoAt(index);
        }
        foreach (string guardian in StoryMapSheet.Instance.chapters.SelectMany(chapter => chapter.maps).Select(map => map.GuardianPath).Distinct())
            yield return () => assets.Load(typeof(Template), guardian);
        // Whose friends are whose depends on the skills of all ships, and many a screen shows it.
        foreach (var ship in DOListShip.Instance.ListShipData)
            yield return () => CollectionCatalogue.GreatMoveOf(ship);
        // The shop looks through all of them.
        foreach (var place in IsOpen(ScreenID.CashShop) ? DataManager.Instance.shopData.PlacesOfGifts : [])
            yield return () => ShopData.GiftsOf(place);
        yield return () => _ = GameInformation.instance.bonusCollectionDataSO;
        yield return () => _ = GameInformation.instance.mapTowerOfTrialsInfo;
        yield return () => _ = GameInformation.instance.mapExpeditionInfo;
        yield return () => _ = ShipDungeonCatalogue.Sheet;
        yield return () => _ = GameInformation.instance.monsterInfos;
        yield return () => _ = GameInformation.instance.ShipDungeonV2Info;
        yield return () => _ = GameInformation.instance.mapSubmarineVolcanoInfo;
        foreach (var row in ScreenTable.Templates.Select(ScreenTable.Of).Where(row => row is { Exists: true, IsOpen: true, IsPopup: false } && row.Template != "screens/home"))
        {
            foreach (var step in assets.PathsIn(typeof(Template), row.Template).Append(row.Template).Where(path => !assets.IsLoaded(typeof(Template), path)).SelectMany(assets.Loading))
                yield return step;
            yield return () => MakeUnseen(row);
            foreach (var step in screens[row.Template].Preparation)
                yield return step;
            var texts = new List<Text>();
            screens[row.Template].Object.GetAllInChildren(texts, includeInactive: true);
            foreach (var text in texts)
                yield return () => DrawAhead(text);
        }
    }

    private static void DrawAhead(Text text)
    {
        if (text.Alive())
            text.DrawAhead();
    }

    /// <summary>It would lie over home otherwise.</summary>
    private void MakeUnseen(ScreenRow row)
    {
        if (!screens.ContainsKey(row.Template))
            Made(row).Object.Active = false;
    }
}
