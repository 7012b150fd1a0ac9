using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Pools, collision tags, scenes and settings keys, each spelled once.</summary>
public static partial class Constant
{
    public const string kLogedIn = "LogedIn";
    public const string kFirstSesssion = "kFirstSesssion";
    public const string kLoginType = "LoginType";
    public const int kLoginTypeGuest = 0;
    public const int kLoginTypeFacebook = 1;

    /// <summary>Squads that a player can have.</summary>
    public const int maxFormation = 3;

    public const int kErrorCodeCantConnectToServer = 9001;
    public const int kErrorCodeServerError = 9002;
    public const int LOOP_FOREVER = -1;

    public const string poolNamePromptForResource = "PromptForResourceDialog";
    public const string poolNameEffect = "Effects";
    public const string poolNameEffectOfEnemy = "EffectsOfEnemy";
    public const string poolNameItem = "Items";
    public const string poolNameBulletsOfPlayer = "BulletsOfPlayer";
    public const string poolNameBulletsOfEnemy = "BulletsOfEnemy";
    public const string poolNameWave = "Waves";
    public const string poolNameWaveLeader = "WavesLeader";
    public const string poolNameMonster = "Monsters";
    public const string poolNameBoss = "Bosses";
    public const string poolNameExplosion = "Explosions";
    public const string poolNameDialogue = "Dialogues";
    public const string poolNamePopup = "Popups";
    public const string poolNameUi = "UI";
    public const string poolNameFloatingText = "FloatingText";

    public const string tagEnemy = "Enemy";
    public const string tagBulletOfEnemy = "BulletOfEnemy";
    public const string tagSilentGas = "SilentGas";
    public const string tagSkill = "Skill";
    public const string tagExplosion = "Explosion";
    public const string tagPet = "Pet";
    public const string tagBulletOfPlayer = "BulletOfPlayer";
    public const string tagVollexofShield = "BulletproofShield";
    public const string tagGold = "Gold";
    public const string tagObstacle = "Obstacle";
    public const string tagIgnoreObstacle = "IgnoreObstacle";
    public const string tagBomb = "Bomb";
    public const string tagHostage = "Hostage";

    public const string SCENENAME_GamePlay = "GamePlay";
    public const string SCENENAME_GamePlay_Tutorial = "GamePlay_Tutorial";
    public const string SCENENAME_MainMenu = "MainMenu";
    public const string SCENENAME_Login = "Login";
    public const string SCENENAME_Register = "Register";
    public const string SCENENAME_Intro = SCENENAME_GamePlay_Tutorial;
    public const string SCENENAME_Temporary = "Temporary";
    public const string SCENENAME_TestGamePlay = "TESTGAMEPLAY";
    public const string SCENENAME_SPLASH = "SplashScreen";

    public const string kEnglishCode = "en-US";
    public const string kVietNameseCode = "vi";
    public const string kJapaneseCode = "ja";
    public const string kKoreanCode = "ko";
    public const string kChineseCode = "zh-CN";
    public const string kPotugalCode = "pt";
    public const string kSpanishCode = "es";

    /// <summary>Begins every product of the store.</summary>
    public const string packageId = "cindertide";

    /// <summary>Signs mails that the game itself sends.</summary>
    public const string productName = "Cindertide";

    /// <summary>Lands of the treasure hunt.</summary>
    public const int MaximumNumberOfTreasureHuntV2Lands = 6;

    /// <summary>World size of the battle view; the window shows it whole, whatever its own shape.</summary>
    public static readonly Vector2 sizeOfSceneGamePlay = new(5.76f, 10.24f);

    /// <summary>Stands for "hit nothing".</summary>
    public static readonly Vector2 posOfHitNull = new(-99, -99);

    /// <summary>Far outside the view.</summary>
    public static readonly Vector2 posNotify = new(12, 12);

    /// <summary>Margin of the out-of-view test.</summary>
    public const float nearCamera = 0.01f;

    // Captions of popups, in the player's language.
    public static string kOk => Terms.Get("UI/Ok");
    public static string kYes => Terms.Get("UI/Yes");
    public static string kNo => Terms.Get("UI/No");
    public static string kClose => Terms.Get("UI/Close");
    public static string kCancel => Terms.Get("UI/Cancel");
    public static string kTryAgain => Terms.Get("UI/Again");
    public static string kQuit => Terms.Get("UI/Quit");
    public static string kError => Terms.Get("UI/Error");
    public static string kNotice => Terms.Get("UI/Notice");
    public static string kWarning => Terms.Get("UI/Warning");
    public static string kQuitGameWarning => Terms.Get("UI/QuitGameWarning");

    /// <summary>A store product by the end of its id: "pack1", "piggy.lv2a".</summary>
    public static string ProductId(string product) => $"{packageId}.{product}";
}
