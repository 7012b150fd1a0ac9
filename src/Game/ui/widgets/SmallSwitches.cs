using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows one of two groups of objects, as a remote value says: the first for 0, the second for anything else.</summary>
public sealed class ABTestEnableObject : Component
{
    private string keyFirebaseConfig = "";
    private List<SceneObject> listEnableA = [];
    private List<SceneObject> listEnableB = [];

    protected override void OnCreated()
    {
        bool isB = FirebaseInit.GetValueRemoteConfig<int>(keyFirebaseConfig) != 0;
        listEnableA.ForEach(item => item.SetActiveEx(!isB));
        listEnableB.ForEach(item => item.SetActiveEx(isB));
    }
}

/// <summary>Lifts a part of a screen above the others for a while.</summary>
public sealed class OrderChanger : Component
{
    private Canvas canvas;
    private int changeToOrder;
    private int originOrder;

    /// <summary>The canvas has no order of its own at other times.</summary>
    private bool turnOffOverideSorting;

    public void ChangeToNewOrder()
    {
        if (turnOffOverideSorting)
            canvas.Sorts = true;
        canvas.Order = changeToOrder;
    }

    public void ResetToOrigin()
    {
        canvas.Order = originOrder;
        if (turnOffOverideSorting)
            canvas.Sorts = false;
    }

    protected override void OnStarted() => originOrder = canvas.Order;
}
