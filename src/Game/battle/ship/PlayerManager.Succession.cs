using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Who flies on when the ship in play falls: a waiting ship, a partner's squad, or the same ship once more.
public partial class PlayerManager
{
    private const float ReturnWithHelp = 0.5f, PartnerComes = 1, SlowMotion = 0.1f, TimeToSlowDown = 0.1f, TimeToTell = 1.1f, TimeToWake = 0.5f;

    private const float HpOfPartner = 1;

    /// <summary>Asked in this order; the first who can help does, and the others are not asked. Without help the battle is lost.</summary>
    public List<Rescuer> Rescuers { get; } = [new FriendOfPilots(), new NextShip(), new WayBack(), new PartnerTeam(), new ReviveOffer()];

    /// <summary>Raised whenever another ship has come into play, before it flies in.</summary>
    public Action<IMountController> OnMountChanged { get; set; }

    /// <summary>Squads that wait until the ship in play falls, in their order.</summary>
    public List<SquadData> listMountInterChange { get; private set; } = [];

    public int indexMountInterChange { get; private set; }

    public bool canSummonMountInterChange => indexMountInterChange < listMountInterChange.Count;

    /// <summary>All squads of this battle, the first one first.</summary>
    public List<SquadData> listMountInBattle => [Own, .. listMountInterChange];

    /// <summary>Another pilot's squad, which comes once when the player's own ship falls. Chosen before the first wave.</summary>
    public PartnerInfo? partnerInfo { get; private set; }

    public bool havePartner => partnerInfo?.mountDetail != null;

    public bool hasCalledPartner { get; private set; }

    /// <summary>Seconds that the partner stays; -1 until it falls.</summary>
    public float timePartnerActive { get; set; } = -1;

    /// <summary>The player's own ship and drones while a partner flies; null otherwise.</summary>
    public IMountController? tempMountController { get; private set; }

    private List<IPetController>? tempPetControllers;

    /// <summary>No ship begins with weaker guns than the one before it had.</summary>
    private int highestLevelGun;

    /// <summary>Which gun each ship had when it left.</summary>
    private readonly Dictionary<MountDetail, int> gunsInUse = [];

    /// <summary>Of the ship that is in play now.</summary>
    private SquadData InPlay { get; set; }

    private SquadData Own => new() { mountDetail = mainMountDetail, leftPet = mainPetLeftDetail, rightPet = mainPetRightDetail };

    public void SetDataForPartner(PartnerInfo partner) => partnerInfo = Battle.currentGamePlayInfo.canSummonPartner ? partner : null;

    /// <summary>The ship in play has fallen. It is out of sight already, or its death was shown.</summary>
    public void Succeed(IMountController fallen)
    {
        foreach (var rescuer in Rescuers)
        {
            if (!rescuer.CanHelp(this, fallen))
                continue;
            rescuer.Help(this, fallen);
            return;
        }
        fallen.DieForGood();
        AfterSlowMotion(ReturnWithHelp, () => Battle.SetUpEndGame(false));
    }

    /// <summary>The world holds its breath, then goes on. Whatever becomes of the speed of time meanwhile, the next step comes, unless the battle is over by then.</summary>
    public void AfterSlowMotion(float back, Action then) => StartRoutine(HoldBreath(back, then));

    /// <summary>After a paid revive, where several squads share a battle: any of them comes back, with one point.</summary>
    public void ReviveOnSquad(int index)
    {
        var squad = listMountInBattle[index];
        highestLevelGun = Math.Max(highestLevelGun, mountController.currentActiveGun?.currentLevel ?? 0);
        Remove(mountController, petControllers);
        BringIn(squad, _ => (mountController.isMountInterChange, mountController.hp) = (true, 1));
        BattleMode.Current.KeepHp(mountController);
        mountController.TakeGun(gunsInUse.GetValueOrDefault(squad.mountDetail));
        TakeGuns();
        Enter(null);
    }

    private void TakeGuns()
    {
        mountController.InstallGunWithLevel(highestLevelGun);
        Battle.collectObject?.SwitchToGun(mountController.CurrentIndexGun, mountController.CurrentLevelGun);
    }

