namespace Cindertide.Game;

/// <summary>Land of One Element.</summary>
public sealed class DungeonEvent_02_Data : FlightEventData
{
    public enum ElementLand
    {
        Fire,
        Wood,
        Water,
    }

    [NotSaved] public ElementLand elementalLand;

    public DungeonEvent_02_Data()
    {
    }

    public DungeonEvent_02_Data(WSEventData description) : base(description)
    {
    }

    public override void InitDataFromJsonString()
    {
        var settings = ReadData<WSDungeonEvent_02_Data>();
        Take(settings);
        elementalLand = settings?.elementalLand ?? default;
    }
}
