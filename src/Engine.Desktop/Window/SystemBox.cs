using System.Runtime.InteropServices;

namespace Cindertide.Engine.Desktop;

/// <summary>The message box of Windows, which needs no library beside the program.</summary>
internal static class SystemBox
{
    private const uint ErrorIcon = 0x10, InformationIcon = 0x40;

    public static void Show(string title, string text, bool isFault = true) => _ = MessageBoxW(0, text, title, isFault ? ErrorIcon : InformationIcon);

    [DllImport("user32", CharSet = CharSet.Unicode)]
    private static extern int MessageBoxW(nint owner, string text, string title, uint type);
}