    /// <summary>Makes the player's own squad current again.</summary>
    public void SetUpCallBackCurrentTeam()
    {
        if (tempMountController == null)
            return;
        var (partner, drones) = (mountController, petControllers);
        InPlay = Own;
        (mountController, petControllers) = (tempMountController, tempPetControllers!);
        (tempMountController, tempPetControllers) = (null, null);
        // Others may have taken their places meanwhile.
        petControllers!.RemoveAll(drone => !drone.Alive());
        mountController.myPets.RemoveAll(drone => !drone.Alive());
        Remove(partner, drones);
        Announce();
    }

    private static IEnumerator HoldBreath(float back, Action then)
    {
        var time = TimeScaleManager.Instance;
        time.StopTweenTimeScale();
        time.TweenTimeScale(TimeScaleManager.Pace, SlowMotion, TimeToSlowDown);
        yield return Wait.Seconds(TimeToSlowDown);
        time.StopTweenTimeScale();
        time.TweenTimeScale(SlowMotion, time.currenTimeScale, back);
        yield return Wait.Seconds(back);
        if (!Battle.IsEnding)
            then();
    }

    /// <summary>The squads that the mode lets wait. Who has fallen before stays away.</summary>
    private void SetUpListMountInterChange()
    {
        indexMountInterChange = 0;
        listMountInterChange = Battle.currentGamePlayInfo.canSetInterChange
            ? BattleMode.Current.WaitingSquads.FindAll(squad => squad.mountDetail != null && squad.mountDetail != mainMountDetail) : [];
    }

    private void SetUpCallMountInterChange()
    {
        var (fallen, drones) = (mountController, petControllers);
        highestLevelGun = Math.Max(highestLevelGun, fallen.currentActiveGun?.currentLevel ?? 0);
        Remove(fallen, drones);
        BringIn(listMountInterChange[indexMountInterChange++], squad => mountController.isMountInterChange = true);
        TakeGuns();
        Enter(null);
    }

    /// <summary>The world stands still while it is told who comes.</summary>
    private IEnumerator InitAndCallPartner()
    {
        hasCalledPartner = true;
        Battle.currentSubState = GamePlayManager.SubState.changeMount;
        using var standstill = TimeScaleManager.Instance.StandStill(this);
        Battle.collectBoosterNoti?.Show(partnerInfo!);
        Battle.collectionInfo.requestFriend = partnerInfo!.playerID;
        (tempMountController, tempPetControllers) = (mountController, petControllers);
        var squad = new SquadData { mountDetail = partnerInfo.mountDetail, leftPet = partnerInfo.petOnLeftDetail, rightPet = partnerInfo.petOnRightDetail };
        BringIn(squad, _ => (mountController.isPartner, mountController.hp) = (true, Battle.currentGamePlayInfo.canBurningLife ? mountController.hp : HpOfPartner));
        yield return Wait.RealSeconds(TimeToTell);
        standstill.Dispose();
        TimeScaleManager.Instance.EaseBack(TimeToWake);
        Enter(() => mountController.SetUpPartnerAutoDestroy(timePartnerActive));
    }

    /// <summary>Makes a whole squad and arms it.</summary>
    private void BringIn(SquadData squad, Action<SquadData> made)
    {
        InPlay = squad;
        InitMount();
        made(squad);
        InitPet();
        Load();
        Announce();
    }

    private void Announce()
    {
        var ship = mountController;
        // It was the former ship's.
        Battle.boosterManager.EndNow();
        Battle.mountHealthBar?.BeginWith(ship.hp);
        Battle.mountHealthBar?.RefreshImageHP();
        Battle.collectObject?.SwitchToGun(ship.CurrentIndexGun, ship.CurrentLevelGun);
        CheckButtonSuperSquadrone(InPlay.mountDetail, InPlay.leftPet, InPlay.rightPet);
        MoveSlotsTo(ship);
        OnMountChanged?.Invoke(ship);
    }

    /// <summary>The new ship clears the field, flies in and takes over.</summary>
    private void Enter(Action? flies)
    {
        var ship = mountController;
        Battle.currentSubState = GamePlayManager.SubState.changeMount;
        ship.SetUpExplodeWhenRevive(0.5f);
        ship.SetUpIntro(() =>
        {
            if (Battle.currentSubState == GamePlayManager.SubState.changeMount)
                Battle.currentSubState = GamePlayManager.SubState.none;
            // The battle goes on already: nobody has to touch the field first.
            ship.movermentController.FirstTouch = true;
            ship.SetUpFly();
            foreach (var drone in petControllers)
                drone.SetUpFly();
            ship.SetImmortalAndEffect();
            if (Battle.currentGamePlayInfo.canBurningLife)
                Battle.mountHealthBar?.BurningLife(ship);
            flies?.Invoke();
        });
    }

