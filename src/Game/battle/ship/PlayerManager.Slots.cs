using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Drones that join during the battle. Each takes a free place around the ship; when all are taken it replaces another one.
public partial class PlayerManager
{
    /// <summary>Places around the ship besides those of its own drones.</summary>
    public List<Vector2> listPosPetSlot = [new(-1.1f, -0.7f), new(1.1f, -0.7f)];

    private List<PetSlot> petSlots;

    /// <summary>Of the places that are open to drones that join.</summary>
    private int lastIndex;

    /// <summary>One that flies with the ship, as strong as the better one of the squad's own, until another takes its place.</summary>
    public IPetController? AddPetFromDropDroneItem(PetDetail newPetDetail)
    {
        if (newPetDetail?.GetCurrentModelInfo()?.prefab is not { } model || !mountController.Alive())
            return null;
        var detail = DeepCopy.Of(newPetDetail);
        detail.level = Math.Max(Math.Max(mainPetLeftDetail?.level ?? 1, mainPetRightDetail?.level ?? 1), 1);
        return Join(model, detail);
    }

    /// <summary>One that is in nobody's hangar: it fights as its template says and leaves after so many seconds.</summary>
    public IPetController? AddTemporaryDrone(Template model, float seconds)
    {
        if (!mountController.Alive())
            return null;
        var drone = Join(model, null);
        petSlots.Find(slot => slot.Drone == drone)!.Leave = Tween.Call(seconds, () => SendAway(drone)).LinkTo(this);
        return drone;
    }

    private IPetController Join(Template model, PetDetail? detail)
    {
        InitPetSlots();
        var open = petSlots.FindAll(slot => !slot.IsOwn);
        int free = open.FindIndex(slot => slot.Drone == null);
        lastIndex = free >= 0 ? free : (lastIndex + 1) % open.Count;
        var slot = open[lastIndex];
        SendAway(slot);
        var drone = slot.Drone = model.Instantiate<IPetController>(Object, Object.ToLocal(slot.Place.Position));
        drone.Install(detail, mountController);
        drone.SetUpFollow(slot.Place);
        drone.slotIndex = petSlots.IndexOf(slot);
        petControllers.Add(drone);
        mountController.AddToMyListPet(drone);
        drone.InstallGun();
        drone.SetUpFly();
        return drone;
    }

    /// <summary>Other places for those that join, seen from the ship. Who flies there already moves over.</summary>
    public void SetPetSlotFormation(params Vector2[] positions)
    {
        listPosPetSlot = [.. positions];
        InitPetSlots();
        for (int i = 2; i < petSlots.Count; i++)
            petSlots[i].Place.LocalPosition = positions[Math.Min(i - 2, positions.Length - 1)];
    }

    /// <summary>All that have joined leave after so many seconds, also in a dash.</summary>
    public void SetDropDroneDuration(float duration)
    {
        foreach (var slot in petSlots ?? [])
        {
            slot.Leave.Kill();
            if (slot.Drone is { } drone)
                slot.Leave = Tween.Call(duration, () => SendAway(drone)).InSteadyTime().LinkTo(this);
        }
    }

    /// <summary>They stay after all.</summary>
    public void KillDropDroneDuration() => petSlots?.ForEach(static slot => slot.Leave.Kill());

    /// <summary>Wherever it flies by now.</summary>
    private void SendAway(IPetController drone)
    {
        if (petSlots.Find(slot => slot.Drone == drone) is { } slot)
            SendAway(slot);
    }

    private void SendAway(PetSlot slot)
    {
        slot.Leave.Kill();
        if (slot.Drone is not { } drone)
            return;
        slot.Drone = null;
        petControllers.Remove(drone);
        mountController?.myPets.Remove(drone);
        if (!drone.Alive())
            return;
        drone.SelfDestruction();
        drone.Object.Destroy();
    }

    private bool HasJoined(IPetController drone) => petSlots?.Exists(slot => slot.Drone == drone) == true;

    private void InitPetSlots()
    {
        if (petSlots != null)
            return;
        petSlots = [new(), new(), .. listPosPetSlot.Select(_ => new PetSlot())];
        KeepOwnPlaces();
        Anchor(mountController);
    }

    /// <summary>Those of the present squad's own drones. Who has joined there moves over, or leaves when all places are taken.</summary>
    private void KeepOwnPlaces()
    {
        (petSlots[0].IsOwn, petSlots[1].IsOwn) = (InPlay.leftPet != null, InPlay.rightPet != null);
        foreach (var slot in petSlots)
        {
            if (slot is not { IsOwn: true, Drone: { } drone })
                continue;
            if (petSlots.Find(static other => other is { IsOwn: false, Drone: null }) is not { } free)
            {
                SendAway(slot);
                continue;
            }
            (free.Drone, free.Leave) = (drone, slot.Leave);
            (slot.Drone, slot.Leave) = (null, default);
            drone.slotIndex = petSlots.IndexOf(free);
        }
    }

    /// <summary>Drones that have joined stay with whoever flies.</summary>
    private void MoveSlotsTo(IMountController ship)
    {
        if (petSlots == null)
            return;
        KeepOwnPlaces();
        Anchor(ship);
        foreach (var slot in petSlots)
        {
            if (slot.Drone is not { } drone || !drone.Alive())
                continue;
            drone.InstallAgainForNewMountInterChange(ship);
            drone.SetUpFollow(slot.Place);
            drone.Object.Position = slot.Place.Position;
            drone.InstallGun();
            if (!petControllers.Contains(drone))
                petControllers.Add(drone);
            if (!ship.myPets.Contains(drone))
                ship.AddToMyListPet(drone);
        }
    }

    private void Anchor(IMountController ship)
    {
        petSlots[0].Place = ship.slotPetOnLeft;
        petSlots[1].Place = ship.slotPetOnRight;
        for (int i = 2; i < petSlots.Count; i++)
        {
            if (petSlots[i].Place.Alive())
                petSlots[i].Place.Parent!.Destroy();
            // On a holder of its own, which drones that circle the ship turn.
            petSlots[i].Place = new SceneObject("Place of a drone", new SceneObject("Holder of a drone", ship.Object)) { LocalPosition = listPosPetSlot[i - 2] };
        }
    }

    private sealed class PetSlot
    {
        /// <summary>One of the squad's own drones flies there.</summary>
        public bool IsOwn;

        public SceneObject Place;
        public IPetController? Drone;

        /// <summary>When it goes, if somebody has set a time.</summary>
        public Tween Leave;
    }
}
