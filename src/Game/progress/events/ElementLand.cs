namespace Cindertide.Game;

/// <summary>One of the elemental lands.</summary>
public partial class DungeonEvent_02_Data : DungeonEventData
{
    public enum ElementLand
    {
        Fire,
        Wood,
        Water,
    }

    public ElementLand elementalLand;
}
