using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A few soul stones of a ship for nothing, a few times a day: for its next star, or for one of its skills.</summary>
public sealed class UIMountDetailQuickEarnShards_Controller : IPopupController
{
    private Text txtName;
    private FormationPrefabHolder formationLoader;
    private Image rays;
    private Image glow;
    private UIStarListV3 starsController;

    private RewardCellController_v2 shipShard;
    private Text txtShardPerAds;
    private Text txtFor;
    private UIEstimateShipPartController bar;
    private Text txtCount;
    private Text txtNote;
    private Button btnUnlockShardByAds;

    private readonly Countdown refill = new();
    private MountDetail mountDetail;

    /// <summary>Null for the next star.</summary>
    private string? skill;
    private int stonesForSkill;

    /// <summary>That stand on the screen, and that are needed.</summary>
    private int written, needed;

    private Action? changed;

    /// <param name="skillName">What the stones are for; null for the next star.</param>
    /// <param name="onChanged">Each time that some have come.</param>
    public void Init(MountDetail ship, string? skillName = null, int skillPrice = 0, Action? onChanged = null)
    {
        (mountDetail, skill, stonesForSkill, changed) = (ship, skillName, skillPrice, onChanged);
        txtName.Content = ship.myInfo.mountName;
        formationLoader.Show(ship.GetCurrentModelInfo());
        rays.Palette = glow.Palette = ship.element.ToString();
        starsController.StartShow(ship.levelEvolution);
        Refresh();
        TakeBackKey("UIMountDetailQuickEarnShards_Controller_Close", Close);
        Show();
    }

    protected override void ShowChanges() => Refresh();

    public void OnButtonWatchAdsUnlockShard() => Purchase.Start(mountDetail.FreeStones, given =>
    {
        changed?.Invoke();
        int had = written;
        Refresh();
        if (given != null)
            Count(had);
    }, shows: false);

    /// <summary>What has come runs in.</summary>
    private void Count(int had)
    {
        int held = written;
        Counting.Run(txtCount, share => Write((int)float.Lerp(had, held, share), 0)).OnComplete(Refresh);
    }

    private void Write(int held, int coming)
    {
        written = held;
        bar.FillInProgressBar(held, coming, needed);
        txtCount.Content = Markup.Coloured(Markup.Share(held, needed), held >= needed ? Markup.Gain : Markup.Lack);
    }

    protected override void OnDisabled() => refill.Stop();

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get(term), words);

    private void Refresh()
    {
        var deal = mountDetail.FreeStones;
        int gift = deal.Goods[0].item.quantity;
        var (held, need) = skill == null ? (mountDetail.SoulStoneCanUseToEvolve(), mountDetail.numSoulStoneNeedToEvolve) : (mountDetail.soulStone, stonesForSkill);
        string name = mountDetail.myInfo.mountName;
        shipShard.LoadStackableItemData(mountDetail.mySoulStoneInfo, gift);
        txtShardPerAds.Content = Say("MountPetDetail/SoulStonesCount", gift);
        txtFor.Content = skill == null ? Say("MountPetDetail/ForStar", name, mountDetail.levelEvolution + 1) : Say("MountPetDetail/ForSkillsOf", name);
        needed = need;
        Write(held, deal.IsOpen ? gift : 0);
        txtNote.Content = held >= need ? Terms.Get("MountPetDetail/StonesComplete") : skill == null ? "" : Say("MountPetDetail/SkillNeedsMore", skill, need - held);
        refill.Stop();
        // Enough is enough.
        btnUnlockShardByAds.Object.Active = held < need;
        btnUnlockShardByAds.Interactable = deal.IsOpen;
        string caption = Terms.Get("UI/Free");
        if (deal.IsOpen)
            btnUnlockShardByAds.Caption = Markup.Priced(caption, Say("UI/LeftToday", deal.Left!()));
        else
            refill.Start(this, deal.Next!(), left => btnUnlockShardByAds.Caption = Markup.Priced(caption, TimeLeft.Text("Modes/New", left)), Refresh);
    }
}
