using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>One to three stars of a won battle, one after the other. A lost one has another background and none.</summary>
public sealed class PanelStarController : Component
{
    private const int Most = 3;

    private static readonly Wait empty = Wait.Seconds(2), first = Wait.Seconds(1.2f), next = Wait.Seconds(0.3f);

    private SceneObject bgWin;
    private SceneObject bgLose;
    private List<SceneObject> listStar = [];
    private int numStar;
    private bool isInstalled;

    /// <summary>Only the first one counts.</summary>
    public void Install(bool isWin, int stars)
    {
        if (isInstalled)
            return;
        isInstalled = true;
        numStar = isWin && stars is > 0 and <= Most ? stars : 0;
        (bgWin.Active, bgLose.Active) = (numStar > 0, numStar == 0);
        listStar.ForEach(star => star.Active = false);
    }

    /// <summary>Null before it is installed.</summary>
    public Routine? Show() => isInstalled ? StartRoutine(DoActionShow()) : null;

    private IEnumerator DoActionShow()
    {
        yield return numStar == 0 ? empty : first;
        for (int i = 0; i < numStar; i++)
        {
            listStar[i].Active = true;
            yield return next;
        }
    }
}

/// <summary>Lights so many of its stars and fades in.</summary>
public sealed class PanelStarInfo_StoryMode_Controller : Component
{
    private const float FadeTime = 0.2f;

    private CanvasGroup starCanvasGroup;
    private List<CanvasGroup> listStars = [];
    private bool isInstalled;

    public void Install(int stars)
    {
        isInstalled = true;
        foreach (var star in listStars.Take(stars))
            star.Alpha = 1;
    }

    public void Show()
    {
        if (isInstalled)
            Tween.Value(starCanvasGroup.Alpha, 1, FadeTime, alpha => starCanvasGroup.Alpha = alpha).LinkTo(this);
    }

    protected override void OnCreated() => starCanvasGroup.Alpha = 0;
}
