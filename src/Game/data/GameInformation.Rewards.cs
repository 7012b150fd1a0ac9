/*
 * Keeps the endless and extra-stage rules as records of the hub itself, but asks Assets for the
 * shop, gacha and reward tables at each read.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

// Tables of the shop and of everything that is drawn.
public partial class GameInformation
{
    public ListResourceInfo listResourceInfo = new();
    public EndlessModeInfo endlessModeInfo = new();
    public StoryExtraStageInfo storyExtraStageInfo = new();

    public GachaConfigSO GachaConfig => Assets.Load<GachaConfigSO>(GachaConfigSO.PATH_FILE)!;

    public ShopInfo shopInfo => Assets.Load<ShopInfo>("DataObject/Shop/ShopInfo")!;

    public GamePlayAdditionalRewardInfo gamePlayAdditionalRewardInfo => Assets.Load<GamePlayAdditionalRewardInfo>("DataObject/GamePlay/AdditionalReward")!;

    /// <summary>
    /// ItemInfo.DrawByWeightText parses this text; when no entry can be drawn, its callers give a
    /// stone of an owned ship.
    /// </summary>
    public string GeneralWeigghtRandomSoulStoneRemote =>
        RemoteTables.Read(FirebaseRemoteConfigKey.kGeneralWeightRandomSoulStoneV2, GeneralWeigghtRandomSoulStone);
}
