using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// While the player looks at home, what he may open next is made ready, a piece in each frame: no screen stops the picture when
// it opens for the first time.
public sealed partial class MainMenuScreenController
{
    private IEnumerator GetScreensReady()
    {
        // Without a window nobody sees a picture stop.
        if (!World.Get<BackgroundWork>().HasWorkers)
            yield break;
        foreach (var makeReady in WhatComesNext())
        {
            do
                yield return null;
            while (screen != null || PopupManager.Instance.HasActivePopup || SceneLoader.Instance.isLoading || World.Get<Input>().Pointers.Count > 0);
            makeReady();
        }
        yield return null;
        // What is left over would else be collected in the frame in which the first screen opens.
        GC.Collect(1);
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
        yield return () => _ = GameInformation.instance.bonusCollectionDataSO;
        yield return () => _ = GameInformation.instance.mapTowerOfTrialsInfo;
        yield return () => _ = GameInformation.instance.mapExpeditionInfo;
        yield return () => _ = GameInformation.instance.ShipDungeonV2Info;
        yield return () => _ = GameInformation.instance.mapSubmarineVolcanoInfo;
        foreach (var row in ScreenTable.Templates.Select(ScreenTable.Of).Where(row => row is { Exists: true, IsOpen: true, IsPopup: false } && row.Template != "screens/home"))
        {
            yield return () => MakeUnseen(row);
            foreach (var step in screens[row.Template].Preparation)
                yield return step;
        }
    }

    /// <summary>It would lie over home otherwise.</summary>
    private void MakeUnseen(ScreenRow row)
    {
        if (!screens.ContainsKey(row.Template))
            Made(row).Object.Active = false;
    }
}
