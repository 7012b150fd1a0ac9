using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The skills of a ship, the special one first, and what raises them.</summary>
public sealed class UIMountDetailStatusSkillListController : Component
{
    private ScrollView scrollView;
    private Template itemPrefab;
    private readonly List<UIMountDetailStatusSkillListItemController> listItem = [];

    private Image imageStone;
    private Text textStones;

    private MountDetail mountDetail;

    public void StartShow(MountDetail ship)
    {
        mountDetail = ship;
        StartRefresh();
        scrollView.NormalizedPosition = new(0, 1);
    }

    public void StartRefresh()
    {
        var (active, passive) = (mountDetail.activeSkills, mountDetail.passiveSkills);
        listItem.Show(active.Count + passive.Count, itemPrefab, scrollView.Content.Object, (item, i) =>
        {
            if (i < active.Count)
            {
                item.ShowActiveSkill(mountDetail, active[i]);
                ShowUpgrade(item, active[i].unLocked, () => ShipSkillView.Of(mountDetail, active[i]));
            }
            else
            {
                var skill = passive[i - active.Count];
                item.ShowPassiveSkill(mountDetail, skill);
                ShowUpgrade(item, skill.unLocked, () => ShipSkillView.Of(mountDetail, skill));
            }
        });
        imageStone.Picture = mountDetail.mySoulStoneInfo.icon;
        textStones.Content = AbbrevationUtility.AbbreviateAmount(mountDetail.soulStone);
    }

    /// <summary>Of the purse.</summary>
    public void OnClickMoreStones() => ApplicationManager.PromptForSoulStones(mountDetail, mountDetail.soulStone, 0);

    private void ShowUpgrade(UIMountDetailStatusSkillListItemController item, bool isUnlocked, Func<ShipSkillView> skill)
    {
        if (!mountDetail.hasSummoned || !isUnlocked)
            return;
        var next = skill().NextLevel;
        string stones = next.IsOpen ? $"{Markup.Icon($"soul-stone-{mountDetail.element}")} {next.Price[0].item.quantity}" : "";
        item.ShowUpgrade(Terms.Get("MountPetDetail/Upgrade"), stones, next.Missing == null, () =>
            PopupManager.Instance.Open<UIMountDetailUpgradeSkillup_Controller>("popups/skill-upgrade", popup => popup.Init(mountDetail, skill)));
    }
}
