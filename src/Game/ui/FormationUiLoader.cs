using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A squad on a screen: the ship between its drones, alive. A side without a drone stays empty.</summary>
public sealed class FormationUiLoader : Component
{
    private const float MoveInWay = 900;
    private const float MoveInTime = 0.8f;

    /// <summary>Drones grow with their stars, up to the size that the template gives them.</summary>
    private const float GrowthOfStar = 0.05f;

    private FormationPrefabHolder mainShipHolder;
    private FormationPrefabHolder? leftDroneHolder;
    private FormationPrefabHolder? rightDroneHolder;

    // Shown where a drone is still to come.
    private SceneObject? leftShadow;
    private SceneObject? rightShadow;

    /// <summary>Lies behind the ship in the colours of its element.</summary>
    private Image? glow;

    /// <summary>Marks of the ship's skills.</summary>
    private SkillMarks? marks;

    /// <summary>There while those who are shown have a skill together.</summary>
    private SceneObject? squadronTrail;

    /// <summary>Where the squad rests, as long as it is on its way there.</summary>
    private float? rest;

    private RoutineSlot arrival;

    /// <summary>The squad in force.</summary>
    public void Load()
    {
        var save = DataManager.Instance;
        Load(save.mountData.currentMountDetail, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail);
    }

    public void Load(MountDetail ship, PetDetail? left, PetDetail? right)
    {
        bool isOwn = ship.hasSummoned || ship.CanSummonV2();
        mainShipHolder.Show(ship.GetCurrentModelInfo(), isOwn);
        glow?.Palette = ship.element.ToString();
        marks?.Show(ship, isOwn);
        Show(leftDroneHolder, leftShadow, left);
        Show(rightDroneHolder, rightShadow, right);
        squadronTrail?.Active = left != null && right != null && GameInformation.instance.bonusCollectionDataSO.ReachedBy(ship, left, right).Any();
    }

    /// <summary>It flies in from below, once while the program runs: as soon as the scene lies open.</summary>
    public void StartPlayMoveInAnim()
    {
        if (World.Get<MoveIn>().HasPlayed || !Object.ActiveInScene)
            return;
        rest ??= Object.Frame!.Y;
        Object.Frame!.Y = rest.Value - MoveInWay;
        arrival.StartUnlessRunning(this, FlyIn);
    }

    /// <summary>Whoever comes back finds it in its place.</summary>
    protected override void OnDisabled()
    {
        if (rest is not { } place)
            return;
        Tween.KillAll(this);
        Object.Frame!.Y = place;
        rest = null;
    }

    private IEnumerator FlyIn()
    {
        while (SceneLoader.Instance.isLoading)
            yield return null;
        // What opens by itself over home comes first.
        do
            yield return null;
        while (MainMenuScreenController.instance is { Place: not null });
        World.Get<MoveIn>().HasPlayed = true;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxTitleWind);
        yield return Tween.Value(Object.Frame!.Y, rest!.Value, MoveInTime, y => Object.Frame.Y = y).Eased(Ease.OutCubic).InRealTime().LinkTo(this);
        rest = null;
    }

    private static void Show(FormationPrefabHolder? side, SceneObject? shadow, PetDetail? drone)
    {
        shadow?.Active = drone == null;
        if (side == null)
            return;
        side.Object.Parent!.Active = drone != null;
        side.Show(drone?.GetCurrentModelInfo());
        side.Object.LocalScale = new(drone == null ? 1 : 1 - GrowthOfStar * Math.Max(PetData.levelEvolutionMax - drone.levelEvolution, 0));
    }

    private sealed class MoveIn
    {
        public bool HasPlayed;
    }
}
