/*
 * Fills a gallery with buttons that open popups on sample data. GalleryOpeners makes the buttons
 * from a template and offers Say, which turns a popup's callback into a toast, so that the answer
 * can be seen. GalleryPopups.OnStarted prepares the save, adds its own buttons, and then finds the
 * parameterless Add methods of its class by reflection and runs them. Several handlers change the
 * running save before they open a popup, so what a button shows can depend on those clicked
 * before. GalleryReward needs no button: it opens a summary as soon as it starts.
 */
using System.Collections;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Buttons that open popups.</summary>
public abstract class GalleryOpeners : Component
{
    /// <summary>
    /// Copied once for each button, under this component's own Object.
    /// </summary>
    private Template button;

    /// <summary>
    /// Purchase.Confirm reports through its callback: null means that nothing was bought, anything
    /// else that it was. A dontAskAgain of null is passed on as it is, so a caller who wants that
    /// option must hand over an action, even an empty one.
    /// </summary>
    protected static void Ask(Deal deal, Action<bool>? dontAskAgain = null) =>
        Purchase.Confirm(deal, given => Say(given != null ? "bought" : "not bought"), dontAskAgain: dontAskAgain);

    /// <summary>
    /// Serves as the callback of most popups here, so a click on "yes" ends in the toast "The
    /// answer is yes".
    /// </summary>
    protected static void Say(string answer) => PopupManager.Instance.CreateToast($"The answer is {answer}");

    /// <summary>
    /// Wraps an action that has no use for the button's frame. The shape of the lambda decides
    /// between the overloads: "() =&gt;" comes here, "from =&gt;" goes to the one below.
    /// </summary>
    protected void Add(string name, Action open) => Add(name, _ => open());

    protected void Add(string name, Action<RectFrame> open)
    {
        var made = button.Instantiate<Button>(Object);
        made.Object.Name = name;
        made.Caption = name;
        // The frame is read at the click and not when the button is made, so the handler gets the
        // one the button has by then. It must not be null at that time.
        made.Click = () => open(made.Object.Frame!);
    }
}

/// <summary>A button for every popup in every variant, with short and long words.</summary>
public sealed partial class GalleryPopups : GalleryOpeners
{
    private const string LongText = "Your drones brought home more than the hangar can hold. Sell some of them, or make room for five more, before you fly out again.";

