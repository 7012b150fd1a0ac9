using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// What developers can do to the running game. The console lists every public method without arguments as a button, and
/// every public property as a value that those read: set it first, then press. To add an option, write one.
/// </summary>
public sealed partial class DebugOptions : INotifyPropertyChanged
{
    /// <summary>Its place in its category; those without one come first.</summary>
    [AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
    public sealed class SortAttribute(int priority) : Attribute
    {
        public int Priority => priority;
    }

    /// <summary>What it shows wants the screen for itself, and the game's own time.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    public sealed class ClosesConsoleAttribute : Attribute;

    public event PropertyChangedEventHandler? PropertyChanged;

    public static DebugOptions Current => World.Current.Get<DebugOptions>();

    private static DataManager Save => DataManager.Instance;

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    /// <summary>For who changes a value from outside while the console lies open.</summary>
    public void OnPropertyChanged(string propertyName) => PropertyChanged?.Invoke(this, new(propertyName));

    private static void SaveAll()
    {
        DataManager.Save(saveInBackground: true, forceSave: false);
        Settings.Save();
    }

    private static void GoHome()
    {
        SaveAll();
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
    }

    private static void Tell(string text) => PopupManager.Instance.CreateToast(text);
}
