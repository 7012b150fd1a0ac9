using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Operators choose which of two groups of objects a screen has.</summary>
public sealed class ABTestEnableObject : Component
{
    /// <summary>Of the operators' values: B for a number other than 0.</summary>
    private string keyFirebaseConfig = "";

    private List<SceneObject> listEnableA = [], listEnableB = [];

    protected override void OnCreated()
    {
        bool isB = FirebaseInit.isRemoteConfigInitialized && RemoteTables.Read<int>(keyFirebaseConfig) != 0;
        listEnableA.ForEach(part => part.Active = !isB);
        listEnableB.ForEach(part => part.Active = isB);
    }
}
