using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The squad on the world map. It stands where the player's way goes on and flies there map by map.</summary>
public sealed class UIStoryMode_NodeMover : Component
{
    private const float StartDelay = 0.5f;

    /// <summary>Above a map, and between a boss, who wants to be seen, and the gate.</summary>
    private static readonly Vector2 aboveMap = new(0, 84), besideBoss = new(168, 60);

    private UIStoryMode_WorldMap_Controller worldMap;
    private Image imageSquad;

    /// <summary>Whom it flies to, and what fell on the way; both only where somebody names them.</summary>
    private Image bossIconImage, itemDropIconImage;

    /// <summary>Canvas units a second.</summary>
    private float moveSpeed = 300;

    private bool CameraFocus = true;

    public void Stand(int map)
    {
        imageSquad.Picture = DataManager.Instance.mountData.currentMountDetail.GetCurrentModelInfo().modelSprite;
        Object.Frame!.AnchoredPosition = PlaceAt(map);
        Object.MoveToFront();
    }

    /// <summary>Along these maps, from the first to the last.</summary>
    /// <param name="focus">The view follows, until the player takes hold of it.</param>
    public Routine Load(List<int> pathNodes, Action? onCompleted, bool focus, float focusRatio, Picture? boss = null, Picture? itemDrop = null)
    {
        Show(bossIconImage, boss);
        Show(itemDropIconImage, itemDrop);
        CameraFocus = focus;
        if (pathNodes.Count == 0)
            return StartRoutine(Nothing());
        Stand(pathNodes[0]);
        return StartRoutine(MoveAlongPath(pathNodes, onCompleted, focusRatio));

        static IEnumerator Nothing()
        {
            yield break;
        }
    }

    private static void Show(Image icon, Picture? picture)
    {
        icon.Object.Active = picture != null;
        icon.Picture = picture;
    }

    private IEnumerator MoveAlongPath(List<int> pathNodes, Action? onCompleted, float focusRatio)
    {
        yield return Wait.Seconds(StartDelay);
        foreach (var goal in Places(pathNodes))
        {
            while (Object.Frame!.AnchoredPosition is var place && Vector2.Distance(place, goal) is > 0.01f and var way)
            {
                Object.Frame.AnchoredPosition = Vector2.Lerp(place, goal, Math.Min(1, moveSpeed * Time.Delta / way));
                CameraFocus &= !worldMap.IsHeld;
                if (CameraFocus)
                    worldMap.Follow(Object.Frame.AnchoredPosition, focusRatio);
                yield return null;
            }
        }
        worldMap.ItemOf(pathNodes[^1])?.Nod();
        if (bossIconImage.Object.Active)
            Moment.Play("place-opens", bossIconImage.Object);
        onCompleted?.Invoke();
    }

    /// <summary>From one chapter to the next it goes through the gate.</summary>
    private IEnumerable<Vector2> Places(List<int> maps)
    {
        var story = DataManager.Instance.storyModeData;
        for (int i = 0; i < maps.Count; i++)
        {
            var (chapter, place) = story.GetStageAndSubMapSelected(maps[i]);
            if (i > 0 && place == 0)
                yield return worldMap.PlaceOfGate(chapter - 1);
            yield return PlaceAt(maps[i]);
        }
    }

    private Vector2 PlaceAt(int map)
    {
        var (chapter, place) = DataManager.Instance.storyModeData.GetStageAndSubMapSelected(map);
        bool isBoss = DataManager.Instance.storyModeData.GetMapIndexByStageIndexAndSubMapIndex(chapter, place + 1) < 0;
        return worldMap.PlaceOf(map) + (isBoss ? besideBoss : aboveMap);
    }
}
