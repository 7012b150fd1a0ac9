using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to the great wheel, while it takes the place of the fine eggs and chests.</summary>
public sealed class GachaWheel_ShopTab : ShopTabController
{
    private Text txtName = null!, txtWords = null!;
    private CDTimeView timeLeft = null!;

    public override bool Exists => ShopChest.IsWheelInstead;

    public override void RefreshList()
    {
        var wheel = DataManager.Instance.metaEvent_GachWheel!;
        (txtName.Content, txtWords.Content) = (wheel.Name, wheel.Slogan);
        timeLeft.Load(wheel.timeToInActive, Shop.RefreshList);
        timeLeft.Play();
    }

    public void OnButtonWheelClicked() => MainMenuScreenController.Current.GoToScreen(ScreenID.GreatWheel);
}
