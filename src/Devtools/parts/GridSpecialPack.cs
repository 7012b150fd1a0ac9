using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Two packs of special offers, one below the other and a little smaller than in the list of all.</summary>
public sealed class GridSpecialPack : Component
{
    private const int Places = 2;
    private const float Scale = 0.8f;

    private Template packTemplate;
    private SceneObject holder;
    private List<PackCardUi> packUis = [];

    /// <summary>More than two are not shown.</summary>
    public void Load(IReadOnlyList<(WSSpecialOfferPack Offer, WSSpecialOfferPackItem Item)> packs) => packUis.Show(
        Math.Min(packs.Count, Places), packTemplate, holder, (row, i) =>
        {
            row.Object.LocalScale = new(Scale);
            row.Load(PackCard.Of(packs[i].Item, packs[i].Offer.type)!, _ => { });
        });
}
