using Cindertide.Engine;

namespace Cindertide.Game;

public partial class HomePanelController
{
    private sealed class PiggyBankNews
    {
        public bool WillShow;
        public bool HasRead;
    }

    /// <summary>The home screen shall open the piggy bank: a level has become full.</summary>
    public static bool WILL_SHOW_PIGGY_UI
    {
        get => World.Current.Get<PiggyBankNews>().WillShow;
        set => World.Current.Get<PiggyBankNews>().WillShow = value;
    }

    /// <summary>The player has looked at the piggy bank since it last became full.</summary>
    public static bool HAS_READ_PIGGY_BANK
    {
        get => World.Current.Get<PiggyBankNews>().HasRead;
        set => World.Current.Get<PiggyBankNews>().HasRead = value;
    }
}
