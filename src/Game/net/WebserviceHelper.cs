using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Answers an operation: whether it succeeded, why not, and the reply.</summary>
public delegate void ServiceAnswer<in T>(bool isSuccess, WSError error, T reply) where T : WSBaseDataResponse;

/// <summary>
/// What the game asks of its service. All operations are answered on this device, most of them before the call returns;
/// the caller is always answered.
/// </summary>
public partial class WebserviceHelper
{
    public static WebserviceHelper Instance => World.Current.Get<WebserviceHelper>();
}
