using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a tooltip says; empty parts are left out.</summary>
public sealed record TooltipText(string Name = "", string NameDescription = "", string Description = "", string YouHaveValue = "", string Note = "")
{
    /// <summary>Every word of the name begins with a capital letter, the rest is small.</summary>
    public bool UpperFirstTitle { get; init; } = true;

    public Align Align { get; init; } = Align.Center;

    /// <summary>Shown above the name.</summary>
    public Picture Icon { get; init; }
}

/// <summary>Explains what the player tapped, right beside it. The next touch or key puts it away; a button or tab under that touch is pressed as well.</summary>
public class PopupInfoController : IPopupController
{
    private static readonly Key[] keys = [Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];

    private Image imgIcon;
    private Text txtName;
    private Text txtExtraDescription;
    private Text txtDescription;
    private Text txtYouHaveValue;
    private Text noteText;

    /// <summary>Shown above the description when there is a name.</summary>
    private SceneObject separator;

    private bool continueTooltip;

    /// <summary>What it explains: a second tap there only puts it away.</summary>
    private Bounds? explained;

    /// <summary>The key that has opened it is still going down.</summary>
    private bool isNew;

    /// <param name="continues">The touch that closes it does its work below as well.</param>
    public void Init(TooltipText text, bool continues = false)
    {
        (continueTooltip, isNew, explained) = (continues, true, null);
        background!.Active = !continues;
        imgIcon.Object.Active = text.Icon != null;
        imgIcon.Picture = text.Icon;
        Fill(txtName, text.UpperFirstTitle ? StringHelper.Title(text.Name) : text.Name, Align.Center);
        Fill(txtExtraDescription, text.NameDescription, text.Align);
        Fill(txtDescription, text.Description, text.Align);
        Fill(txtYouHaveValue, string.IsNullOrEmpty(text.YouHaveValue) ? "" : FBUtils.SafeStringFormat(Terms.Get("UI/YouHave"), text.YouHaveValue), Align.Center);
        Fill(noteText, text.Note, text.Align);
        separator.Active = txtName.Object.Active && (txtDescription.Object.Active || txtExtraDescription.Object.Active);
        TakeBackKey("PopupInfoController_Close", Close);
    }

    /// <summary>Beside a frame of any screen.</summary>
    public void SetAutoPosition(RectFrame rect) => PointAt(rect.WorldBounds);

    public void PointAt(Bounds target)
    {
        explained = target;
        Panel.Object.Get<TooltipPlate>()!.PointAt(target);
        Appear(hasTail: true);
    }

    /// <summary>In the middle of the screen, without a tail.</summary>
    public void PlaceInMiddle()
    {
        Panel.RebuildNow();
        Panel.Object.LocalPosition = new(0, -Panel.Height / 2);
        Appear(hasTail: false);
    }

    public override void Close() => Finish();

    public override void OnPointerClick(PointerEvent pointer)
    {
        bool isOutside = pointer.IsOn(background);
        base.OnPointerClick(pointer);
        if (!isOutside || explained?.Contains(pointer.Position) == true || World.Get<Screens>().At(pointer.Position)?.Object.GetInParents<IClickTarget>() is not Component below)
            return;
        foreach (var listener in below.Object.Components.OfType<IClickTarget>().ToList())
            listener.OnPointerClick(pointer);
    }

    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        if (continueTooltip && input.Pointers.Exists(pointer => pointer.IsNew) || !isNew && Array.Exists(keys, input.IsPressed))
            Close();
        isNew = false;
    }

    protected static void Fill(Text text, string content, Align align)
    {
        text.Content = content ?? "";
        text.Align = align;
        text.Object.Active = !string.IsNullOrEmpty(content);
    }

    private void Appear(bool hasTail)
    {
        Panel.Object.Find("Tail")!.Active = hasTail;
        Panel.Object.LocalScale = new(0.9f);
        Tween.Scale(Panel.Object, Vector2.One, 0.1f).Eased(Ease.OutQuad).InRealTime();
    }
}
