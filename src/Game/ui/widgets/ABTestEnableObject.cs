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
