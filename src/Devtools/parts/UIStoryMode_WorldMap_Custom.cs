using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// For designers of maps: puts the places of stages, side isles, gates and chests where a wireframe has marked them, nine columns
/// wide and as high as need be. Its rows count from below.
/// </summary>
public sealed class UIStoryMode_WorldMap_Custom : Component
{
    private const int Columns = 9;

    private MapLayoutReader reader;
    private MapDesignTool.MapData wireframe = new();

    /// <summary>Its children are the places of the stages, in their order.</summary>
    private SceneObject StoryStageHolder;

    private SceneObject ExtraStageHolder;
    private SceneObject NodeRewardHolder;

    /// <summary>By chapter.</summary>
    private List<SceneObject> gates = [];

    /// <summary>Those that the wireframe wants and that are not there are made.</summary>
    private List<SceneObject> extraAnchors = [], rewardAnchors = [];

    private readonly List<(int Stage, List<MapDesignTool.BlockData> Blocks)> gridMap = [];

    /// <summary>What belongs to each stage, in the order of the wireframe.</summary>
    public IReadOnlyList<(int Stage, List<MapDesignTool.BlockData> Blocks)> GridMap
    {
        get
        {
            if (gridMap.Count == 0)
                LoadMap();
            return gridMap;
        }
    }

    public void LoadMap()
    {
        gridMap.Clear();
        wireframe.blocks.ForEach(AddNewBlock);
    }

    public void AddNewBlock(MapDesignTool.BlockData? block)
    {
        if (block == null)
            return;
        if (BlocksOf(block.StageId) is { } blocks)
            blocks.Add(block);
        else
            gridMap.Add((block.StageId, [block]));
    }

    /// <summary>Cells beside one that are free.</summary>
    public List<MapDesignTool.Cell> GetValidNeighbors(MapDesignTool.Cell cell, IEnumerable<MapDesignTool.Cell> directions) =>
        [.. directions.Select(way => new MapDesignTool.Cell(cell.x + way.x, cell.y + way.y)).Where(next => next.x is >= 0 and < Columns && !IsBeingUsed(next))];

    public bool IsBeingUsed(MapDesignTool.Cell cell) => GridMap.Any(stage => stage.Blocks.Exists(block => block.pos.Equals(cell)));

    public Vector2 ConvertToWorldPos(MapDesignTool.Cell cell) => reader.ConvertToWorldPos(cell);

    public void RePositionStoryStage()
    {
        LoadMap();
        int stages = 0, extras = 0, rewards = 0;
        foreach (var block in gridMap.SelectMany(stage => stage.Blocks))
        {
            var place = ConvertToWorldPos(block.pos);
            switch (block.type)
            {
                case MapDesignTool.BlockType.NormalStage when stages < StoryStageHolder.Children.Count:
                    StoryStageHolder.Children[stages++].Frame!.AnchoredPosition = place;
                    break;
                case MapDesignTool.BlockType.ExtraStage:
                    Put(extraAnchors, extras++, ExtraStageHolder, $"{block.StageId}-{block.SubStageId}", place);
                    break;
                case MapDesignTool.BlockType.StageLock when block.StageId >= 0 && block.StageId < gates.Count:
                    gates[block.StageId].Frame!.AnchoredPosition = place with { X = 0 };
                    break;
                case MapDesignTool.BlockType.Reward:
                    Put(rewardAnchors, rewards++, NodeRewardHolder, $"r-{block.StageId}", place);
                    break;
            }
        }
    }

    /// <summary>Null where the stage has none.</summary>
    public Vector2? GetRewardNodePosition(int stageId) =>
        BlocksOf(stageId)?.Find(block => block.type == MapDesignTool.BlockType.Reward) is { } reward ? ConvertToWorldPos(reward.pos) : null;

    private List<MapDesignTool.BlockData>? BlocksOf(int stageId) => gridMap.Find(stage => stage.Stage == stageId).Blocks;

    private static void Put(List<SceneObject> anchors, int index, SceneObject holder, string name, Vector2 place)
    {
        if (index >= anchors.Count)
        {
            var made = new SceneObject(name, holder).Add<RectFrame>();
            made.AnchorMin = made.AnchorMax = made.Pivot = default;
            anchors.Add(made.Object);
        }
        anchors[index].Name = name;
        anchors[index].Frame!.AnchoredPosition = place;
    }
}
