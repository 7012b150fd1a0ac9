/*
 * Replaces the game in force with the copy that the service keeps, through a chain of service
 * calls. LoginAndMerge checks the version, has a Facebook player without an identity sign in, and
 * goes on to CallLoginService, whose reply reaches LoadDataFromServer. There a second copy of the
 * current game is filled from the reply, and takes over only once all of it has been read. Answers
 * arrive in callbacks, so a method may return before its result is known; success is told only
 * through onMergeSuccess.
 */
using System.Globalization;
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Fetches the game that a service keeps of this player. It comes into force as a whole or not at all; the game before it
/// stays in the folder.
/// </summary>
/// <param name="onMergeSuccess">The other game is in force.</param>
public sealed class ImportDataFromServerController(Action onMergeSuccess)
{
    private static WebserviceHelper Service => WebserviceHelper.Instance;

    public void LoginAndMerge()
    {
        LoadingCanvas.Instance.ShowFor(() => Service.CheckVersionOnline(VersionInfoData.fullVersionCode, Environment.OSVersion.Platform.ToString(), (isSuccess, error, reply) =>
        {
            // Hidden before the answer is judged: the next step shows the same overlay again, and
            // a later Hide would close that one and drop its cancel action.
            LoadingCanvas.Instance.Hide();
            LoginManager.Judge(isSuccess, error, reply, LoginAndMerge, () =>
            {
                // Kinds other than Facebook go on with the guest token, a DeviceAccount among
                // them, since its kind is GooglePlay.
                if (ApplicationManager.LoginKind != LoginType.Facebook)
                    CallLoginService(isGuest: true);
                else if (ApplicationManager.Account.SignedIn != null)
                    CallLoginService(isGuest: false);
                else
                    ApplicationManager.SignIn("", _ => CallLoginService(isGuest: false), _ => { });
            }, isNeeded: false);
        }));
    }

    /// <summary>
    /// With isGuest false somebody must still be signed in when the reply comes, because that
    /// identity's Id becomes the socialId of the new game.
    /// </summary>
    public void CallLoginService(bool isGuest)
    {
        string kind = ApplicationManager.NameOf(isGuest ? LoginType.Guest : LoginType.Facebook);
        string token = isGuest ? GuestManager.accessToken : ApplicationManager.Account.AccessToken;
        LoadingCanvas.Instance.ShowFor(() => Service.LoginOnline(kind, token, DeviceInfo.UniqueIdentifier, (isSuccess, error, reply) =>
        {
            LoadingCanvas.Instance.Hide();
            if (!isSuccess || reply == null)
            {
                // A null error shows nothing and leaves the login as it is. The login is cleared
                // only for an error whose code is neither of the two named below.
                Tell(error);
                // Who was not heard keeps what they have.
                if (error is { code: not (Constant.kErrorCodeCantConnectToServer or Constant.kErrorCodeServerError) })
                    ApplicationManager.ClearLoginInfo();
                return;
            }
            try
            {
                LoadDataFromServer(reply, isGuest ? DataManager.Instance.playerData.socialId : ApplicationManager.Account.SignedIn!.Id);
            }
            catch (Exception fault)
            {
                World.Current.Log.Error("The game of the service cannot be taken over", fault);
                Tell(WebserviceHelper.serverResponseError);
                return;
            }
            // Outside the try, so that a fault in the callback is not reported as a bad reply.
            onMergeSuccess?.Invoke();
        }));
    }

