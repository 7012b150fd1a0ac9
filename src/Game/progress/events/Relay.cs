namespace Cindertide.Game;

/// <summary>One ship after the other.</summary>
public partial class DungeonEvent_01_Data : DungeonEventData
{
    /// <summary>Those that wait while the first one flies.</summary>
    public List<MountDetail> listMountInterChange = [];
}
