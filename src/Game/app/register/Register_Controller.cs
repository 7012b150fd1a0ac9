using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// For players who leave an old game behind: a few words, a name and a ship, then the first battle. A stranger meets the
/// game before any question.
/// </summary>
public sealed class Register_Controller : Component
{
    private const string QuitKey = "Register_Controller_ShowQuit";

    public enum NameScene
    {
        None,
        Dialogue_1,
        InputNickName,
        ChoosePombrel,
        GotoTutorial,
    }

    private List<NameScene> scenarioInfo = [];
    private DataDialogueList dialogue_1;
    private ChoosePombrel_Controller panelChoosePombrel;
    private InputNickName_Controller panelInputNickName;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        AudioManager.PlayMusic(DataAudioList.Instance.listAudioInUi.bgmHome);
        PressBackKeyController.instance.RegisterCallback(QuitKey, ApplicationManager.ShowQuit);
        StartRoutine(Play());
    }

    protected override void OnDestroyed() => PressBackKeyController.instance.RemoveCallback(QuitKey);

    private IEnumerator Play()
    {
        while (SceneLoader.Instance.isLoading)
            yield return null;
        foreach (var step in scenarioInfo)
        {
            yield return step switch
            {
                NameScene.Dialogue_1 => Dialogue_Manager.StartShowDialogueList(dialogue_1),
                NameScene.InputNickName => StartRoutine(panelInputNickName.Ask()),
                NameScene.ChoosePombrel => StartRoutine(ChooseShip()),
                _ => null,
            };
            if (step == NameScene.GotoTutorial)
                GoToTutorial();
        }
    }

    /// <summary>A name that the service refuses leaves the player where they are.</summary>
    private IEnumerator ChooseShip()
    {
        for (bool isAccepted = false; !isAccepted;)
        {
            yield return StartRoutine(panelChoosePombrel.Ask());
            LoadingCanvas.Instance.Show();
            bool isAnswered = false;
            WebserviceHelper.Instance.ChooseName(panelInputNickName.Name, panelChoosePombrel.mountType, (isSuccess, error, reply) =>
            {
                LoadingCanvas.Instance.Hide();
                (isAnswered, isAccepted) = (true, isSuccess);
                if (isSuccess && reply != null)
                    Begin(reply);
                else if (error != null)
                    PopupManager.Instance.CreatePopupMessage(Constant.kWarning, error.message, Constant.kOk);
            });
            while (!isAnswered)
                yield return null;
        }
    }

    private void Begin(WSSelectNameResponse reply)
    {
        var save = DataManager.Instance;
        save.mountData.GiveFirstShip(panelChoosePombrel.mountType);
        if (!string.IsNullOrEmpty(reply.accessToken))
            WebserviceHelper.Instance.accessToken = reply.accessToken;
        // From here on there is an account.
        save.playerData.PlayerName = panelInputNickName.Name;
        save.firstSteps = FirstSteps.Battle;
        DataManager.Save(saveInBackground: true, forceSave: false);
    }

    private static void GoToTutorial()
    {
        DataManager.Instance.showedRegister = true;
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_GamePlay_Tutorial);
    }
}
