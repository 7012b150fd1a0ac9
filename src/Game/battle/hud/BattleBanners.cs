using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Announces a boss: a band runs across the field, the name lands on it.</summary>
public class BossWarning : Component
{
    private const float Time = 0.25f;

    public RectFrame band;
    public Text txtWarning;
    public Text txtName;

    private CanvasGroup group;

    public void Show(ICharacterController.Element element, string name, int level)
    {
        Object.Active = true;
        group ??= Object.GetOrAdd<CanvasGroup>();
        txtName.Content = name;
        GamePlayManager.instance?.bossHealthBar?.Announce(name, element);
        Tween.KillAll(band.Object);
        band.Object.LocalScale = new(1, 0);
        Tween.Scale(band.Object, new System.Numerics.Vector2(1, 1), Time).Eased(Ease.OutBack);
        txtName.Object.LocalScale = new(2.4f);
        Tween.Scale(txtName.Object, 1, 0.35f).Eased(Ease.OutQuint);
        Tween.Value(0, 1, Time, alpha => group.Alpha = alpha).LinkTo(this);
        StartRoutine(Blink());
    }

    public IEnumerator Hide()
    {
        if (!Object.ActiveInScene)
            yield break;
        yield return Tween.Scale(band.Object, new System.Numerics.Vector2(1, 0), Time).Eased(Ease.InQuad);
        Object.Active = false;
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

/// <summary>The stars of a won map; the battle ends when the panel has deactivated itself.</summary>
public class Panel_StoryModeVictoryController : Component
{
    public RectFrame title;

    /// <summary>Cleared, unhurt, most enemies killed.</summary>
    public List<UIStarItem> stars = [];

    /// <summary>The stars with their conditions; gone in modes without stars.</summary>
    public SceneObject starRow;

    private bool[] earned = [];

    public void Init(bool[] stars) => earned = stars;

    public void Show()
    {
        starRow.Active = earned.Length > 0;
        foreach (var star in stars)
            star.SetActive(false);
        StartRoutine(DoActionShow());
    }

    private IEnumerator DoActionShow()
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        AudioManager.PlaySound(sounds.sfxVictory);
        title.Object.LocalScale = new(0);
        yield return Wait.Seconds(0.3f);
        yield return Tween.Scale(title.Object, 1, 0.4f).Eased(Ease.OutBack);
        for (int i = 0; i < earned.Length && i < stars.Count; i++)
        {
            yield return Wait.Seconds(0.4f);
            stars[i].SetActive(earned[i]);
            AudioManager.PlaySound(earned[i] ? sounds.sfxStarSuccess : sounds.sfxStarFailed);
            if (!earned[i])
                continue;
            stars[i].Object.LocalScale = new(1.8f);
            Tween.Scale(stars[i].Object, 1, 0.3f).Eased(Ease.OutBack);
        }
        yield return Wait.Seconds(1.6f);
        yield return Tween.Scale(title.Object, 0, 0.25f).Eased(Ease.InBack);
        Object.Active = false;
    }
}

/// <summary>Shows how to steer, until the first touch.</summary>
public class HandGuideController : HudPart;
