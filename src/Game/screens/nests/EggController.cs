using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One nest, empty or with its egg, at home and among all nests.</summary>
public sealed class EggController : Component
{
    private const float EmptyAlpha = 0.55f;

    private Image egg;
    private SceneObject glow;

    // "Open" and "Hatch": words at home, where the whole nest is one button, and buttons elsewhere.
    private SceneObject ready, hatch;

    private CDTimeView time;

    /// <summary>How long it will take, while others have to hatch first.</summary>
    private SceneObject rest;

    private Text txtDuration;
    private Button button;
    private List<Image> straw = [];

    private SceneObject? empty, selected;

    /// <param name="click">On the nest.</param>
    /// <param name="act">On the button that it wears; the same where there is none.</param>
    /// <param name="finished">Its time has come.</param>
    public void SetData(EggSlotData nest, bool canHatch, Action click, Action act, Action finished)
    {
        bool isEmpty = nest.status == EggStatus.Empty;
        egg.Object.Active = !isEmpty;
        egg.Picture = nest.Info?.sprFull;
        foreach (var part in straw)
            part.Color = Color.White.Faded(isEmpty ? EmptyAlpha : 1);
        empty?.Active = isEmpty;
        glow.Active = ready.Active = nest.status == EggStatus.Hatched;
        hatch.Active = nest.status == EggStatus.NewEgg && canHatch;
        rest.Active = nest.status == EggStatus.NewEgg && !canHatch;
        txtDuration.Content = TimeLeft.Duration(nest.HatchTime);
        button.Click = click;
        foreach (var inner in (SceneObject[])[ready, hatch])
            inner.Get<Button>()?.Click = act;
        time.Object.Active = nest.status == EggStatus.Hatching;
        if (nest.status != EggStatus.Hatching)
            return;
        time.Load(nest.endTime, finished);
        time.Play();
    }

    public void SetSelected(bool isSelected) => selected?.Active = isSelected;

    /// <summary>What an empty one is for.</summary>
    public void Explain() => PopupManager.Instance.CreatePopupInfoAutoPosition(new TooltipText(Terms.Get("UI/Egg Nest"), Description: Terms.Get("UI/Egg Nest Description")), Object.Frame);
}
