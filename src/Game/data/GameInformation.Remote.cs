using Cindertide.Engine;

namespace Cindertide.Game;

// Tables and switches that the operators can replace.
public partial class GameInformation
{
    private List<ChapterPackInfo> chapterPackInfosFromRemoteConfig;

    public float EnemyArmourRatioRemote => DataHelper.ReadInt(FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kEnemyArmourRatio)) is > 0 and var ratio ? ratio : EnemyArmourRatio;

    public FBLoginRewardConfig FBLoginRewardConfig => RemoteTables.Get<FBLoginRewardConfig>(FirebaseRemoteConfigKey.kFBLoginReward);

    public ChapterPackInfoList chapterPackInfoList => Assets.Load<ChapterPackInfoList>("DataObject/Shop/ChapterPacks");

    public bool EnableLeagueMeta() => FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kEnableLeagueMeta) == "1";

    /// <summary>The operators' packs under the products of the built-in ones; without any, those.</summary>
    public List<ChapterPackInfo> GetchapterPackInfos()
    {
        if (chapterPackInfosFromRemoteConfig is not { Count: > 0 })
        {
            chapterPackInfosFromRemoteConfig = [.. RemoteTables.Get<List<string>>(FirebaseRemoteConfigKey.kChapterPackReward).Select(ChapterPackInfo.Parse).OfType<ChapterPackInfo>()];
            foreach (var pack in chapterPackInfosFromRemoteConfig)
            {
                if (chapterPackInfoList.chapterPackInfos.Find(own => own.chapter == pack.chapter) is not { } own)
                    continue;
                pack.customAndroidId = own.customAndroidId;
                pack.customIosId = own.customIosId;
            }
        }
        return chapterPackInfosFromRemoteConfig.Count > 0 ? chapterPackInfosFromRemoteConfig : chapterPackInfoList.chapterPackInfos;
    }

    public bool IsChapterPack(string packId) => GetchapterPackInfos().Exists(pack => pack.FullPackId == packId);
}
