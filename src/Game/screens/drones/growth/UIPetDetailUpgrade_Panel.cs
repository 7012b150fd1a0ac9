using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What all screens that make a drone better show.</summary>
public sealed class UIPetDetailUpgrade_Panel : Component
{
    public FormationPrefabHolder avatar;
    public PanelNameTagController nameTag;

    /// <summary>Shine behind the drone, in the colours of its element.</summary>
    public Image rays;

    public UIPetSelectionListController petSelectionController;

    /// <summary>The list of those who could be given.</summary>
    public UIPetScrollViewController scrollviewController;

    /// <summary>Shown in place of an empty list.</summary>
    public SceneObject nobody;
    public Text textNobody;
    public Button buttonMoreDrones;

    public Text textUpgradeGuide;
    public Button buttonAccept;
    public Button buttonBack;
}
