using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What one place of a hunt asks of its drone: stars, an element, or both.</summary>
public sealed class HuntRequirementData
{
    public enum ComparisonOperator
    {
        GREATER,
        GREATER_EQUAL,
        LESS,
        LESS_EQUAL,
        EQUAL,
        ALWAYS,
    }

    public bool IsCompareEvolution;
    public int Evolution;
    public bool IsCompareElement;
    public ICharacterController.Element Element;

    private ComparisonOperator _evolutionComparisonOperator = ComparisonOperator.GREATER_EQUAL;
    private ComparisonOperator _elementComparisonOperator = ComparisonOperator.EQUAL;

    /// <summary>By difficulty: how many drones, with how many stars; then some of them with more, and some of the land's element.</summary>
    private static readonly (int Drones, int Stars, (int Drones, int Stars) Better, int OfElement)[] plans =
    [
        (2, 2, default, 0),
        (3, 0, default, 3),
        (3, 2, default, 3),
        (4, 2, (2, 3), 4),
        (5, 3, (2, 4), 4),
        (7, 3, (4, 4), 5),
        (8, 4, (2, 5), 5),
    ];

    public bool IsDroneMeetRequirement(PetDetail drone) =>
        (!IsCompareEvolution || Compare(drone.levelEvolution, Evolution, _evolutionComparisonOperator))
        && (!IsCompareElement || Compare((int)drone.element, (int)Element, _elementComparisonOperator));

    /// <summary>For all places of a land; those that take any element come first, then by stars.</summary>
    internal static List<HuntRequirementData> Draw(TreasureHuntV2LocationData location)
    {
        var (count, stars, better, ofElement) = plans[(int)location.Difficulty];
        var element = World.Current.Random.Pick(location.PoolLandElements);
        var places = Enumerable.Range(0, count).Select(_ => new HuntRequirementData { IsCompareEvolution = stars > 0, Evolution = stars }).ToList();
        foreach (int i in Constant.GetIndicesListFromRange(count, better.Drones))
            places[i].Evolution = better.Stars;
        foreach (int i in ofElement == count ? Enumerable.Range(0, count) : Constant.GetIndicesListFromRange(count, ofElement))
            (places[i].IsCompareElement, places[i].Element) = (true, element);
        return [.. places.OrderBy(place => place.IsCompareElement).ThenBy(place => place.Evolution)];
    }

    private static bool Compare(int value, int wanted, ComparisonOperator how) => how switch
    {
        ComparisonOperator.GREATER => value > wanted,
        ComparisonOperator.GREATER_EQUAL => value >= wanted,
        ComparisonOperator.LESS => value < wanted,
        ComparisonOperator.LESS_EQUAL => value <= wanted,
        ComparisonOperator.EQUAL => value == wanted,
        ComparisonOperator.ALWAYS => true,
        _ => false,
    };
}
