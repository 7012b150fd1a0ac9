using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What all screens that make a drone better show.</summary>
public sealed class UIPetDetailUpgrade_Panel : Component
{
    public FormationPrefabHolder avatar;
    public PanelNameTagController nameTag;

    /// <summary>Behind the drone, in the colours of its element.</summary>
    public Image rays;

    public UIPetSelectionListController petSelectionController;

    /// <summary>Those who could be given.</summary>
    public UIPetScrollViewController scrollviewController;

    /// <summary>In place of an empty list.</summary>
    public SceneObject nobody;
    public Text textNobody;
    public Button buttonMoreDrones;

    public Text textUpgradeGuide;
    public Button buttonAccept;
    public Button buttonBack;
}
