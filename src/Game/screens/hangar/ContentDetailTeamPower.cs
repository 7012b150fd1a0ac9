using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the power of the squad is made of.</summary>
public sealed class ContentDetailTeamPower : IPopupController
{
    private Template row;
    private SceneObject rows;
    private Text total;
    private readonly List<UIIconLabelController> shown = [];

    public void Init(MountDetail mountDetail)
    {
        var drones = DataManager.Instance.petData;
        List<(Picture? Icon, string Name, float Power)> sources =
        [
            (mountDetail.GetCurrentModelInfo().icon, mountDetail.myInfo.mountName,
                CalculateDps.GetBaseDps(mountDetail) + Of(CalculateDps.SourceDps.Active_Skill) + Of(CalculateDps.SourceDps.Passive_Skill)),
            (Icon("weapon"), Terms.Get("MountPetDetail/TabGear"), Of(CalculateDps.SourceDps.Equipment)),
            (Icon("medal"), Terms.Get("NavyRankInfo/Title"), Of(CalculateDps.SourceDps.Shared_Bonus)),
            (Icon("vip-point"), "VIP", Of(CalculateDps.SourceDps.VIP)),
            Drone(drones.currentPetOnLeftDetail),
            Drone(drones.currentPetOnRightDetail),
        ];
        shown.Show(sources.Count, row, rows, (line, i) => line.Show(sources[i].Icon, sources[i].Name, AbbrevationUtility.AbbreviateAmount((int)sources[i].Power)));
        total.Content = $"{Markup.Icon("power")} {AbbrevationUtility.AbbreviateAmount((int)CalculateDps.GetDpsTeam(mountDetail))}";
        TakeBackKey("ContentDetailTeamPower_Close", Close);
        Show();

        float Of(CalculateDps.SourceDps source) => CalculateDps.SourcesOf(mountDetail).Where(part => part.sourceDps == source).Sum(part => part.dps);
    }

    private static Picture Icon(string name) => Assets.Load<Picture>("ui/icons/" + name)!;

    private static (Picture? Icon, string Name, float Power) Drone(PetDetail? drone) =>
        drone == null ? (Icon("drone-shard"), Terms.Get("MountPetDetail/EmptySide"), 0) : (drone.GetCurrentModelInfo()?.icon, drone.myInfo.petName, CalculateDps.GetDps(drone));
}
