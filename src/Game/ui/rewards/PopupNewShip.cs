using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship was won: what it is called, what it can do, and what its levels bring to the navy's rank. It can fly at once.</summary>
public sealed class PopupNewShip : Celebration
{
    /// <summary>Of the power of the ship in use: its stars leave a new ship more room to grow.</summary>
    private const float CloseEnough = 0.95f;

    private FormationPrefabHolder hull;
    private Image glow;
    private Image rays;
    private PanelNameTagController nameTag;
    private Image skillIcon;
    private Text skillName;
    private Text skillWords;
    private Text txtPoints;
    private Button btnLater;
    private Button btnFly;

    /// <summary>What comes to light after the ship.</summary>
    private SceneObject about;

    private MountDetail ship;

    protected override string Fanfare => "";

    private static MountData Ships => DataManager.Instance.mountData;

    public void Init(MountDetail won)
    {
        ship = won;
        hull.Show(won.GetCurrentModelInfo());
        glow.Palette = rays.Palette = won.element.ToString();
        nameTag.SetData(won);
        var skill = won.activeSkills[0].myInfo;
        (skillIcon.Picture, skillName.Content, skillWords.Content) = (skill!.spriteAvatar, skill.myName, skill.description);
        txtPoints.Content = $"<icon={NavyRankInfo.Instance.list[NavyRankData.GetCurrentRankIndex()].rankIcon.Path}> +{won.level}";
        about.Active = false;
        btnFly.Object.Active = Ships.currentMountDetail != won;
        // Gold never leads to a much weaker squad.
        bool isBetter = won.PowerWithoutGear >= CloseEnough * (Ships.currentMountDetail?.PowerWithoutGear ?? 0);
        (btnFly.IsMain, btnFly.Role) = (isBetter, isBetter ? "primary" : "secondary");
        (btnLater.IsMain, btnLater.Role) = (!isBetter, isBetter ? "secondary" : "primary");
        Begin("PopupNewShip_Close");
    }

    public void OnButtonFlyClicked()
    {
        if (!isClosing)
            Ships.SetCurrentMount(ship, () => AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount));
        Close();
    }

    protected override IEnumerator Move()
    {
        yield return Moment.Play("ship-won", hull.Object, Settle);
    }

    protected override void Settle()
    {
        if (!about.Active)
            Spring(about);
        about.Active = true;
    }
}
