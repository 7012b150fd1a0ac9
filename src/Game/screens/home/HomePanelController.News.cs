using Cindertide.Engine;

namespace Cindertide.Game;

public partial class HomePanelController
{
    private sealed class News
    {
        public bool WillShow;
        public bool HasRead;
        public bool HasNewMail;
    }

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
}
