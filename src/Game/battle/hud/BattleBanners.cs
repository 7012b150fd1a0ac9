using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Announces a boss: a band runs across the field, the name lands on it.</summary>
public class BossWarning : Component
{
    private const float Time = 0.25f;
    private const float TimeToLand = 0.14f;

    public RectFrame band;
    public Text txtWarning;
    public Text txtName;
    public Text txtLevel;
    public Image iconElement;

    /// <summary>Shown where the name hits the band; the field shakes with it.</summary>
    public Template? effectLanding;

    public float shakeOfLanding;

    private CanvasGroup group;

    public void Show(ICharacterController.Element element, string name, int? level)
    {
        Object.Active = true;
        group ??= Object.GetOrAdd<CanvasGroup>();
        txtName.Content = name;
        // Gifts have no element and no bar.
        bool isFoe = element != default;
        txtLevel.Object.Active = level != null;
        txtLevel.Content = level != null ? FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level) : "";
        iconElement.Object.Active = isFoe;
        iconElement.Picture = Assets.Load<Picture>($"ui/icons/{element.PaletteOfSign()}");
        if (isFoe)
            GamePlayManager.instance?.bossHealthBar?.Announce(name, element);
        GamePlayManager.instance?.collectBoosterDropDroneNoti?.GiveWay();
        Tween.KillAll(band.Object);
        band.Object.LocalScale = new(1, 0);
        Tween.Scale(band.Object, new System.Numerics.Vector2(1, 1), Time).Eased(Ease.OutBack);
        txtName.Object.LocalScale = new(2.4f);
        Tween.Scale(txtName.Object, 1, 0.35f).Eased(Ease.OutQuint);
        Tween.Call(TimeToLand, Land).LinkTo(this);
        Tween.Value(0, 1, Time, alpha => group.Alpha = alpha).LinkTo(this);
        StartRoutine(Blink());
    }

    public IEnumerator Hide()
    {
        if (!Object.ActiveInScene)
            yield break;
        Tween.Value(1, 0, Time, alpha => group.Alpha = alpha).LinkTo(this);
        yield return Tween.Scale(band.Object, new System.Numerics.Vector2(1, 0), Time).Eased(Ease.InQuad);
        Object.Active = false;
    }

    private void Land()
    {
        GamePlayManager.instance?.effectManager?.CreateEffect(effectLanding, txtName.Object.Position);
        if (shakeOfLanding > 0)
            GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.3f, shakeOfLanding);
    }

    private IEnumerator Blink()
    {
        for (; ; )
        {
            txtWarning.Color = txtWarning.Color with { A = 1 };
            yield return Wait.Seconds(0.22f);
            txtWarning.Color = txtWarning.Color with { A = 0.25f };
            yield return Wait.Seconds(0.12f);
        }
    }
}

/// <summary>Presents the drones that come to the ship in the first battle. Its clip says when it has been seen.</summary>
public class DronesJoinPanel : Component
{
    public List<Image> pictures = [];
    public List<Text> names = [];
    private bool isSeen;

    public IEnumerator Show(params PetDetail[] drones)
    {
        for (int i = 0; i < drones.Length; i++)
        {
            pictures[i].Picture = drones[i].GetCurrentModelInfo()?.modelSprite;
            names[i].Content = drones[i].myInfo.petName;
        }
        isSeen = false;
        Object.Active = true;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxTitleWind);
        while (!isSeen)
            yield return null;
        Object.Active = false;
    }

    public void OnShown() => isSeen = true;
}

/// <summary>Shows how to steer, until the first touch.</summary>
public class HandGuideController : HudPart
{
    /// <summary>Canvas units from its place down to the free sky between the words and the hand.</summary>
    private const float DownToSky = 165;

    private const float Lowest = -200, Highest = 420;

    /// <summary>What the player shall fly to hangs between the words and the hand.</summary>
    public void ShowAround(Vector2 goal)
    {
        Object.Frame!.Y = Math.Clamp(goal.Y * View.CanvasScale + DownToSky, Lowest, Highest);
        Show();
    }
}
