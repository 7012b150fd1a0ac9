using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's picture: the one of the account, if there is one, and all that come with the game. The one in use is first.</summary>
public partial class PopupChangeAvatar
{
    private PlayerPortrait portrait;
    private Text txtName;
    private SceneObject cellHolder;
    private Template cellPrefab;
    private Button btnChoose;

    private List<Button> AvatarCells = [];
    private List<PlayerAvatarConfig> avatarCellDefs = [];
    private PlayerAvatarConfig selectingAvatar;

    private static PlayerData Player => DataManager.Instance.playerData;

    public override void StartShow()
    {
        txtName.Content = Player.hasCreatedAccount ? Player.name : Terms.Get("UI/NewPilot");
        avatarCellDefs = [.. GameInformation.instance.PlayerAvatarSO.Avatars.OrderBy(avatar => IsInUse(avatar) ? 0 : 1)];
        OnAvtClicked(avatarCellDefs.Find(IsInUse) ?? avatarCellDefs[0]);
        if (Player.avatarUrl != "")
            World.Get<WebserviceImageLoader>().LoadImage(Player.avatarUrl, AddOwn, this);
        TakeBackKey("PopupChangeAvatar_Close", Close);
        Show();
    }

    /// <summary>The popup stays, so that the player sees the picture in use.</summary>
    public void OnButtonChangeAvatar()
    {
        Player.CurrentSelectingAvatar = selectingAvatar.Id;
        DataManager.Save(saveInBackground: true, forceSave: false);
        MainMenuScreenController.instance?.UpdateCashValue();
        RefreshView();
    }

    public void OnButtonRenameClicked() => PopupManager.Instance.CreatePopupChangeName(() => txtName.Content = Player.name);

    public void OnButtonFramesClicked() => PopupManager.Instance.OpenFeature<PopupFrames>("popups/frames", RefreshView);

    /// <summary>As soon as it is here.</summary>
    private void AddOwn(Picture? loaded)
    {
        if (loaded == null || avatarCellDefs.Exists(avatar => avatar.Id == Player.avatarUrl))
            return;
        var own = new PlayerAvatarConfig { Id = Player.avatarUrl, Sprite = loaded };
        avatarCellDefs.Insert(Math.Min(avatarCellDefs.FindIndex(IsInUse) + 1, avatarCellDefs.Count), own);
        OnAvtClicked(IsInUse(own) ? own : selectingAvatar);
    }

    private static bool IsInUse(PlayerAvatarConfig avatar) => avatar.Id == Player.CurrentSelectingAvatar;

    private void OnAvtClicked(PlayerAvatarConfig avatar)
    {
        selectingAvatar = avatar;
        RefreshView();
    }

    private void RefreshView()
    {
        portrait.Show(selectingAvatar.Sprite);
        btnChoose.Interactable = !IsInUse(selectingAvatar);
        AvatarCells.Show(avatarCellDefs.Count, cellPrefab, cellHolder, (cell, i) =>
        {
            var avatar = avatarCellDefs[i];
            cell.Object.Find("Picture")!.Get<Image>()!.Picture = avatar.Sprite;
            cell.Object.Find("Selected")!.Active = avatar == selectingAvatar;
            cell.Object.Find("Worn")!.Active = IsInUse(avatar);
            cell.Click = () => OnAvtClicked(avatar);
        });
    }
}
