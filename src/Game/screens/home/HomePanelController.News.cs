#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class HomePanelController
{
    private sealed class News
    {
        public bool WillShow;
        public bool HasRead;
        public bool HasNewMail;

        /// <summary>Ways that were open when the player saw the home screen last, since the program was started.</summary>
        public readonly HashSet<ScreenID> Ways = [];

        /// <summary>Whose they are: another player has seen nothing yet.</summary>
        public DataManager Player;
    }

    private UnlockItemAnimation newWay;

    /// <summary>The home screen shall open the piggy bank: a level has become full.</summary>
    public static bool WILL_SHOW_PIGGY_UI
    {
        get => World.Current.Get<News>().WillShow;
        set => World.Current.Get<News>().WillShow = value;
    }

    /// <summary>The player has looked at the piggy bank since it last became full.</summary>
    public static bool HAS_READ_PIGGY_BANK
    {
        get => World.Current.Get<News>().HasRead;
        set => World.Current.Get<News>().HasRead = value;
    }

    /// <summary>A league's mail has come; the mail button tells of it.</summary>
    public static bool HAS_NEW_MAIL
    {
        get => World.Current.Get<News>().HasNewMail;
        set => World.Current.Get<News>().HasNewMail = value;
    }

    /// <summary>What a battle has opened flies to its place. Null when there is nothing of that kind.</summary>
    public Routine TellNewWays()
    {
        var news = World.Get<News>();
        var known = news.Ways;
        bool isFirstLook = news.Player != DataManager.Instance;
        if (isFirstLook)
            known.Clear();
        news.Player = DataManager.Instance;
        var fresh = Entries().Where(entry => entry.Exists && entry.IsOpen && known.Add(entry.Screen) && entry.Object.ActiveInScene).ToList();
        return isFirstLook || fresh.Count == 0 ? null : StartRoutine(Tell());

        IEnumerator Tell()
        {
            foreach (var way in fresh)
                yield return newWay.PlayAnimUnlock(way.Icon, way.Name, way.Object.Frame);
        }
    }
}
