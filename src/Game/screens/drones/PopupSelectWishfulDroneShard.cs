using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shards of an element become those of one of its drones. The player says of which one, and how many.</summary>
public sealed class PopupSelectWishfulDroneShard : IPopupController
{
    private PetShardListController petShardListController;
    private GlimmerdexDetail_Controller petDetailUi;

    /// <summary>The shards themselves, until a drone is chosen.</summary>
    private SceneObject showWhenNotSelectAnything;
    private List<Image> lights = [];
    private Image imageShard;
    private Text textStock;
    private Text textChoose;

    private Text textList;
    private QuantityInput quantityInput;
    private Button confirmBtn;

    private ItemInfo.ItemID currentShardElementId;
    private IPetInfo.PetType selectedPetType;

    private int Stock => Purse.Of(currentShardElementId);

    public void Init(ItemInfo.ItemID shard)
    {
        (currentShardElementId, selectedPetType) = (shard, IPetInfo.PetType.None);
        string element = PetData.Wishes[shard].ToString();
        foreach (var light in lights)
            light.Palette = element;
        imageShard.Picture = ItemInfo.Of(shard).icon;
        textChoose.Content = Terms.Get($"MountPetDetail/WishChoose_{element}");
        textList.Content = Terms.Get($"MountPetDetail/WishHave_{element}");
        quantityInput.onQuantityChange = OnChangeQuantity;
        ShowCard();
        StartRefresh();
        UpdateShardList(appears: true);
        TakeBackKey("PopupSelectWishfulDroneShard_OnCloseClicked", Close);
        Show();
    }

    public void Confirm()
    {
        if (isClosing || DOListPet.Instance.GetPetInfo(selectedPetType) is not { } info)
            return;
        Purchase.Start(PetData.Wish(currentShardElementId, info).Times(quantityInput.currentQuantity), given =>
        {
            if (given == null)
                return;
            EventSystemServiceStatic.DispatchAll(GameConstant.OnExchangeDroneShard);
            StartRefresh();
            UpdateShardList(appears: false);
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        petShardListController.callbackOnClickItem = OnClickPetShard;
    }

    private void StartRefresh()
    {
        textStock.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/ShardsCount"), Stock);
        quantityInput.Load(Stock);
    }

    private void UpdateShardList(bool appears)
    {
        var own = DataManager.Instance.petData.petShards.ToDictionary(shard => shard.petType, shard => shard.quantity);
        petShardListController.selectedPetType = selectedPetType;
        petShardListController.Show(
            [
                .. DataManager.Instance.glimmerdexData.globalGlimmerdexInfo.Select(DOListPet.Instance.GetPetInfoForDataCheck)
                    .Where(info => info is { rarityValue: > 0 } && info.element == PetData.Wishes[currentShardElementId])
                    .OrderByDescending(info => info!.rarityValue).Select(info => new PetShard(info!.petType, own.GetValueOrDefault(info.petType))),
            ], appears);
    }

    private void OnClickPetShard(IPetInfo.PetType petType)
    {
        bool isFirst = selectedPetType == IPetInfo.PetType.None;
        petShardListController.selectedPetType = selectedPetType = petType;
        petShardListController.Refresh();
        ShowCard();
        if (isFirst)
            petDetailUi.StartShow(petType);
        else
            petDetailUi.StartChangePet(petType);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChooseDroneShard, petType);
        OnChangeQuantity(quantityInput.currentQuantity);
    }

    private void ShowCard()
    {
        bool isChosen = selectedPetType != IPetInfo.PetType.None;
        showWhenNotSelectAnything.Active = !isChosen;
        petDetailUi.Object.Active = isChosen;
    }

    private void OnChangeQuantity(int quantity)
    {
        confirmBtn.Interactable = quantity > 0 && selectedPetType != IPetInfo.PetType.None;
        string price = $"<icon={imageShard.Picture!.Path}> {FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), quantity, Stock)}";
        confirmBtn.Caption = Markup.Priced(Terms.Get("MountPetDetail/TakeShards"), price);
    }
}