    /// <summary>Drones that have joined in this battle stay for the next ship.</summary>
    private void Remove(IMountController ship, List<IPetController> drones)
    {
        if (drones == petControllers)
            UpdateDataBeforeChangeMount();
        gunsInUse[ship.mountDetail] = ship.CurrentIndexGun;
        foreach (var drone in drones)
        {
            if (HasJoined(drone))
                continue;
            drone.SelfDestruction();
            drone.Object.Destroy();
        }
        ship.SelfDestruction(true);
        ship.Object.Destroy();
    }

    /// <summary>Keeps a battle alive whose ship has fallen.</summary>
    public abstract class Rescuer
    {
        public abstract bool CanHelp(PlayerManager squad, IMountController fallen);

        public abstract void Help(PlayerManager squad, IMountController fallen);
    }

    /// <summary>Looks after new pilots: the ship comes back for nothing.</summary>
    private sealed class FriendOfPilots : Rescuer
    {
        private bool hasSpoken;

        public override bool CanHelp(PlayerManager squad, IMountController fallen) => Battle.letsMrTolvikHelpToRevive;

        public override void Help(PlayerManager squad, IMountController fallen)
        {
            fallen.HideAndWaitToRevive();
            squad.AfterSlowMotion(ReturnWithHelp, () => squad.StartRoutine(Speak(fallen)));
        }

        /// <summary>At the first fall he says who helps; the battle waits for a press.</summary>
        private IEnumerator Speak(IMountController fallen)
        {
            if (!hasSpoken)
            {
                hasSpoken = true;
                yield return Dialogue_Manager.StartShowDialogueList(GameInformation.instance.dialogueMrTolvikHelpToRevive, stopTime: true);
            }
            fallen.ReturnWithHelp();
        }
    }

    private sealed class NextShip : Rescuer
    {
        public override bool CanHelp(PlayerManager squad, IMountController fallen) => squad.canSummonMountInterChange && !fallen.isPartner;

        public override void Help(PlayerManager squad, IMountController fallen)
        {
            fallen.HideAndWaitToRevive();
            squad.SetUpCallMountInterChange();
        }
    }

    /// <summary>After a partner the player's own ship is asked for, which has fallen before.</summary>
    private sealed class WayBack : Rescuer
    {
        public override bool CanHelp(PlayerManager squad, IMountController fallen) => fallen.isPartner && squad.tempMountController != null;

        public override void Help(PlayerManager squad, IMountController fallen)
        {
            fallen.HideAndWaitToRevive();
            squad.AfterSlowMotion(ReturnWithHelp, () =>
            {
                squad.SetUpCallBackCurrentTeam();
                if (new ReviveOffer().CanHelp(squad, squad.mountController))
                    ReviveOffer.Open(squad.mountController);
                else
                    squad.mountController.ForceToDie(false);
            });
        }
    }

    private sealed class PartnerTeam : Rescuer
    {
        public override bool CanHelp(PlayerManager squad, IMountController fallen) => squad.havePartner && !squad.hasCalledPartner;

        public override void Help(PlayerManager squad, IMountController fallen)
        {
            fallen.HideAndWaitToRevive();
            squad.AfterSlowMotion(PartnerComes, () => squad.StartRoutine(squad.InitAndCallPartner()));
        }
    }

    private sealed class ReviveOffer : Rescuer
    {
        /// <summary>Seconds. Of less a ship that flies in and gathers itself has nothing.</summary>
        private const float WorthReturning = 5;

        public override bool CanHelp(PlayerManager squad, IMountController fallen) => Battle.waveManager is { IsMapBeaten: true }
            || Battle.currentGamePlayInfo.canRevive && Battle.SecondsLeft >= WorthReturning && Battle.panelAskForRevive is { } panel && panel.CanRevive();

        public override void Help(PlayerManager squad, IMountController fallen)
        {
            fallen.HideAndWaitToRevive();
            squad.AfterSlowMotion(ReturnWithHelp, () => Open(fallen));
        }

        /// <summary>Whose last shots have won the battle meanwhile has nothing to pay.</summary>
        public static void Open(IMountController fallen)
        {
            if (Battle.waveManager is { IsMapBeaten: true })
                fallen.SetUpRevive();
            else
                Battle.panelAskForRevive.Show();
        }
    }
}
