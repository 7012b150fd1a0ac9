using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Ties the places "&lt;id&gt;" of price records to products of the store.</summary>
public class IAPMapper : DataAsset
{
    [MayBeEmpty]
    public List<IAPMapElement> IAPMapList = [];
}

public class IAPMapElement
{
    public string Id = "";
    public string PackId = "";
    public string OverwriteAndroid = "";
    public string OverwriteIOS = "";

    public string IAPPackGetter => string.IsNullOrEmpty(OverwriteAndroid) ? PackId : OverwriteAndroid;
}
