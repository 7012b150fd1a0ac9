using Cindertide.Engine;

namespace Cindertide.Game;

public partial class StoryModeData
{
    public const int MapsInChapter = 5;

    [NotSaved] private int _currentMapSelected = -1;

    /// <summary>The map that the next battle plays, counted from 0 across the chapters.</summary>
    public int currentMapSelected { get => _currentMapSelected < 0 ? currentMap : _currentMapSelected; set => _currentMapSelected = value; }

    /// <summary>The chapter of the newest map, from 0.</summary>
    public int currentStage => currentMap / MapsInChapter;

    public MapInfo mapInfoSelected => Assets.Load<MapInfo>($"battle/maps/story_{currentMapSelected}");
}
