using Cindertide.Engine;

namespace Cindertide.Game;

// Portraits: those that come with the game have an id, all others an address.
public partial class WebserviceHelper
{
    private static WebserviceImageLoader ImageLoader => World.Current.Get<WebserviceImageLoader>();

    public ServiceCall? GetImage(string uri, Action<Picture?> onFinished) => ImageLoader.LoadImage(uri, onFinished);

    public ServiceCall? GetImage(string uri, object target, Action<Picture?> onFinished) => ImageLoader.LoadImage(uri, onFinished, target);

    /// <summary>What the same target has asked for before is forgotten: it shows somebody else now.</summary>
    public ServiceCall? GetAvatarImage(string uri, object target, Action<Picture?> onFinished)
    {
        ImageLoader.DeleteCallBacksOf(target);
        if (FBUtils.IsValidUrl(uri))
            return ImageLoader.LoadImage(uri, onFinished, target);
        if (GameInformation.instance.PlayerAvatarSO.Avatars.Find(avatar => avatar.Id == uri) is { } known)
            onFinished?.Invoke(known.Sprite);
        return null;
    }

    /// <summary>Whoever asked shows somebody else now.</summary>
    public void DeleteImageOnFinishedAction(string uri, object target)
    {
        if (FBUtils.IsValidUrl(uri))
            ImageLoader.DeleteCallBack(uri, target);
    }

    public void ClearImageCache()
    {
        ImageLoader.ClearStore();
        ImageLoader.ClearCallback();
    }
}
