namespace Cindertide.Game;

public class WSBuyFrameResponse : WSBaseDataResponse
{
    // The balances after the payment.
    public int gold;
    public int diamond;
}

// The frames around portraits. The caller takes the frame in and applies the balances.
public partial class WebserviceHelper
{
    public ServiceCall HireFrame(FrameId frameId, ServiceAnswer<WSBuyFrameResponse> onFinished) => PostFrame("hire", frameId, onFinished);

    public ServiceCall BuyFrame(FrameId frameId, ServiceAnswer<WSBuyFrameResponse> onFinished) => PostFrame("buy", frameId, onFinished);

    public ServiceCall EquipFrame(FrameId frameId, ServiceAnswer<WSBaseDataResponse> onFinished) => PostFrame("hang", frameId, onFinished);

    public ServiceCall UnEquipFrame(FrameId frameId, ServiceAnswer<WSBaseDataResponse> onFinished) => PostFrame("unhang", frameId, onFinished);

    private ServiceCall PostFrame<T>(string operation, FrameId frameId, ServiceAnswer<T> onFinished) where T : WSBaseDataResponse =>
        PostWS($"{serviceBaseURL}/frame/{operation}", [new("frameId", Text((int)frameId))], onFinished, enableRetry: true, handleDefaultError: true);
}
