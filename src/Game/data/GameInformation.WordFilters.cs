/*
 * Serves the filters for names and for chat from one path, so a change to that table reaches both.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GameInformation
{
    private const string wordFilterPath = "DataObject/WordFilterInfo";

    /// <summary>For names.</summary>
    public WordFilterInfo wordFilterInfo => Assets.Load<WordFilterInfo>(wordFilterPath);

    public WordFilterInfo wordFilterForChatInfo => Assets.Load<WordFilterInfo>(wordFilterPath);
}
