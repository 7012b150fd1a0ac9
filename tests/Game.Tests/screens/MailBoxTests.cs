using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class MailBoxTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public MailBoxTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/mail");
        hand.Wait(1);
    }

    private static DataManager Save => DataManager.Instance;

    private static EggStoreData Nests => Save.inventoryData.eggStoreData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ClaimAllLeavesWhatWantsAnAnswer()
    {
        while (Nests.numberOfEmptySlot > 0)
            Nests.AddEgg(ItemInfo.ItemID.silverEgg, Save.mountData.currentMountType);
        int gold = Save.playerData.gold, diamonds = Save.playerData.diamond;
        hand.Click(Find("Claim all"));
        var shown = new List<RewardCellController_v2>();
        PopupManager.Instance.Object.GetInChildren<PopupRewardSummary>().Object.GetAllInChildren(shown);
        Assert.Distinct(shown.Select(cell => cell.CurrentItem));
        hand.Wait(0.5f);
        hand.Click(Find("Claim all"));
        Assert.Equal(["What is new", "Your nests were full"], Titles().Order());
        Assert.Equal((gold + 8000 + 11000 + 7000, diamonds + 55 + 60 + 25), (Save.playerData.gold, Save.playerData.diamond));
    }

    /// <summary>With a letter of several gifts beside it, which is claimed by the same press.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatFindsNoRoomIsToldAndNotShown(bool hasPackage)
    {
        var box = Save.mailBoxData;
        box.listMails.Clear();
        while (Save.petData.totalPetSlotsEmpty > 0)
            Save.petData.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        box.CreateAndAddNewMail("", MailDetail.MailType.Event, new WSRewardData(ItemInfo.ItemID.Random_Drone_3_Star, 2), GameConstant.expireMailTime);
        if (hasPackage)
            box.CreateAndAddNewMail("", MailDetail.MailType.SpecialPack, [new(ItemInfo.ItemID.gold, 100), new(ItemInfo.ItemID.diamond, 5)], GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.1f);
        hand.Click(Find("Claim all"));
        var shown = new List<RewardCellController_v2>();
        PopupManager.Instance.Object.GetInChildren<PopupRewardSummary>()?.Object.GetAllInChildren(shown);
        Assert.Equal(hasPackage ? 2 : 0, shown.Count);
        if (hasPackage)
        {
            hand.Wait(1);
            hand.Press(Key.Escape);
            hand.Wait(0.5f);
        }
        Assert.StartsWith(Terms.Get("UI/checkMailBox"), PopupManager.Instance.Object.GetInChildren<ToastController>().Words);
        Assert.Equal(2, box.listMails.Count(mail => mail.reward?.type == WSRewardData.RewardType.pet));
    }

    /// <summary>Nobody who gives something has to think of it, and what comes next does not hide it.</summary>
    [Fact]
    public void WhatFoundNoRoomIsToldOnceAllIsQuiet()
    {
        while (Save.petData.totalPetSlotsEmpty > 0)
            Save.petData.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        PopupManager.Instance.CreatePopupMessage("", "", Constant.kOk, null);
        Give(ItemInfo.ItemID.Random_Drone_3_Star);
        Give(ItemInfo.ItemID.gold);
        hand.Wait(4);
        Assert.False(IsTold());
        PopupManager.Instance.CloseAll();
        // Nobody is interrupted.
        var talk = Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>("DataObject/Dialogues/Tutorial_1"));
        hand.Wait(4);
        Assert.Equal((false, false), (talk.IsDone, IsTold()));
        Dialogue_Manager.HideDialogueList();
        Assert.True(hand.Until(() => IsTold(), 5));

        static void Give(ItemInfo.ItemID item) => ClaimRewardHelper.Instance.StartClaimReward([new(item, 1)], false, null, null);
        static bool IsTold() => PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words.StartsWith(Terms.Get("UI/checkMailBox"), StringComparison.Ordinal) == true;
    }

    /// <summary>A season that is over sends drones to feed with, and gear: they need no answer as long as there is room.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(1, 1)]
    [InlineData(0, 2)]
    public void ClaimAllTakesFoodAndGearWhereThereIsRoom(int places, int left)
    {
        var box = Save.mailBoxData;
        box.listMails.Clear();
        while (Save.petData.totalPetSlotsEmpty > places)
            Save.petData.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        int drones = Save.petData.listPetDetail.Count, pieces = Save.inventoryData.equipments.Count;
        WSRewardData food = UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.PetFoodSkill, 1, null), piece = UtilitiesForWebserviceOffline.CreateRewardEquipment(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Rare, null);
        foreach (var gift in new[] { food, piece, food })
            box.CreateAndAddNewMail("", MailDetail.MailType.SeasonPassReward, gift, GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.1f);
        hand.Click(Find("Claim all"));
        Assert.Equal((left, drones + 2 - left, pieces + 1), (box.listMails.Count, Save.petData.listPetDetail.Count, Save.inventoryData.equipments.Count));
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupRewardSummary>());
    }

    /// <summary>Letters that are the same share a row, whose press takes as many.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EggsLeaveTheBoxWhileThereAreNests(bool isByRow)
    {
        var box = Save.mailBoxData;
        box.listMails.Clear();
        int nests = Nests.numberOfEmptySlot;
        for (int i = 0; i <= nests; i++)
            box.CreateAndAddNewMail("", MailDetail.MailType.Event, new WSRewardData(ItemInfo.ItemID.goldEgg, 1), GameConstant.expireMailTime);
        var last = box.listMails[^1];
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.5f);
        hand.Click(isByRow ? world.Root.GetInChildren<MailRow>().Object.Find("Claim") : Find("Claim all"));
        Assert.True(nests > 0);
        Assert.Equal((0, last), (Nests.numberOfEmptySlot, Assert.Single(box.listMails)));
    }

    /// <summary>The letters of a pack that brings diamonds each day hold one and the same gift.</summary>
    [Fact]
    public void ClaimAllTellsTheGiftOfEachLetter()
    {
        var (box, gift) = (Save.mailBoxData, new WSRewardData(ItemInfo.ItemID.diamond, 3));
        box.listMails.Clear();
        for (int day = 0; day < 7; day++)
            box.CreateAndAddNewMail("", MailDetail.MailType.SpecialPack, gift, GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.1f);
        hand.Click(Find("Claim all"));
        var texts = new List<Text>();
        PopupManager.Instance.Object.GetInChildren<PopupRewardSummary>().Object.GetAllInChildren(texts);
        Assert.Contains(texts, text => text.Content == "21");
    }

    /// <summary>Where operators want a connection, no gift comes without one.</summary>
    [Fact]
    public void ClaimAllAsksForTheConnectionThatOperatorsWant()
    {
        int gold = Save.playerData.gold;
        GameInformation.instance.CheckInternetConfig.CheckInternetAllFeatures = true;
        world.Set<IConnectionProbe>(new NoNetwork());
        hand.Click(Find("Claim all"));
        hand.Wait(0.5f);
        Assert.Equal(gold, Save.playerData.gold);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupMessageController>());
    }

    [Fact]
    public void ALetterCanWait()
    {
        int letters = Save.mailBoxData.listMails.Count;
        var row = world.Root.GetInChildren<MailRow>();
        hand.Click(row.Object.Find("Title"));
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((letters, true, false), (Save.mailBoxData.listMails.Count, Save.mailBoxData.listMails[0].hasSeen, row.Object.Find("Badge").Active));
        hand.Click(row.Object.Find("Claim"));
        Assert.Equal(letters - 1, Save.mailBoxData.listMails.Count);
    }

    /// <summary>As for everything else that leaves a choice: no second letter has to ask for it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALetterOfSeveralGiftsAsksForTheChoiceFirst(bool chooses)
    {
        var (box, diamonds) = (Save.mailBoxData, Save.playerData.diamond);
        box.listMails.Clear();
        box.CreateAndAddNewMail("", MailDetail.MailType.Event, [new(ItemInfo.ItemID.diamond, 8), new(ItemInfo.ItemID.RandomSoultone, 5)], GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.5f);
        hand.Click(world.Root.GetInChildren<MailRow>().Object.Find("Claim"));
        hand.Wait(0.7f);
        var choice = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>();
        if (chooses)
        {
            hand.Click(choice.Object.GetInChildren<RewardCellController_v2>().Object);
            choice.CollectSoulstone();
        }
        else
        {
            hand.Press(Key.Escape);
        }
        hand.Wait(0.5f);
        Assert.Equal((chooses ? 0 : 1, diamonds + (chooses ? 8 : 0)), (box.listMails.Count, Save.playerData.diamond));
        Assert.False(ClaimRewardHelper.Instance.mailChanged);
    }

    /// <summary>It is told alone that the egg lies in the mail box.</summary>
    [Fact]
    public void AnEggOfALetterThatFindsNoNestIsNotShownAsCollected()
    {
        Save.mailBoxData.listMails.Clear();
        while (Nests.numberOfEmptySlot > 0)
            Nests.AddEgg(ItemInfo.ItemID.silverEgg, Save.mountData.currentMountType);
        Save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.Event, [new(ItemInfo.ItemID.diamond, 8), new(ItemInfo.ItemID.MagicalEgg, 1)], GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.5f);
        hand.Click(world.Root.GetInChildren<MailRow>().Object.Find("Claim"));
        hand.Wait(1);
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.StartsWith(Terms.Get("UI/checkMailBox"), PopupManager.Instance.Object.GetInChildren<ToastController>().Words);
    }

    /// <summary>The letter closes by itself, and what was in it is told some frames later.</summary>
    [Fact]
    public void WhoClosesALetterThatHeHasJustClaimedStaysWithTheOthers()
    {
        int letters = Save.mailBoxData.listMails.Count;
        hand.Click(world.Root.GetInChildren<MailRow>().Object.Find("Title"));
        hand.Wait(0.5f);
        hand.Press(Key.Enter);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((letters - 1, true), (Save.mailBoxData.listMails.Count, world.Root.GetInChildren<UIMailBox_Controller>() != null));
    }

    [Fact]
    public void LettersThatAreTheSameShareARow()
    {
        int letters = Save.mailBoxData.listMails.Count, diamonds = Save.playerData.diamond;
        for (int day = 0; day < 7; day++)
            Save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.SpecialPack, new WSRewardData(ItemInfo.ItemID.diamond, 3), GameConstant.expireMailTime);
        MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().StartChange();
        hand.Wait(0.5f);
        var rows = new List<MailRow>();
        world.Root.GetAllInChildren(rows);
        Assert.Equal(letters + 1, Titles().Count());
        var shared = rows.Find(row => row.Object.Find("Title").Get<Text>().Content == "Diamond Post  x7").Object;
        hand.Click(shared.Find("Title"));
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.All(Save.mailBoxData.listMails.Take(7), static letter => Assert.True(letter.hasSeen));
        hand.Click(shared.Find("Claim"));
        Assert.Equal((letters, diamonds + 21), (Save.mailBoxData.listMails.Count, Save.playerData.diamond));
    }

    private static SceneObject Find(string name) => MainMenuScreenController.instance.Object.GetInChildren<UIMailBox_Controller>().Object.Find($"Sheet/{name}");

    private static IEnumerable<string> Titles()
    {
        var rows = new List<MailRow>();
        World.Current.Root.GetAllInChildren(rows);
        return rows.Where(row => row.Object.ActiveInScene).Select(row => row.Object.Find("Title").Get<Text>().Content);
    }
}
