using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to the great wheel, while it takes the place of the fine eggs and chests.</summary>
public sealed class GachaWheel_ShopTab : ShopTabController
{
    private Text txtName, txtWords;
    private CDTimeView timeLeft;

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
