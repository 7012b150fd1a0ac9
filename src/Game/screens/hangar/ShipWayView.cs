using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How a ship is won that the player lacks.</summary>
public sealed class ShipWayView : Component
{
    private Text unlockRequireText = null!;
    private Text textAbout = null!;
    private Slider progressSummon = null!;
    private Text textSummon = null!;
    private Button buttonSummon = null!;
    private Button btnUnlockByDiamond = null!;

    /// <summary>To the map where the ship waits.</summary>
    private Button btnShowOnMap = null!;

    protected override void OnCreated()
    {
        var controller = Object.GetInParents<UIMountDetail_Controller>();
        buttonSummon.Click = () => controller?.OnClickButtonSummon();
        btnUnlockByDiamond.Click = () => controller?.OnClickButtonUnlockByDiamond();
    }

    public void Show(MountDetail ship)
    {
        var info = ship.myInfo;
        var unlock = ship.GetUnlockShipData();
        bool byStones = unlock is null or { IsLeague: true } && !info.supportUnlockByAds;
        int needed = ship.numSoulStonesNeedToSummon;
        textAbout.Content = info.description;
        unlockRequireText.Content = unlock switch
        {
            { IsStoryMode: true } => FBUtils.GetUnlockAtStageText(unlock.storyStage),
            { IsVip: true } => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/FromVip"), unlock.vipLevel),
            { IsCombineShip: true } => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/Combine"), string.Join(", ", unlock.sources.Select(source =>
                $"{DOListShip.Instance.GetMountInfo(source.mountType)?.mountName} <icon=ui/marks/star-full>{source.star}"))),
            _ => Terms.Get(byStones ? "MountPetDetail/ByStones" : "MountPetDetail/NotYet"),
        };
        progressSummon.Object.Active = byStones;
        progressSummon.SetSilently(Math.Clamp(ship.soulStone / MathF.Max(needed, 1), 0, 1));
        textSummon.Content = $"{Markup.Icon($"soul-stone-{ship.element}")} {ship.soulStone}/{needed}";
        bool canSummon = ship.CanSummonV2();
        if (canSummon && !byStones)
            unlockRequireText.Content = $"{Terms.Get("MountPetDetail/Ready")}<br>{Markup.Power(ship.GetShipPower(), ship.PowerBeyondCurrent)}";
        buttonSummon.Object.Active = canSummon || byStones;
        buttonSummon.Interactable = canSummon;
        btnShowOnMap.Object.Active = !canSummon && unlock is { IsStoryMode: true };
        if (btnShowOnMap.Object.Active)
            btnShowOnMap.Click = () => UIStoryMode_Controller.ShowOnMap(unlock!.storyStage);
        btnUnlockByDiamond.Object.Active = !canSummon && info.supportUnlockByStage && info.diamondUnlock > 0;
        btnUnlockByDiamond.Caption = Markup.Priced(Terms.Get("UI/Get"), Markup.Price("diamond", info.diamondUnlock, DataManager.Instance.playerData.diamond));
    }
}
