using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A row of ships, of which the player takes one along.</summary>
public sealed class ChoosePombrel_Controller : Component
{
    private CanvasGroup panel;
    private List<ChoosePombrelSelectionItem_Controller> listItemController = [];
    private Text textName;
    private Text textInformation;
    private Button buttonSubmit;

    private ChoosePombrelSelectionItem_Controller selectedItemController;
    private bool isAnswered;

    public IMountInfo.MountType mountType => selectedItemController?.mountType ?? IMountInfo.MountType.None;

    public IEnumerator Ask()
    {
        isAnswered = false;
        // After a refusal the ship is still chosen.
        buttonSubmit.Interactable = selectedItemController != null;
        panel.Object.Active = true;
        selectedItemController?.Fly();
        yield return Tween.Value(0, 1, 0.25f, alpha => panel.Alpha = alpha).LinkTo(panel);
        while (!isAnswered)
            yield return null;
        yield return Tween.Value(1, 0, 0.25f, alpha => panel.Alpha = alpha).LinkTo(panel);
        panel.Object.Active = false;
    }

    public void OnClickButtonSubmit() => isAnswered = true;

    protected override void OnCreated()
    {
        foreach (var item in listItemController)
            item.callbackOnClick = FocusPombrel;
    }

    private void FocusPombrel(ChoosePombrelSelectionItem_Controller item)
    {
        if (item == selectedItemController)
            return;
        if (selectedItemController == null)
        {
            foreach (var other in listItemController.Where(other => other != item))
                other.Darken();
        }
        else
        {
            selectedItemController.Land();
        }
        selectedItemController = item;
        item.Fly();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.buttonClicked);
        var ship = IMountInfo.Of(item.mountType);
        textName.Content = ship.mountName;
        textInformation.Content = ship.description;
        buttonSubmit.Interactable = true;
    }
}

/// <summary>A ship on the ground, or hovering once it is chosen.</summary>
public sealed class ChoosePombrelSelectionItem_Controller : Component, IClickTarget
{
    private const float MoveTime = 0.4f, High = 110, Low = 84;

    private static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    public IMountInfo.MountType mountType;

    private Image imageAvatar;

    public Action<ChoosePombrelSelectionItem_Controller> callbackOnClick;

    public void OnPointerClick(PointerEvent pointer) => callbackOnClick(this);

    public void Fly()
    {
        Change(1.2f, Color.White);
        StartRoutine(Hover());
    }

    public void Land()
    {
        Change(1, grey);
        MoveTo(0);
    }

    public void Darken() => Tween.Recolor(imageAvatar, grey, MoveTime).Eased(Ease.InOutSine);

    protected override void OnStarted() => imageAvatar.Picture = IMountInfo.Of(mountType).models[0].modelSprite;

    private void Change(float scale, Color color)
    {
        StopRoutines();
        Tween.KillAll(imageAvatar.Object);
        Tween.KillAll(imageAvatar);
        Tween.Scale(imageAvatar.Object, scale, MoveTime).Eased(Ease.InOutSine);
        Tween.Recolor(imageAvatar, color, MoveTime).Eased(Ease.InOutSine);
    }

    private IEnumerator Hover()
    {
        yield return MoveTo(High);
        while (true)
        {
            yield return MoveTo(Low);
            yield return MoveTo(High);
        }
    }

    private Tween MoveTo(float height) => Tween.MoveLocalY(imageAvatar.Object, height, MoveTime).Eased(Ease.InOutSine);
}
