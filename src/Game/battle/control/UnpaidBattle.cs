using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A battle that a killed program, or another scene, has left behind. Nobody flies in it: what closing the window would have done is made up for.
/// </summary>
public sealed class UnpaidBattle : GamePlayManager
{
    /// <summary>After the save was loaded, and before a new day begins: the battle belongs to the old one.</summary>
    public static void Settle()
    {
        var save = DataManager.Instance;
        if (save.openBattle is not { } promise)
            return;
        // Whatever goes wrong, nothing is paid twice.
        save.openBattle = null;
        var mode = GameSetting.gamePlayMode;
        Safely.Do(() => Settle(promise));
        GameSetting.gamePlayMode = mode;
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    private static void Settle(BattlePromise promise)
    {
        GameSetting.gamePlayMode = promise.Mode;
        BattleMode.Current.ReturnTo(promise);
        if (promise.Tally == null)
        {
            // One of the first battles goes on, for nothing.
            if (!DataManager.Instance.isInGamePlayTutorial)
                BattleMode.Current.GiveBack(promise);
            return;
        }
        DataManager.Instance.isFlying = false;
        DataManager.Instance.missionData.Init();
        DataManager.Instance.achievementData.Init();
        var battle = new SceneObject("Battle").Add<UnpaidBattle>();
        battle.Close(promise);
        battle.Object.DestroyNow();
    }

    private void Close(BattlePromise promise)
    {
        (Promise, collectionInfo) = (promise, promise.Tally!);
        (IsEnding, isWin) = (true, promise.IsWon);
        waveManager = Object.Add<WaveManager>();
        playerManager = Object.Add<PlayerManager>();
        var squad = BattleMode.Current.Squad;
        (playerManager.mainMountDetail, playerManager.mainPetLeftDetail, playerManager.mainPetRightDetail) = (squad.mountDetail, squad.leftPet, squad.rightPet);
        PlayerManager.RegisterBonuses(this);
        CloseBooks();
    }
}
