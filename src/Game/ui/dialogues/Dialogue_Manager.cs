using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Lets people talk to the player: a list of lines in four boxes, friends at the bottom and others at the top. A list that
/// is asked for while another one plays comes after it.
/// </summary>
public sealed class Dialogue_Manager : Component
{
    /// <summary>Seconds of game time that the last line of a list stays.</summary>
    public static float DEFAULT_DIALOG_TIME_OUT = 7;

    private const float TimeOutOfOtherLines = 2;

    // The dialogues in the order of Dialogue's rows and sides.
    private Dialogue_Controller panelDialogueTopLeft, panelDialogueTopRight, panelDialogueBottomLeft, panelDialogueBottomRight;

    /// <summary>Takes all touches and darkens the rest while a line is shown.</summary>
    private SceneObject backdrop;

    private Template DemoUpdownDmgPrefab;
    private SceneObject markerDemoUpdownDmg;

    /// <summary>Gets what a list gives.</summary>
    public Action<ItemInfo.ItemID, int>? didReceiveRewardEvent;

    private int nextTurn, turn;

    /// <summary>A list is playing.</summary>
    public static bool isShow => World.Current.Get<Playing>().Now;

    /// <summary>A line waits for a press; it takes Escape too.</summary>
    public static bool IsSpeaking => World.Current.Get<Playing>() is { Speaks: true, IsAside: false };

    /// <summary>Who speaks in a battle waits unseen while it is paused. The press that ends the pause is not for him either.</summary>
    public static bool IsAside => World.Current.Get<Playing>().IsAside;

    public static Dialogue_Manager instance => AppWide<Dialogue_Manager>.Get("app/dialogues");

    /// <summary>The damage demo, once somebody has asked for it.</summary>
    public ViewDemoUpDownDmg? DemoView { get; private set; }

    private sealed class Playing
    {
        public bool Now, Speaks, IsAside;
    }

    /// <param name="stopTime">Game time stands still meanwhile; the lines then wait for a press.</param>
    /// <param name="toIndex">The last line that is said; negative is the list's last.</param>
    /// <param name="stopAnimText">All letters at once.</param>
    /// <param name="delaySkip">Seconds of real time after a line is complete in which presses do not count.</param>
    /// <param name="_extraParams">Not read.</param>
    /// <param name="_autoClose">Seconds of real time after which a line closes by itself, also when game time stands still.</param>
    /// <param name="about">
    /// What is talked about, as a place in the world: the boxes keep to the other half of the view. Whoever shows it darkens the rest.
    /// </param>
    public static Routine StartShowDialogueList(
        DataDialogueList? dataDialogueList, bool stopTime = false, int fromIndex = 0, int toIndex = -1, bool stopAnimText = false, float delaySkip = 0,
        string _extraParams = "", float _autoClose = -1, bool playSound = true, Vector2? about = null)
    {
        var manager = instance;
        manager.Object.Active = true;
        var manner = new Dialogue_Controller.Manner(stopAnimText, delaySkip, _autoClose, playSound, about);
        return manager.StartRoutine(manager.ShowDialogueList(dataDialogueList, stopTime, fromIndex, toIndex, manner, manager.nextTurn++));
    }

    /// <summary>Cuts short what is being said, and what was to follow.</summary>
    public static void HideDialogueList()
    {
        instance.StopRoutines();
        instance.turn = instance.nextTurn;
    }

    /// <summary>Shows what the elements do to damage; there is one demo.</summary>
    public ViewDemoUpDownDmg? SpawnDemoUpDownDmg(ViewDemoUpDownDmg.TARGET_DEMO target)
    {
        if (!DemoView.Alive())
            DemoView = DemoUpdownDmgPrefab?.Instantiate<ViewDemoUpDownDmg>(markerDemoUpdownDmg);
        DemoView?.Show(target);
        return DemoView;
    }

    public void HideDemoUpDownDmg()
    {
        if (DemoView.Alive())
            DemoView.Hide();
    }

    protected override void OnAfterFrame()
    {
        bool isAside = GamePlayManager.instance is { panelPause: { IsShown: true } };
        if (IsAside == isAside)
            return;
        World.Get<Playing>().IsAside = isAside;
        var group = Object.GetOrAdd<CanvasGroup>();
        (group.Alpha, group.TakesTouches) = (isAside ? 0 : 1, !isAside);
    }

    private IEnumerator ShowDialogueList(DataDialogueList? list, bool stopTime, int fromIndex, int toIndex, Dialogue_Controller.Manner manner, int ownTurn)
    {
        while (turn != ownTurn)
            yield return null;
        using var playing = new Hold(this, () => World.Get<Playing>().Now = true, Close);
        using var standstill = stopTime ? TimeScaleManager.Instance.StandStill(this) : null;
        int last = list!.listDialogue.Count - 1;
        fromIndex = Math.Clamp(fromIndex, 0, Math.Max(last, 0));
        toIndex = toIndex < 0 ? last : Math.Clamp(toIndex, fromIndex, last);
        World.Get<Playing>().Speaks = true;
        for (int i = fromIndex; i <= toIndex; i++)
            yield return ShowOneDialogue(list.listDialogue[i], i == toIndex ? DEFAULT_DIALOG_TIME_OUT : TimeOutOfOtherLines, manner);
        World.Get<Playing>().Speaks = false;
        foreach (var reward in list.rewards)
        {
            if (reward.rewardItem == ItemInfo.ItemID.none)
                continue;
            DataManager.Instance.inventoryData.AddStackableItem(reward.rewardItem, reward.numberOfRewardItem);
            DataManager.Save(saveInBackground: true, forceSave: false);
            yield return PopupManager.Instance.CreatePopupReward(new StackableItemData(reward.rewardItem, reward.numberOfRewardItem));
            didReceiveRewardEvent?.Invoke(reward.rewardItem, reward.numberOfRewardItem);
        }
    }

    private Routine ShowOneDialogue(Dialogue line, float duration, Dialogue_Controller.Manner manner)
    {
        bool isTop = manner.About is { } place ? place.Y < 0 : line.dialogPosition == Dialogue.DialogPosition.Top;
        bool isLeft = line.avatarPosition == Dialogue.AvatarPosition.Left;
        foreach (var (box, top, left) in Boxes())
        {
            if (top != isTop && !line.isDestroyLastDialogue)
                box.StartFade(true);
            else if (top != isTop || left != isLeft)
                box.Object.Active = false;
        }
        var speaker = Boxes().First(box => box.IsTop == isTop && box.IsLeft == isLeft).Box;
        speaker.Object.Active = true;
        backdrop.Active = true;
        backdrop.Get<CanvasGroup>()!.Alpha = manner.About == null ? 1 : 0;
        speaker.StopRoutines();
        return speaker.StartRoutine(speaker.ShowDialogue(line, duration, manner));
    }

    private void Close()
    {
        foreach (var (box, _, _) in Boxes())
            box.Object.Active = false;
        backdrop.Active = false;
        World.Get<Playing>().Now = World.Get<Playing>().Speaks = false;
        turn++;
    }

    private IEnumerable<(Dialogue_Controller Box, bool IsTop, bool IsLeft)> Boxes() =>
        [(panelDialogueTopLeft, true, true), (panelDialogueTopRight, true, false), (panelDialogueBottomLeft, false, true), (panelDialogueBottomRight, false, false)];
}
