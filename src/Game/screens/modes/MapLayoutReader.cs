using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Puts the stages of a map where its layout wants them: in nine columns, the rows counted from below.</summary>
public sealed class MapLayoutReader : Component
{
    private const int MAP_WIDTH = 9;
    private const float MAP_ORIGINAL_WIDTH = 768;

    /// <summary>Canvas units that the nine columns take, and that stay free on both sides of them.</summary>
    private float SafeWidth = 750, Padding = 50;

    /// <summary>Canvas units up to the lowest row, and from each row to the next.</summary>
    private float startY = 150, rowHeight = 220;

    /// <summary>What belongs to each stage, in the order of the layout.</summary>
    private readonly SortedDictionary<int, List<MapDesignTool.BlockData>> gridMap = [];

    public void LoadMap(MapDesignTool.MapData map)
    {
        gridMap.Clear();
        foreach (var block in map.blocks)
        {
            if (!gridMap.TryGetValue(block.StageId, out var stage))
                gridMap.Add(block.StageId, stage = []);
            stage.Add(block);
        }
    }

    /// <summary>From the lower left corner of the map.</summary>
    public Vector2 ConvertToWorldPos(MapDesignTool.Cell cell) => new(
        SafeWidth / (MAP_WIDTH - 1) * (cell.x - MAP_WIDTH / 2) + SafeWidth / 2 + Padding + (MAP_ORIGINAL_WIDTH - (SafeWidth + 2 * Padding)) / 2,
        cell.y * rowHeight + startY);

    /// <summary>They take the places of the way one after the other.</summary>
    public void RePositionStoryStage(IReadOnlyList<SceneObject> stages)
    {
        int next = 0;
        foreach (var block in gridMap.Values.SelectMany(stage => stage))
        {
            if (block.type == MapDesignTool.BlockType.NormalStage && next < stages.Count)
                stages[next++].Frame!.AnchoredPosition = ConvertToWorldPos(block.pos);
        }
    }

    /// <summary>Of what lies beside a stage.</summary>
    public Vector2 PlaceBeside(int stageId) => ConvertToWorldPos(gridMap[stageId].Find(block => block.type == MapDesignTool.BlockType.ExtraStage)!.pos);
}
