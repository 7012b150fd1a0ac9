using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship with its new star: what it has grown by, and what it has learnt. A new skill can be tried out at once.</summary>
public sealed class PopupEvolveResult : Celebration
{
    private const float CountTime = 0.6f;
    private const float HeightWithGift = 312, HeightWithout = 180, HeightOfRow = 70;

    private FormationUiLoader squad;
    private FormationPrefabHolder hull;
    private UIStarListV3 frontStar;

    /// <summary>Bursts behind the new star.</summary>
    private SceneObject burst;

    private RectFrame gains;
    private GrowthRow power;
    private GrowthRow levelCap;
    private StarGiftView gift;
    private SceneObject btnTryOut;

    private MountDetail mountDetail;
    private float placeOfGift;
    private int oldPower;
    private int oldLevelCap;
    private PassiveSkillDetail? newSkill;
    private BonusEffectDetail? newBonus;

    public void Init(MountDetail ship, float powerBefore, int levelCapBefore)
    {
        (mountDetail, oldPower, oldLevelCap) = (ship, (int)powerBefore, levelCapBefore);
        newSkill = ship.passiveSkills.FindLast(skill => skill.unLocked && skill.levelCanBeUnlocked == ship.levelEvolution);
        newBonus = ship.bonusEffects.FindLast(effect => effect.unLocked && effect.levelCanBeUnlocked == ship.levelEvolution);
        squad.Load(ship, null, null);
        hull.Show(ship.GetModelInfo(ship.levelEvolution - 1));
        frontStar.StartShow(ship.levelEvolution);
        frontStar.LastLit!.LocalScale = new(0);
        // What has stayed as it was is no news, and leaves no gap.
        float gap = levelCapBefore == ship.levelMax ? HeightOfRow : 0;
        gains.Size = gains.Size with { Y = (newSkill == null && newBonus == null ? HeightWithout : HeightWithGift) - gap };
        gift.Object.Frame!.AnchoredPosition = gift.Object.Frame.AnchoredPosition with { Y = placeOfGift + gap };
        burst.Active = power.Object.Active = levelCap.Object.Active = gift.Object.Active = btnTryOut.Active = false;
        Begin("PopupEvolveResult_OnCloseClicked");
    }

    /// <summary>A battle that costs nothing, with the ship as it is now.</summary>
    public void OnButtonTryOutClicked() => ShipDemoController.Instance.PlayOwn(mountDetail);

    protected override string Fanfare => "";

    protected override void OnCreated()
    {
        base.OnCreated();
        placeOfGift = gift.Object.Frame!.AnchoredPosition.Y;
    }

    protected override IEnumerator Move()
    {
        bool isEvolved = false;
        var show = Moment.Play("ship-evolved", hull.Object, ShowEvolved, to: frontStar.LastLit, pictures: [mountDetail.GetCurrentModelInfo().modelSprite!]);
        while (!isEvolved && show.IsRunning)
            yield return null;
        Grow(power, oldPower, (int)mountDetail.GetShipPower(), CountTime);
        yield return Wait.RealSeconds(CountTime);
        Grow(levelCap, oldLevelCap, mountDetail.levelMax, CountTime);
        yield return Wait.RealSeconds(CountTime);

        void ShowEvolved()
        {
            isEvolved = true;
            ShowStar();
        }
    }

    protected override void Settle()
    {
        ShowStar();
        Grow(power, oldPower, (int)mountDetail.GetShipPower(), 0);
        Grow(levelCap, oldLevelCap, mountDetail.levelMax, 0);
        gift.Show(newSkill, newBonus);
        Spring(gift.Object);
        btnTryOut.Active = newSkill != null;
    }

    private static void Grow(GrowthRow row, int before, int after, float seconds)
    {
        if (before == after)
            return;
        if (!row.Object.Active)
            Spring(row.Object);
        row.Object.Active = true;
        row.Show(before, after, seconds);
    }

    private void ShowStar()
    {
        hull.Show(mountDetail.GetCurrentModelInfo());
        frontStar.LastLit!.LocalScale = new(1);
        burst.Active = true;
        burst.Position = frontStar.LastLit.Position;
    }
}
