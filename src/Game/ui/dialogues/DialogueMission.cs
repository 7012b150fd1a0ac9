using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What is said at one place of the menus.</summary>
/// <param name="dialogueId">Name of a list in data/dialogues.json. One that does not exist says nothing.</param>
public sealed class DialogueMission(DialogueMission.TabName tabName, string dialogueId)
{
    public enum TabName
    {
        home,
        worldMap,
    }

    private readonly DataDialogueList? dialogue = Assets.Exists<DataDialogueList>("DataObject/Dialogues/" + dialogueId) ? Assets.Load<DataDialogueList>("DataObject/Dialogues/" + dialogueId) : null;

    public TabName Place => tabName;

    public bool IsEmpty => dialogue == null;

    /// <summary>Ends with the last line.</summary>
    public IEnumerator Show()
    {
        if (dialogue != null)
            yield return Dialogue_Manager.StartShowDialogueList(dialogue);
    }
}
