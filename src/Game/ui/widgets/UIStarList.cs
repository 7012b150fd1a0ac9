using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One star of a row, lit or not.</summary>
public sealed class UIStarItem : Component
{
    /// <summary>Lies on the empty place that the template shows.</summary>
    private Image imageStar;

    private Color colorActive = Color.White;
    private Color colorInactive = Color.Clear;
    private bool lit = true;

    public bool isActive => lit;

    public void SetActive(bool _active)
    {
        lit = _active;
        imageStar.Color = lit ? colorActive : colorInactive;
    }

    protected override void OnCreated() => SetActive(lit);
}

/// <summary>A row with as many stars as something has. Stars once made are kept.</summary>
public class UIStarList : Component
{
    public int amount;

    /// <summary>The parent of new stars; its own object if nothing is set.</summary>
    protected SceneObject overrideParent;

    /// <summary>The first star if nothing is set.</summary>
    protected Template prefabStarPanel;

    /// <summary>Those below it if nothing is set.</summary>
    protected List<UIStarItem> listStarPanel = [];

    protected bool HideDisableStar;

    public SceneObject GetParent => overrideParent ?? Object;

    public virtual void StartShow(int newAmount)
    {
        amount = newAmount;
        StartRefresh();
    }

    /// <summary>Shows <see cref="amount"/> stars and hides the rest.</summary>
    public virtual void StartRefresh()
    {
        Grow();
        for (int i = 0; i < listStarPanel.Count; i++)
            listStarPanel[i].Object.Active = i < amount;
    }

    /// <summary>Lights <see cref="amount"/> of the stars that are shown.</summary>
    public virtual void StartRefreshNew()
    {
        Grow();
        int lit = 0;
        foreach (var star in listStarPanel)
        {
            if (star.Object.Active)
                star.SetActive(lit++ < amount);
        }
    }

    protected override void OnCreated()
    {
        if (listStarPanel.Count == 0)
            Object.GetAllInChildren(listStarPanel, includeInactive: true);
    }

    public void ResetAll()
    {
        foreach (var star in listStarPanel)
            star.Object.Active = false;
    }

    private void Grow()
    {
        while (listStarPanel.Count < amount)
        {
            var made = prefabStarPanel?.Instantiate(GetParent) ?? listStarPanel.FirstOrDefault()?.Object.Copy(GetParent);
            if (made?.Get<UIStarItem>() is not { } star)
                return;
            listStarPanel.Add(star);
        }
    }
}

/// <summary>The number of stars in a digit.</summary>
public sealed class UIStarList2 : Component
{
    private Text txtStar;

    public void SetStar(int star) => txtStar.Content = star.ToString(CultureInfo.InvariantCulture);
}
