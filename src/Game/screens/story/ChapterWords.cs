using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A new chapter has its say once, whichever way leads into its first stage: it teaches what is new there.</summary>
public static class ChapterWords
{
    /// <param name="then">When all is said; at once where there is nothing to say.</param>
    public static void Say(int map, Action then)
    {
        var save = DataManager.Instance;
        var story = save.storyModeData;
        bool isNew = map == story.currentMap && map >= save.currentDialogStoryMode;
        if (isNew)
            save.currentDialogStoryMode = map + 1;
        if (isNew && story.subCurrentMap == 0 && new DialogueMission(DialogueMission.TabName.worldMap, $"Chapter_{story.currentStage + 1:00}") is { IsEmpty: false } words)
            World.Current.Routines.Start(Speak());
        else
            then();

        IEnumerator Speak()
        {
            yield return words.Show();
            then();
        }
    }
}
