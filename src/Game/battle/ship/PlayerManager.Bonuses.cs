namespace Cindertide.Game;

// What the squad adds to the result of the battle, and the reports of first flights.
public partial class PlayerManager
{
    /// <summary>The end of the battle raises each of these once. They go by the tally alone, which can outlive the squad.</summary>
    internal static void RegisterBonuses(GamePlayManager battle)
    {
        var (callbacks, tally) = (battle.callbackManager, battle.collectionInfo);
        callbacks.callbackBonusGold += () =>
        {
            tally.equipmentBonusGold = (int)RoundUp(tally.basicGold * tally.percentGoldBonus / 100);
            tally.gold += tally.equipmentBonusGold + (int)(battle.Promise.MoreGold * tally.basicGold);
        };
        callbacks.callbackBonusScore += () =>
        {
            float bonus = RoundUp(tally.basicScore * tally.percentScoreBonus / 100);
            tally.score += bonus;
            tally.bonusScore += bonus;
        };
        callbacks.callbackBonusExpToPet += () => tally.exp += (int)MathF.Ceiling(tally.percentExpBonus * tally.basicExp / 100);
    }

    private void CountBonuses()
    {
        var tally = Battle.collectionInfo;
        bool hasSeveralShips = Battle.currentGamePlayInfo.canSetInterChange;
        tally.percentGoldBonus = OfSquad(static bonus => bonus.percentGoldCollectedBonus);
        tally.percentScoreBonus = OfSquad(static bonus => bonus.percentScoreCollectedBonus);
        if (petControllers.Count > 0 && !hasSeveralShips)
            tally.percentExpBonus += mountController.petParameterBonus.percentExpBonus + (Battle.EventRules?.percentPetExpBonus ?? 0);
        RegisterBonuses(Battle);
        Battle.waveManager.percentDecreaseMagicalChestCountdown =
            hasSeveralShips ? OfSquad(static bonus => bonus.percentDecreaseMagicalChestCountdown) : mountController.parameterBonus.percentDecreaseMagicalChestCountdown;
        if (!hasSeveralShips)
            Battle.waveManager.percentValueDropEggEarly = mountController.parameterBonus.percentValueDropEggEarly;
    }

    /// <summary>Together; where ships follow each other the best one alone, even if it never has to fly.</summary>
    private float OfSquad(Func<CharactorParameterBonus, float> read)
    {
        var here = petControllers.Select(pet => pet.parameterBonus).Prepend(mountController.parameterBonus).Select(read);
        if (!Battle.currentGamePlayInfo.canSetInterChange)
            return here.Sum();
        var waiting = listMountInterChange.Select(squad => CalculateDps.GetParamerterBonus(squad.mountDetail))
            .Concat(listMountInterChange.SelectMany(squad => new[] { squad.leftPet, squad.rightPet }).OfType<PetDetail>().Select(CalculateDps.GetParamerterBonus));
        return here.Concat(waiting.Select(sources => sources.Sum(source => read(source.parameterBonus)))).Max();
    }

    /// <summary>Five decimals hide what sums in binary leave behind.</summary>
    private static float RoundUp(float value) => (float)Math.Ceiling(Math.Round(value, 5));

    private void ReportFirstBattleOfShip()
    {
        var ships = DataManager.Instance.mountData;
        if (GameSetting.IsDemoShip || ships.ListTrackingNewShip.Find(tracked => tracked.type == mainMountDetail.mountType) is not { isLogged: false } ship)
            return;
        ship.isLogged = true;
        ships.CountTrackedNewShip++;
        ships.IsDirty = true;
        Report("new_ship_to_battle", ships.CountTrackedNewShip, ("ship_id", ship.type.ToString()), ("total_ship_unlock", ships.listMountDetail.Count(owned => owned.hasSummoned)));
    }

    private void ReportFirstBattleOfDrones()
    {
        if (GameSetting.IsDemoShip)
            return;
        var save = DataManager.Instance;
        foreach (var detail in (PetDetail?[])[mainPetLeftDetail, mainPetRightDetail])
        {
            if (detail == null || save.petData.ListTrackingNewDrones.Find(tracked => tracked.type == detail.petType) is not { isLogged: false } drone)
                continue;
            drone.isLogged = true;
            save.petData.CountTrackedNewDrones++;
            save.petData.IsDirty = true;
            Report("new_drone_to_battle", save.petData.CountTrackedNewDrones, ("drone_id", drone.type.ToString()), ("total_drone_unlock", save.glimmerdexData.myGlimmerdex.Count));
        }
    }

    private static void Report(string name, int count, (string, object) id, (string, object) total) => ApplicationManager.LogEvent(name,
        ("count", count), ("chapter_id", DataManager.Instance.storyModeData.currentStage + 1), ("day_active", DataManager.Instance.playerData.DayActiveCount), id, total);
}
