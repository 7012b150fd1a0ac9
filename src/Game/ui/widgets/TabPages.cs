using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tabs, and the page that each of them shows.</summary>
public sealed class TabPages : Component
{
    /// <summary>Called by a click on a tab in place of <see cref="Show"/>, which is then up to the screen.</summary>
    public Action<int> Chosen;

    private List<Toggle> tabs = [];
    private List<SceneObject> pages = [];

    public IReadOnlyList<Toggle> Tabs => tabs;

    public IReadOnlyList<SceneObject> Pages => pages;

    public void Show(int page)
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            tabs[i].SetSilently(i == page);
            pages[i].Active = i == page;
        }
    }

    protected override void OnCreated()
    {
        Chosen ??= Show;
        for (int i = 0; i < tabs.Count; i++)
        {
            int page = i;
            tabs[i].Changed = isOn =>
            {
                if (isOn)
                    Chosen(page);
            };
        }
    }
}
