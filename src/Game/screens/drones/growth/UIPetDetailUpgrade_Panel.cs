using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What all screens that make a drone better show.</summary>
public sealed class UIPetDetailUpgrade_Panel : Component
{
    public FormationPrefabHolder avatar = null!;
    public PanelNameTagController nameTag = null!;

    /// <summary>Behind the drone, in the colours of its element.</summary>
    public Image rays = null!;

    public UIPetSelectionListController petSelectionController = null!;

    /// <summary>Those who could be given.</summary>
    public UIPetScrollViewController scrollviewController = null!;

    /// <summary>In place of an empty list.</summary>
    public SceneObject nobody = null!;
    public Text textNobody = null!;
    public Button buttonMoreDrones = null!;

    public Text textUpgradeGuide = null!;
    public Button buttonAccept = null!;
    public Button buttonBack = null!;
}