    /// <summary>Throws when a part of the other game does not fit; then nothing has changed.</summary>
    public static void LoadDataFromServer(WSLoginResponse reply, string socialId)
    {
        if (reply is not { playerData: not null, mountData: not null })
            throw new JsonException("The service keeps no game of this player");
        var former = DataManager.Instance;
        // Written out and read back, the game becomes a separate object, so Fill can overwrite
        // sections while the former one stays whole.
        var save = DataManager.Load(DataManager.GenerateDataJsonString());
        // Sections ask each other through the game in force.
        DataManager.Instance = save;
        try
        {
            Fill(save, reply);
            // Has to follow Fill, which may exchange playerData as a whole and would lose an id
            // set earlier.
            save.playerData.socialId = socialId;
        }
        finally
        {
            // Also runs on success: the former game is back in force until GoOnWith changes over.
            DataManager.Instance = former;
        }
        (Service.qv, Service.accessToken) = (reply.qv, reply.accessToken);
        DataManager.GoOnWith(save);
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    /// <summary>What the service does not send stays.</summary>
    private static void Fill(DataManager save, WSLoginResponse reply)
    {
        save.timezoneOffset = reply.timezoneOffset;
        if (DateTime.TryParse(reply.serverTime, CultureInfo.InvariantCulture, out var time))
        {
            // A time with a zone mark is parsed into local time, so the local offset is taken off
            // and the player's added. With 23:30Z, a machine at UTC+2 and timezoneOffset 7,
            // parsing gives 01:30 of the next day, and 7 - 2 = 5 hours more give 06:30 of that
            // day.
            var day = time.AddHours(reply.timezoneOffset - TimeZoneInfo.Local.GetUtcOffset(DeviceInfo.Time).TotalHours).Date;
            if (save.lastLogedInDate != day)
            {
                save.lastLogedInDate = day;
                save.luckyWheelData.ResetOfflineData();
            }
        }
        save.stepByStepTutorialStageV2 = reply.stepByStepTutorialStage < 1 ? StepByStepTutorialStageV2.GoToBattle1 : StepByStepTutorialStageV2.None;
        save.mountData = new(reply.mountData);
        if (reply.petData is { } drones)
        {
            // The list sent as text replaces listPetDetail, and must do so before petData is built
            // from it.
            if (!string.IsNullOrEmpty(drones.listPetDetailStr))
                drones.listPetDetail = GameJson.Read<List<WSPetDetail>>(drones.listPetDetailStr);
            save.petData = new(drones);
        }
        // Section keeps the former object when the part is absent or JSON null.
        save.playerData = Section(reply.playerData, save.playerData);
        save.firstSteps = FirstSteps.Done;
        // Sets the clock of the next point.
        save.playerData.staminaInfo = save.playerData.staminaInfo;
        save.playerData.reCaculateStamina();
        save.missionData = Section(reply.missionData, save.missionData);
        save.missionData.Init();
        save.achievementData = Section(reply.achievementData, save.achievementData);
        save.achievementData.Init();
        save.shopData = Section(reply.shopData, save.shopData);
        save.inventoryData = Section(reply.inventoryData, save.inventoryData);
        save.inventoryData.equipments.ForEach(piece => piece.isNew = false);
        save.treasureHuntData = Section(reply.treasureHuntData, save.treasureHuntData);
        if (reply.shopData is { } shop && shop.TryGetProperty("frameData", out var frames))
            save.frameData = Section(frames, save.frameData);
        save.featuredMonsters = reply.featuredMonsters ?? save.featuredMonsters;
        save.videoAdData = Section(reply.videoAdData, save.videoAdData);
        save.shopData.InitData(save.randomProvider.GetOrCreateNewRandomObject(RandomProvider.DailyShop));
        save.InitEventData(reply.listEventData);
        if (reply.storyModeData is { } story)
            save.storyModeData.Init(story);
        if (reply.glimmerdex is { } collected)
            save.glimmerdexData.SetNewMyGlimmerDex(collected);
        if (reply.listMails is { } mails)
            save.mailBoxData.Init(mails);
        save.IsPayingUser = reply.isPayingUser;
        // Unlike the sections above, this one is emptied whatever the reply holds.
        save.leaderboardDataV2 = new();
    }

    /// <summary>These travel in the form in which they are saved.</summary>
    private static T Section<T>(JsonElement? sent, T former) where T : class =>
        (sent is { ValueKind: not JsonValueKind.Null } text ? SaveFormat.Read<T>(JsonSerializer.SerializeToUtf8Bytes(text)) : former)!;

    private static void Tell(WSError? error)
    {
        if (error != null)
            PopupManager.Instance.CreatePopupMessage(Constant.kError, error.message, Constant.kClose);
    }
}
