using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One isle of the list: what can be found there, who is there, and the next step.</summary>
public sealed class TreasureHuntV2PanelRowController : Component
{
    private Image isle;
    private HuntDrones drones;

    /// <summary>The drones have found something.</summary>
    private SceneObject chest;

    private Text _txtHuntName;
    private UIStarListV3 _stars;
    private Text finds;

    /// <summary>Tells before the hunt how long it takes.</summary>
    private Text txtDuration;

    private Text _txtHuntCountdown;
    private Slider _sliderCountdownProgress;
    private Button button;

    private readonly Countdown countdown = new();

    /// <param name="next">Collects, or leads to the isle.</param>
    /// <param name="over">Its drones come home while the player watches.</param>
    public void Show(TreasureLandV2Data land, Action next, Action over)
    {
        var location = land.Location;
        (isle.Picture, isle.Palette) = (location.Isle, location.Palette);
        drones.Show([.. land.Drones.Select(drone => drone.ToShow())]);
        chest.Active = land.IsOver;
        _txtHuntName.Content = location.DisplayName;
        _stars.StartShow((int)location.Difficulty + 1);
        finds.Content = string.Join("   ", land.Goods.Where(thing => thing.item.quantity > 0)
            .Select(thing => $"{IconOf(thing.item.infoId)} {AbbrevationUtility.AbbreviateAmount(thing.item.quantity)}"));
        txtDuration.Object.Active = land.State == TreasureLandV2State.ReadyToHunt;
        txtDuration.Content = HuntSteps.Hours(land.Duration);
        _txtHuntCountdown.Object.Active = _sliderCountdownProgress.Object.Active = land.IsHunting;
        countdown.Stop();
        if (land.IsHunting)
        {
            countdown.Start(this, land.TimeEnd, left =>
            {
                _txtHuntCountdown.Content = TimeLeft.Text(left);
                _sliderCountdownProgress.SetSilently(1 - (float)(left / land.Duration));
            }, () => Moment.Play("drone-returns", isle.Object, over, to: chest, pictures: [.. land.Drones.Take(1).Select(drone => drone.ToShow().GetCurrentModelInfo()?.icon).OfType<Picture>()]));
        }
        button.Object.Active = land.State != TreasureLandV2State.Locked;
        button.Caption = Terms.Get(land.IsOver ? "UI/Collect" : land.IsHunting ? "TreasureHuntV2/See" : "TreasureHuntV2/Send");
        button.Role = land.IsOver ? "confirm" : "secondary";
        button.Click = next;
    }

    protected override void OnDisabled() => countdown.Stop();

    /// <summary>A ship would be too small to be known.</summary>
    private static string IconOf(ItemInfo.ItemID item) =>
        Markup.Icon(GameInformation.instance.GetMountInfoByItemId(item) is { } ship ? $"soul-stone-{ship.element}" : item == ItemInfo.ItemID.gold ? "gold" : "diamond");
}
