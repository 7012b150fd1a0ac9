/*
 * Prepares the player's data for a battle and then changes that battle while it runs. OnCreated
 * fills in drones, items and whatever the mode held in Choice needs. The public methods act on the
 * current battle, and those that drop or put down something ask Place where the ship is at that
 * moment. Play stores another mode in Choice and opens the scene again, so that OnCreated starts
 * over with it.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A real battle in which boosters, tokens and eggs drop as somebody presses, helpers join, and the ship falls.</summary>
public sealed class BoosterShow : Component
{
    private const int Map = 23, Level = 30;

    private static readonly Vector2 aboveShip = new(0, 1.6f);

    /// <summary>
    /// Carries the mode from Play to the next OnCreated, since the scene is opened anew in between;
    /// without a choice it is the story.
    /// </summary>
    private sealed class Choice
    {
        public GamePlayMode Mode = GamePlayMode.StoryMode;
    }

    private const float TimeOfHelper = 20;

    private Template egg;
    private List<Template> finds;
    private Template stone;
    private int token;

    private static GamePlayManager Battle => GamePlayManager.Current;

    public void Drop(string booster)
    {
        // The name must be a member of EBoosterType in its exact case, or Enum.Parse throws, and
        // the table must hold a row for it.
        var row = DOBoostersDroprateConfig.Instance.GetConfigs().Find(row => row.Type == Enum.Parse<EBoosterType>(booster));
        (Battle.itemManager.CreateItem(row!.dropItemPrefab, Place) as ItemBoosterDrop)?.SetBoosterType(row.Type, row.Extent);
    }

    public void DropToken()
    {
        // The remainder is taken before the sum, so the drops go through three neighbouring IDs:
        // offsets 0, 1, 2, then 0 again. The counter moves on only if the item made is an
        // ItemEventToken.
        if (Battle.itemManager.CreateItem(Battle.dropItemPrefab, Place) is ItemEventToken dropped)
            dropped.SetTokenData(ItemInfo.ItemID.EVENT_TOKEN_01 + token++ % 3);
    }

    /// <summary>One after the other, and a last one a moment later.</summary>
    public void Scatter()
    {
        Battle.itemManager.CreateItems(finds, Place, new(-1.6f, 1.6f), new(0.2f, 2));
        Battle.itemManager.CreateItemAfterTimeDelay(egg, Place, timeDelayToCreate: 1, offsetY: new(1, 2));
    }

    public void DropEgg() => Battle.itemManager.CreateItem(egg, Place);

    /// <summary>Joins the squad for a while; no drone of the player's.</summary>
    public void Help(string helper) => Battle.playerManager.AddTemporaryDrone(Assets.Load<Template>("battle/drones/helper-" + helper)!, TimeOfHelper);

    public void PutStone() => stone.Instantiate(Battle.Object, Place);

    public void Fall()
    {
        Battle.Mount!.hp = 0;
        Battle.Mount.SetUpDie();
    }

    /// <summary>Again: for points, or with three squads that share the battle.</summary>
    public void Play(string mode)
    {
        // Must come before the scene opens, as OnCreated reads it there. An unknown name throws
        // here, and the present battle goes on.
        World.Get<Choice>().Mode = Enum.Parse<GamePlayMode>(mode);
        OpenScene.Go(Scenes.Current);
    }

    protected override void OnCreated()
    {
        BattleSetup.Story(Map, level: Level, drones: [IPetInfo.PetType.Pet_00, IPetInfo.PetType.Pet_03]);
        var save = DataManager.Instance;
        save.storyModeData.listStarData[Map] = new(2);
        save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_12, 3, 20);
        save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_13, 2, 10);
        (save.playerData.specialSkillItem, save.playerData.petDoubleExpItem, save.playerData.Diamond) = (2, 1, 200);
        foreach (var item in (ItemInfo.ItemID[])[ItemInfo.ItemID.Shield_In_Gameplay, ItemInfo.ItemID.BoostDmg_In_Gameplay_1, ItemInfo.ItemID.BoostDmg_In_Gameplay_3, ItemInfo.ItemID.Revive_Ticket, ItemInfo.ItemID.Mini_Ulti])
            save.playerData.SetStackableItemNum(item, 2);
        var mode = World.Get<Choice>().Mode;
        GameSetting.gamePlayMode = mode;
        BattleSetup.OpenEvent(mode);
        if (mode == GamePlayMode.Endless)
        {
            save.leaderboardDataV2.leaderboards = [new() { name = "Nadia", playerId = "1", score = 900, currentSelectingAvatar = "avatar-07" }, new() { name = "Ivo", playerId = "2", score = 200 }];
        }
        // What follows only concerns the mode with several squads; the others are ready here.
        if (mode != GamePlayMode.Expeditionary)
            return;
        BattleSetup.OpenEvents();
        foreach (var type in (IMountInfo.MountType[])[IMountInfo.MountType.Pombrel_01, IMountInfo.MountType.Pombrel_05])
        {
            // Any ship of this type goes first, so that the list holds it just once, with the
            // level given below.
            save.mountData.listMountDetail.RemoveAll(ship => ship.mountType == type);
            save.mountData.listMountDetail.Add(new(type, 2) { level = 18, hasSummoned = true });
            save.eventExpeditionaryData!.listSquadInterchange.Add(new() { mountType = type });
        }
        BattleMode.Current.Pay();
    }

    /// <summary>
    /// Worked out at each use, so it follows the ship. Without a ship it counts from the origin,
    /// which gives (0, 1.6).
    /// </summary>
    private static Vector2 Place => (Battle.Mount?.Object.Position ?? default) + aboveShip;
}
