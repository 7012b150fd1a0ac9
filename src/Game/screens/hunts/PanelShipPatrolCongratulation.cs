/*
 * Fills the popup for a patrol that has gone up, then starts its celebration. Init takes the level
 * the player knew and the new one, reads ships and rates from ShipPatrolTable, and calls Begin
 * once the content is set. Move and Settle handle the entry of the new ship. Goods that now come
 * faster get a PatrolGainView row, which sets the old hourly rate beside the new.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One more ship joins the patrol, and each hour brings more.</summary>
public sealed class PanelShipPatrolCongratulation : Celebration
{
    private Text txtTitle, txtJoins, txtHold;
    private Image newShip;

    /// <summary>Places of those that fly already, from the middle outwards.</summary>
    private List<Image> others = [];

    private Template rowPrefab;
    private SceneObject rows;
    private readonly List<PatrolGainView> gains = [];

    protected override string Fanfare => "ui/patrol-join";

    /// <param name="before">The level that the player knew.</param>
    public void Init(int before, int level)
    {
        var table = ShipPatrolTable.Instance;
        var joined = IMountInfo.Of(table.Level(level).ship);
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/LevelUp"), level);
        txtJoins.Content = FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/Joins"), joined.mountName);
        newShip.Picture = joined.GetBigAvatar();
        // Index level - 2 is the level just below the new one, and i walks down from there. At
        // level 3 the first place shows levels[1], the second levels[0]; from the third on the
        // index is negative and the place is hidden.
        for (int i = 0; i < others.Count; i++)
        {
            others[i].Object.Active = level - 2 - i >= 0;
            if (others[i].Object.Active)
                others[i].Picture = IMountInfo.Of(table.levels[level - 2 - i].ship).GetBigAvatar();
        }
        // Compared with the level the player knew, so a jump over several levels adds up in one
        // row. Goods whose rate stayed the same get none.
        var grown = table.items.FindAll(goods => table.PerHour(goods, level) > table.PerHour(goods, before));
        gains.Show(grown.Count, rowPrefab, rows, (row, i) => row.Show(grown[i], before, level));
        txtHold.Content = FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/HoldLasts"), table.Level(level).hours);
        Begin("PanelShipPatrolCongratulation");
    }

    protected override IEnumerator Move()
    {
        Spring(newShip.Object);
        yield return Wait.RealSeconds(0.3f);
    }

    protected override void Settle() => newShip.Object.LocalScale = System.Numerics.Vector2.One;
}

/// <summary>What one kind of goods came to in an hour, and comes to now.</summary>
public sealed class PatrolGainView : Component
{
    private Image icon;
    private Text txtName, txtBefore, txtAfter;

    public void Show(PatrolGoods goods, int before, int level)
    {
        var (table, item) = (ShipPatrolTable.Instance, ItemInfo.Of(goods.itemId));
        (icon.Picture, txtName.Content) = (item.icon, item.myName);
        txtBefore.Content = PatrolGoodsView.RateText(table.PerHour(goods, before));
        txtAfter.Content = Markup.Coloured(PatrolGoodsView.RateText(table.PerHour(goods, level)), Markup.Gain);
    }
}
