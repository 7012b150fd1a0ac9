using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which squad a screen shows. Arrows call <see cref="NextSquad"/> and <see cref="PrevSquad"/>, which also lead to squads that are still locked.</summary>
public sealed class SquadSwitchController : Component
{
    /// <summary>The hangar around it, where there is one: it shows the squad's ship.</summary>
    private UIMountDetail_Controller? uIMountDetail_Controller;

    /// <summary>The newest one.</summary>
    public static SquadSwitchController? Instance => World.Current.Get<Shared>().Newest;

    /// <summary>What the next one to open begins with, or -1.</summary>
    public static int forceSelectSquad
    {
        get => World.Current.Get<Shared>().Forced;
        set => World.Current.Get<Shared>().Forced = value;
    }

    public int selectedSquad { get; private set; }

    public void NextSquad() => Select((selectedSquad + 1) % Constant.maxFormation);

    public void PrevSquad() => Select((selectedSquad + Constant.maxFormation - 1) % Constant.maxFormation);

    /// <summary>Whoever calls has made sure that the squad is open.</summary>
    public void changeSquad(int index)
    {
        if (index != selectedSquad)
            Select(index);
    }

    /// <summary>A press on a squad's tab. One behind another that is locked says how many ships it wants.</summary>
    public void OnChangeSquad(int index)
    {
        if (index == selectedSquad)
            return;
        if (DataHelper.GetSquadStatus(index) == SquadStatus.LOCKED)
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("UI/PleaseUnlockSquadPrevious"), DataManager.Instance.mountData.TotalShipUnlocked + 1));
        else if (DataHelper.IsUnlockedThisSquad(index))
            changeSquad(index);
    }

    public void UpdateSquad()
    {
        uIMountDetail_Controller?.StartShow(DataManager.Instance.mountData.GetShipFormation(selectedSquad));
        EventSystemServiceStatic.DispatchAll(GameConstant.OnSwitchSquadUi);
    }

    protected override void OnCreated()
    {
        World.Get<Shared>().Newest = this;
        uIMountDetail_Controller ??= Object.GetInParents<UIMountDetail_Controller>();
    }

    protected override void OnEnabled()
    {
        if (forceSelectSquad is >= 0 and < Constant.maxFormation)
            (selectedSquad, forceSelectSquad) = (forceSelectSquad, -1);
        UpdateSquad();
    }

    protected override void OnDestroyed()
    {
        var shared = World.Get<Shared>();
        if (shared.Newest == this)
            shared.Newest = null;
    }

    private void Select(int index)
    {
        selectedSquad = index;
        UpdateSquad();
    }

    private sealed class Shared
    {
        public SquadSwitchController? Newest;
        public int Forced = -1;
    }
}
