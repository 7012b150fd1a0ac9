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

    public Picture? StarImage
    {
        get => imageStar.Picture;
        set => imageStar.Picture = value;
    }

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

    /// <summary>The first star if nothing is set.</summary>
    protected Template prefabStarPanel;

    /// <summary>Those below it if nothing is set.</summary>
    protected List<UIStarItem> listStarPanel = [];

    protected bool HideDisableStar;

    public SceneObject GetParent => Object;

    /// <summary>From 0, lit or not.</summary>
    public SceneObject StarAt(int place) => listStarPanel[place].Object;

    /// <summary>Null when none is lit.</summary>
    public SceneObject? LastLit => listStarPanel.FindLast(star => star.isActive && star.Object.Active)?.Object;

    public virtual void StartShow(int newAmount)
    {
        amount = newAmount;
        StartRefresh();
    }

    /// <summary>Shows <see cref="amount"/> stars and hides the rest.</summary>
    public virtual void StartRefresh()
    {
        Grow(amount);
        for (int i = 0; i < listStarPanel.Count; i++)
            listStarPanel[i].Object.Active = i < amount;
    }

    /// <summary>Lights <see cref="amount"/> of the stars that are shown.</summary>
    public virtual void StartRefreshNew()
    {
        Grow(amount);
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

    protected void Grow(int count)
    {
        while (listStarPanel.Count < count)
        {
            var made = prefabStarPanel?.Instantiate(GetParent) ?? listStarPanel.FirstOrDefault()?.Object.Copy(GetParent);
            if (made?.Get<UIStarItem>() is not { } star)
                return;
            listStarPanel.Add(star);
        }
    }
}

/// <summary>
/// A row for evolution levels of any height: each group of levels has a picture of its own, and the row shows how far the
/// level reaches into its group.
/// </summary>
public sealed class UIStarListV3 : UIStarList
{
    private const int OldStars = 7;

    /// <summary>More than these are one star and a number.</summary>
    private const int MostPlaces = 5;

    /// <summary>Up to seven stars of the first group instead.</summary>
    public bool UseOldStarDisplay;

    private float spacing;
    private Text number;

    public override void StartRefresh() => StartRefreshNew();

    public override void StartRefreshNew()
    {
        var information = GameInformation.instance;
        if (information.GetStarDefine(UseOldStarDisplay ? 1 : amount) is not { } group)
            return;
        int places = UseOldStarDisplay ? OldStars : group.StarCap;
        int lit = UseOldStarDisplay ? amount : information.GetLevelEvolutionRatio(amount);
        bool isNumber = !UseOldStarDisplay && places > MostPlaces;
        if (isNumber)
            places = lit = 1;
        int shown = HideDisableStar ? Math.Min(lit, places) : places;
        Grow(places);
        for (int i = 0; i < listStarPanel.Count; i++)
        {
            var star = listStarPanel[i];
            star.Object.Active = i < shown;
            star.StarImage = group.starImg;
            star.SetActive(i < lit);
        }
        ShowNumber(isNumber);
        MoveTogether(shown);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        spacing = Get<Row>()?.Spacing.X ?? 0;
    }

    private void ShowNumber(bool isShown)
    {
        if (isShown && number == null)
        {
            var star = listStarPanel[0].Object.Frame;
            number = new SceneObject("Number", GetParent).Add<Text>();
            number.Style = TextStyles.ButtonMedium;
            number.Size = MathF.Max(star!.Height * 0.7f, 21);
            number.Frame.Size = new(number.Size * 1.8f, MathF.Max(star.Height, number.Size * 1.5f));
        }
        if (number == null)
            return;
        number.Object.Active = isShown;
        number.Content = amount.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Stars that would not fit overlap.</summary>
    private void MoveTogether(int count)
    {
        if (count < 2 || Get<Row>() is not { } row)
            return;
        float star = listStarPanel[0].Object.Frame!.Width;
        row.Spacing = row.Spacing with { X = Math.Min(spacing, (Object.Frame!.Width - star) / (count - 1) - star) };
    }
}

/// <summary>A row of stars and how many there are in words.</summary>
public sealed class StarInfoRow : Component
{
    private Text starText;
    private UIStarListV3 starList;

    public void Load(int star)
    {
        starText.Content = FBUtils.Counted("MountPetDetail/Star", star);
        starList.StartShow(star);
    }
}