    protected override void OnStarted()
    {
        // Comes before the buttons, because their handlers read and change DataManager.Instance
        // without checking that there is a player.
        DataManager.BeginIfNobodyPlays();
        var popups = PopupManager.Instance;
        Add("Dialog", () => popups.CreatePopupDialog("Quit", "Leave the game?", "", "", () => Say("yes"), () => Say("no")));
        Add("Dialog, long", () => popups.CreatePopupDialog(
            "extraordinary storage extension", LongText, "Extend for 1,250", "Überlegungszeit", () => Say("yes"), () => Say("no"), () => Say("x")));
        Add("Dialog, X only", () => popups.CreatePopupDialog("News", LongText, "Read on", "", onXBtnClicked: () => Say("x"), hasCancelBtn: false));
        Add("Dialog, not beside it", () => popups.CreatePopupDialogNoTapOutSide("Harbour", "Choose a berth before you go.", "The first", "The second", onXBtnClicked: () => Say("x")));
        Add("Dialog, danger", () => popups.CreatePopupDialog("Delete", "Delete your account and everything in it?", "Delete", "Keep it", okayBtnType: "red"));
        // The text comes from a function, so the time is read anew at each call. The format rounds
        // to whole seconds: 12.6 shows as 13.
        Add("Dialog, counting", () => popups.CreatePopupDialog("Wait", "", "", "", onUpdateText: () => $"Open for {Time.Now:0} seconds"));
        Add("Alert", () => AlertPanel.show("Harbour", "The tide is coming in.", "Cast off", (_, button) => Say($"button {button}")));
        Add("Alert, two", () => AlertPanel.show("Harbour", "Stay for the night?", "OK", "Cancel", (_, button) => Say($"button {button}")));
        Add("Message", () => popups.CreatePopupMessage("notice", "The harbour is closed tonight.", "", () => Say("read")));
        Add("Message, long", () => popups.CreatePopupMessage("notice", LongText + "<br><br>" + LongText, "I understand"));
        Add("Message, heading", () => popups.CreatePopupMessageNoTitle("Foe elements", "Fire burns wood, wood drinks water, water puts out fire."));
        Add("Toast", () => popups.CreateToast("Not enough gold"));
        Add("Toast, long", () => popups.CreateToast(LongText));
        Add("Tooltip", from => popups.CreatePopupInfoAutoPosition(new TooltipText("soul stone", Description: "Summons the ship Ashkite and adds to its stars.", YouHaveValue: "12/40"), from));
        Add("Tooltip, long", from => popups.CreatePopupInfoAutoPosition(
            new TooltipText("extraordinary storage extension", "Until the season ends", LongText, "1,250,000", "Refreshes in 02:15"), from));
        Add("Tooltip, plain", () => popups.CreatePopupInfo(LongText));
        Add("Rating", () => RateAppController.Open(() => Say("given")));
        Add("Strength", () => CanvasDps.Instance.Show(12480, 13110, forceUseOverlayCanvas: true));
        // One list for all the buttons below, which pick from it by position: 0 diamonds, 1 gold,
        // 2 soul stones, 3 drone, 4 ship, 5 piece of gear. Reordering Rewards changes what they
        // show, so append new kinds at the end.
        var rewards = Rewards();
        Add("Reward, item", () => popups.CreatePopupReward(rewards[0]));
        Add("Reward, drone", () => popups.CreatePopupReward(rewards[3]));
        Add("Reward, ship", () => popups.CreatePopupReward(rewards[4]));
        Add("Reward, piece", () => popups.CreatePopupReward(rewards[5], onClose: () => Say("closed")));
        Add("Reward, own ship", () => popups.CreatePopupReward(IMountInfo.MountType.Pombrel_03, "3"));
        Add("Reward, own piece", () => popups.CreatePopupReward(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare)));
        Add("Reward, drone of several", () => popups.CreatePopupReward(new PetDetail(IPetInfo.PetType.Pet_03, "", 5, isNew: true), rewardsCount: 2));
        Add("Reward, perk", () => popups.CreatePopupPerkReward(ItemInfo.ItemID.GoldPerk));
        Add("Rewards", () => popups.CreatePopupRewardsSummary(rewards));
        // Repeats the 11 rewards five times, which makes 55 entries. They are the same 11 objects
        // again, not copies.
        Add("Rewards, many", () => popups.CreatePopupRewardShipShard([.. Enumerable.Range(0, 5).SelectMany(_ => rewards)], onSkip: () => Say("skip")));
        // Needs a routine, since ShowAll spreads its popups over several steps.
        Add("All rewards", () => StartRoutine(ShowAll(rewards)));
        Add("Choice", () => popups.CreatePopupSelectSoulstone(new(ItemInfo.ItemID.SelectSoulstone, 10, false), given => Say(given ? "given" : "later")));
        Add("Choice of shards", () => popups.CreatePopupSelectElementShard(new(ItemInfo.ItemID.Random_Shard_Element, 1_250, false)));
        // Left is a function that returns 3 at each call, so buying does not count it down.
        Add("Purchase", () => Ask(new("gallery") { Price = [new(ItemInfo.ItemID.diamond, 52)], Goods = [new(ItemInfo.ItemID.SoulStone_Pombrel_02, 20)], Left = () => 3 }));
        // A price of two parts. The empty action stands for dontAskAgain, which the button above
        // leaves null.
        Add("Purchase, pack", () => Ask(new("gallery") { Price = [new(ItemInfo.ItemID.gold, 1_250_000), new(ItemInfo.ItemID.EVENT_TOKEN_01, 40)], Goods = rewards }, _ => { }));
        Add("Ship parts", () => popups.CreatePopupConfirmUseGenericShipShard(DataManager.Instance.mountData.currentMountDetail, 3, () => Say("used")));
        Add("Drone", () => popups.CreatePopupPetInfo(new(IPetInfo.PetType.Pet_03, "", 5, isNew: true)));
        Add("Ship", () => popups.CreatePopupShipInfo(new(IMountInfo.MountType.Pombrel_03, 14)));
        Add("Drone shards, wished", () =>
        {
            // Put into the inventory before the popup opens, so there are shards to choose with.
            // Each click adds another 40.
            DataManager.Instance.inventoryData.AddStackableItem(ItemInfo.ItemID.Wishful_DroneShard_Fire, 40);
            popups.Open<PopupSelectWishfulDroneShard>("popups/drone-shard-choice", popup => popup.Init(ItemInfo.ItemID.Wishful_DroneShard_Fire));
        });
        Add("Ship, evolved", () => popups.Open<PopupEvolveResult>("popups/evolved", popup => popup.Init(DataManager.Instance.mountData.currentMountDetail, 900, 10)));
        Add("Ship, skills", () => popups.Open<UIPanelShipInfo_Controller>("popups/ship-skills", popup => popup.Init(DataManager.Instance.mountData.currentMountDetail)));
        Add("Stage", () => popups.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(0)));
        Add("Stage, side isle", () => popups.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(6, 0)));
        Add("Stage, tower", () => popups.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.TowerOfTrials, Assets.Load<Picture>("ui/scenes/mode-tower"))));
        Add("Story book", () =>
        {
            // Raises the level to at least 12 before the book opens: 5 becomes 12, 30 stays 30.
            // The current value is read from level and the new one written through Level.
            DataManager.Instance.playerData.Level = Math.Max(DataManager.Instance.playerData.level, 12);
            popups.Open<StoryBookController>("popups/story-book", popup => popup.Init(showUnlockEffect: true));
        });
        Add("Ship on loan", () => popups.Open<UIPanelTrialShip>("popups/trial-ship", popup => popup.Init(12, () => false)));
        Add("Gate", () => popups.Open<UIStoryMode_WorldMap_StageUnlockInfo_Controller>("popups/map-gate", popup => popup.Init(map => Say(FBUtils.StageLabel(map)))));
        Add("New chapter", () => popups.Open<PopupNewChapter>("popups/new-chapter", popup => popup.Init(3)));
        Add("Rewards in a bundle", () => popups.Open<PopupRewardList>("popups/reward-list", popup => popup.Init(rewards)));
        Add("Fuel", () => ApplicationManager.PromptForBuyStamina(0));
        // Asks for five more than there is at the click, so the fuel falls short whatever the save
        // holds: with 12 left it asks for 17.
        Add("Out of fuel", () => ApplicationManager.PromptForBuyStamina(DataManager.Instance.playerData.staminaInfo.stamina + 5));
        Add("Level up", () => popups.ShowLevelUp(11, 12, 8, [rewards[0], rewards[1]], (Assets.Load<Picture>("ui/icons/compass"), "The Hunt")));
        Add("Portrait", () => popups.CreatePopupChangeAvatar());
        Add("Video ahead", () => popups.CreatePopupWarningBeforeInterstitial(() => Say("video")));
        Add("Video ahead, card", () => popups.CreatePopupWarningBeforeInterstitial_Block(() => Say("video")));
        Add("No adverts", () => popups.Open<RemoveAdsController>("popups/remove-ads", popup => popup.Init(4.99f)));
        // The callback is a member of the popup here and not an argument, so it is set in setUp.
        Add("Video over, card", () => popups.OpenFeature<PopupRewardInterstitial_Block>("popups/video-reward-block", null, popup => popup.finish = _ => Say("thanks")));
        Add("Video over", () => popups.CreatePopupRewardInterstitialCheckBlock(_ => Say("thanks")));
        Add("Ticket", () => popups.ShowPopupUseSkipAdTicket(isUsed => Say(isUsed ? "ticket" : "video")));
        Add("Extra chest", () => popups.Open<AdditionalRewardNoticePanelController>("popups/extra-chest", popup => popup.Init(1_200, "gallery", () => Say("open"), () => Say("leave"))));
        Add("Egg without a nest", () => popups.Open<EggDetailController_OpenNowOnly>("popups/full-egg",
            popup => popup.Init(GameInformation.instance.GetEggInfo(ItemInfo.ItemID.goldEgg), _ => Say("opened"))));
        Add("Gift box", () => popups.Open<PanelGiftBoxOpenerController>("popups/gift-box", popup => popup.Init([rewards[1], rewards[2], rewards[3]], 50, 1)));
        Add("Leave the wheel", () => popups.CreatePopup_GachaWheel_AskQuit(rewards, () => Say("left")));
        Add("Folder of copies", () => popups.Open<PopupCopyFolder>("popups/copy-folder", popup => popup.StartShow()));
        Add("Frames", () => popups.OpenFeature<PopupFrames>("popups/frames"));
        Add("Support", () => popups.CreatePopupMailSupport(() => Say("closed"), () => Say("sent")));
        Add("Delete account", () => popups.Open<PopupDeleteAccount>("popups/delete-account", popup => popup.Init(() => Say("gone"))));
        // Say is passed as the callback itself, so the string it receives appears in the toast.
        Add("Languages", () => UILanguageController.Open(restarts: true, Say));
        Add("Settings", () => popups.Open<UISetting_Controller>("popups/settings", popup => popup.StartShow()));
        Add("Chest", () => popups.CreatePopupInfo(new StackableItemData(ItemInfo.ItemID.event01ShipShardChest, 1)));
        // Takes the first four perks in the order of the item list, or fewer if the list has
        // fewer.
        Add("Perks", () => popups.CreatePopupPerkInfo([.. DOListItem.Instance.ListItemData.Where(item => ItemInfo.IsItemAPerk(item.id)).Take(4)]));
        Add("Elements", () => popups.CreatePopupElementInfo(() => Say("closed")));
        // Rise runs at the click and builds the board anew, so the popup shows the same climb each
        // time.
        Add("Place", () => popups.CreatePopupRankUp(EndlessModeRankUpController.RankUpType.League, Rise(), () => Say("seen")));
        // League and score are written before the popup opens, as CreatePopupLeagueUp gets nothing
        // but a callback. Both overwrite what the save held, even when that was higher.
        Add("League", () =>
        {
            (DataManager.Instance.leaderboardDataV2.currentLeagueRank, DataManager.Instance.bestScoreInWeek2) = (LeagueV2.Paladin_II, 251_000);
            popups.CreatePopupLeagueUp(() => Say("seen"));
        });
        Add("Navy rank", () => popups.CreatePopup_NavyRankMain(runAnimText: true, () => Say("seen")));
        Add("Navy rank, about", () => popups.CreatePopup_NavyRankInfo());
        Add("Navy rank, new", () =>
        {
            // Set before the popup, which is not told of any ship or level. Unlike the Math.Max
            // lines nearby, this also lowers a ship that is above 62.
            DataManager.Instance.mountData.currentMountDetail.level = 62;
            popups.CreatePopup_NavyRankRankUp(autoPopupNavyMain: true);
        });
        Add("Name", () => popups.CreatePopupChangeName(() => Say("closed")));
        Add("Name, asked", () => popups.CreatePopupChangeNameInvite(() => Say("closed")));
        Add("No gold", () => ApplicationManager.PromptForBuyGold(12_500, () => Say("closed")));
        Add("No gold, offer", () =>
        {
            // Brings the story at least to the stage that DOOfferLevelupDesign names as active; a
            // player who is further on stays there.
            DataManager.Instance.storyModeData.currentMap = Math.Max(DataManager.Instance.storyModeData.currentMap, DOOfferLevelupDesign.Instance.activeStage);
            var ship = DataManager.Instance.mountData.currentMountDetail;
            // At least five stars, on the same ship that is passed to the offer: 2 becomes 5, 6
            // stays 6.
            ship.levelEvolution = Math.Max(ship.levelEvolution, 5);
            ApplicationManager.PromptForOfferGold(ship, 12_500);
        });
        Add("No diamonds", () => ApplicationManager.PromptForBuyDiamond(1_250));
        // The range makes a new list of the first three rewards: diamonds, gold and soul stones.
        // The letter can change its list without touching the shared one, but the three rewards in
        // it are the same objects.
        Add("Letter", () => popups.CreatePopupMailDetail(new() { kind = MailDetail.MailType.League, name = "localize:Leaderboard/League_Paladin_II", MultipleRewards = rewards[..3] },
            isClaimed => Say(isClaimed ? "claimed" : "later")));
        Add("Loading", () => popups.ShowPopupLoading(true, autoHide: true, autoHideTime: 2));
        // Each feature keeps its own in a file "GalleryPopups.Shop.cs", below a method "AddShop".
        foreach (var add in GetType().GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly).OrderBy(method => method.Name, StringComparer.Ordinal))
        {
            // A group is called if it is a private or protected instance method of this class, its
            // name starts with "Add" and it takes no parameters. AddPack and AddOpening drop out
            // by their parameters, and DeclaredOnly leaves out what is inherited. A static or
            // public group would be passed over without an error. The ordinal sort fixes the order
            // of the buttons: AddNests, AddOffers, AddOpenings, AddPacks, AddShop, AddTooltips. An
            // exception in one group ends the loop, so later groups get no buttons.
            if (add.Name.StartsWith(nameof(Add), StringComparison.Ordinal) && add.GetParameters().Length == 0)
                add.Invoke(this, null);
        }
    }

    /// <summary>One of every kind.</summary>
    private static List<WSRewardData> Rewards() =>
    [
        new(new StackableItemData(ItemInfo.ItemID.diamond, 1_250_000)),
        new(new StackableItemData(ItemInfo.ItemID.gold, 12_000)),
        new(new StackableItemData(ItemInfo.ItemID.SoulStone_Pombrel_02, 12)),
        new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 5 }),
        new() { rewardMount = IMountInfo.MountType.Pombrel_03, extendData = "3" },
        new(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare)),
        new(new StackableItemData(ItemInfo.ItemID.Shard_Glimmerkin_03, 30)),
        new(new StackableItemData(ItemInfo.ItemID.Random_Equipment_4_Star, 1)),
        new(new StackableItemData(ItemInfo.ItemID.Random_ShipShard_SR, 5)),
        new(new StackableItemData(ItemInfo.ItemID.PET_05, 1, "4")),
        new(new StackableItemData(ItemInfo.ItemID.GoldPerk, 1)),
    ];

    /// <summary>From the lower end of a new board to the middle.</summary>
    private static WSRankChanged? Rise()
    {
        var league = DataManager.Instance.leaderboardDataV2;
        // Must come first, since the board below is filled from npcs.
        league.InitValueOfflineIfNeeded();
        // Eight others and the player at the end, nine rows in all when there are at least 18
        // npcs. This replaces the board in the save.
        league.leaderboards = [.. league.npcs.Skip(10).Take(8).Append(WSLeaderBoardItem.OfPlayer(0))];
        // Ranks follow the position and start at 1, so the player, who was appended last, begins
        // at 9 of 9.
        for (int i = 0; i < league.leaderboards.Count; i++)
            league.leaderboards[i].rank = i + 1;
        // Index 4 is the fifth of nine rows, the middle. One point more than its score is just
        // enough to pass it: if that row has 500, the player comes with 501. The board needs at
        // least five rows.
        return UtilitiesForGamePlayManager.GenerateRankChanged(league.leaderboards, league.leaderboards[4].score + 1);
    }

    /// <summary>
    /// Each yield hands a popup to the routine, which goes on to the next reward when it is
    /// resumed. An empty list leads straight to the summary. The list is the one the other buttons
    /// share, and adding to it or removing from it while this runs would make the loop throw.
    /// </summary>
    private static IEnumerator ShowAll(List<WSRewardData> rewards)
    {
        foreach (var reward in rewards)
            yield return PopupManager.Instance.CreatePopupReward(reward);
        yield return PopupManager.Instance.CreatePopupRewardsSummary(rewards);
        // Reached after the summary has been yielded as well, so the toast marks the end of the
        // whole row.
        Say("all seen");
    }
}

/// <summary>The reward popup as soon as the scene is there.</summary>
public sealed class GalleryReward : Component
{
    /// <summary>
    /// The second argument is a callback that leads back to the gallery's home scene. The rewards
    /// are made here, as there is no GalleryPopups to borrow them from.
    /// </summary>
    protected override void OnStarted() => PopupManager.Instance.CreatePopupRewardsSummary(
    [
        new(new StackableItemData(ItemInfo.ItemID.diamond, 150)),
        new(new StackableItemData(ItemInfo.ItemID.RandomSoultone, 12)),
        new(new StackableItemData(ItemInfo.ItemID.Revive_Ticket, 2)),
        new(new StackableItemData(ItemInfo.ItemID.SuperMagicalEgg, 1)),
        new(new StackableItemData(ItemInfo.ItemID.exp, 900)),
        new(new StackableItemData(ItemInfo.ItemID.gold, 12_000)),
    ], () => OpenScene.Go("gallery/home"));
}
