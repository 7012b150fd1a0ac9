/*
 * Makes one button for each thing to try and binds it to its action. Add copies the button
 * template and hands the copy to the action when it is clicked, so the pointers can aim at the
 * very button that was pressed. The damage demos come from an enum and the dialogues from the keys
 * of a sheet, so new ones get a button by themselves.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A button for everything that is said, for the damage demo, and for what points at a button.</summary>
public sealed class GalleryDialogues : Component
{
    private Template button;
    private ForcedTutorialController focus;
    private UnlockItemAnimation unlock;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        Add("Point here", here => StartRoutine(focus.ShowFocusOnRectTransform(here.Frame)));
        Add("Something new", here => unlock.PlayAnimUnlock(Assets.Load<Picture>("ui/icons/hangar"), "The hangar", here.Frame));
        foreach (var target in Enum.GetValues<ViewDemoUpDownDmg.TARGET_DEMO>())
            Add(target.ToString(), _ => Demonstrate(target));
        Add("Tap here", here => TapArrow.CreateArrow(null, here.Get<Button>()));
        foreach (string name in Assets.Load<DialogueSheet>("dialogues")!.lists.Keys)
            Add(name, _ => Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>("DataObject/Dialogues/" + name)));
    }

    private void Demonstrate(ViewDemoUpDownDmg.TARGET_DEMO target)
    {
        Dialogue_Manager.instance.SpawnDemoUpDownDmg(target);
        // Takes the demo away again after two seconds.
        Tween.Call(2, Dialogue_Manager.instance.HideDemoUpDownDmg).LinkTo(this);
    }

    private void Add(string caption, Action<SceneObject> press)
    {
        var copy = button.Instantiate(Object);
        copy.Name = caption;
        // Underscores become spaces in the caption alone; the dialogue is still loaded by its
        // unchanged key.
        copy.Get<Button>()!.Caption = caption.Replace('_', ' ');
        copy.Get<Button>()!.Click = () => press(copy);
    }
}
