namespace Cindertide.Game;

/// <summary>Where the stages of a scrolling map lie: cells of a grid of nine columns, rows counted from below.</summary>
public static class MapDesignTool
{
    public enum BlockType
    {
        NormalStage,
        ExtraStage,
        StageLock,
        Reward,
    }

    public class MapData
    {
        public List<BlockData> blocks = [];

        /// <summary>One stage in each row; a stage beside it stands at that edge where there is more room.</summary>
        public static MapData Make(int[] columns)
        {
            var map = new MapData();
            for (int row = 0; row < columns.Length; row++)
            {
                int x = columns[row];
                map.blocks.Add(new() { StageId = row, pos = new(x, row) });
                if (row + 1 < columns.Length)
                    map.blocks.Add(new() { StageId = row, SubStageId = 1, type = BlockType.ExtraStage, pos = new(FreeEdge(columns, row), row) });
            }
            return map;
        }

        /// <summary>The one that is farther from this row's stage and from those above and below it.</summary>
        private static int FreeEdge(int[] columns, int row) =>
            ((int[])[1, 7]).MaxBy(edge => columns[Math.Max(row - 1, 0)..Math.Min(row + 2, columns.Length)].Min(column => Math.Abs(column - edge)));
    }

    public class BlockData
    {
        public Cell pos;
        public BlockType type;

        /// <summary>The place of its stage on the way, from 0.</summary>
        public int StageId;

        public int SubStageId;
    }

    public record struct Cell(int x, int y);
}
