using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All languages, the present one marked. Whoever is greeted in a new one sees the list go by itself.</summary>
public sealed class UILanguageController : IPopupController
{
    /// <summary>To read the greeting.</summary>
    private const float GreetingTime = 0.6f;

    private Template row;
    private ScrollView list;
    private List<LanguageRow> rows = [];
    private Text txtTitle;
    private Text txtGreeting;

    /// <summary>Tells that the game begins again, where it does.</summary>
    private Text txtRestart;

    private Action<string>? onSubmit;
    private string shown = "";

    /// <param name="restarts">The game goes back to its title with the new language.</param>
    public static void Open(bool restarts, Action<string> onSubmit) => PopupManager.Instance.Open<UILanguageController>("popups/language", popup =>
    {
        popup.txtRestart.Object.Active = restarts;
        popup.Show(null, onSubmit);
    });

    public void Show(Action? onBack, Action<string> onSubmit)
    {
        onClose = onBack;
        this.onSubmit = onSubmit;
        Mark(Languages.Current);
        TakeBackKey("UILanguageController_Close", Close);
        Show();
    }

    public void Hide(Action onFinished)
    {
        onClose += onFinished;
        Hide();
    }

    private void Mark(Language marked)
    {
        shown = marked.code;
        txtTitle.Content = marked.title;
        txtGreeting.Content = marked.greeting;
        txtRestart.Content = marked.restart;
        var languages = LanguageList.Instance.languages;
        rows.Show(languages.Count, row, list.Content.Object, (line, i) => line.Show(languages[i], languages[i] == marked, Choose));
        list.Content.RebuildNow();
        list.Reveal(rows[languages.IndexOf(marked)].Object.Frame!);
    }

    private void Choose(Language language)
    {
        if (!IsOpen || shown != Terms.Language)
            return;
        if (language.code == shown)
        {
            Close();
            return;
        }
        Mark(language);
        // Whoever closes the list during the greeting has chosen all the same.
        onClose += () => onSubmit?.Invoke(language.code);
        Tween.Call(GreetingTime, Close).LinkTo(this).InRealTime();
    }
}

/// <summary>A language in its own words.</summary>
public sealed class LanguageRow : Component
{
    private Image background;
    private Text txtLetter;
    private Text txtName;
    private SceneObject check;
    private Action? chosen;

    public void OnButtonClicked() => chosen?.Invoke();

    public void Show(Language language, bool isCurrent, Action<Language> choose)
    {
        background.Picture = Assets.Load<Picture>(isCurrent ? "ui/panels/tab-on" : "ui/panels/card")!;
        txtLetter.Content = language.letter;
        txtName.Content = language.name;
        txtName.Style = isCurrent ? TextStyles.Title : TextStyles.RowTitle;
        check.Active = isCurrent;
        // The arrows begin there.
        Object.Get<Button>()!.IsMain = isCurrent;
        chosen = () => choose(language);
    }
}
