namespace Cindertide.Engine;

/// <summary>What the game may ask of its window. Without one the wishes are kept and nothing happens.</summary>
public sealed class Display
{
    /// <summary>Draws every second logic frame, to save power.</summary>
    public bool HalfRate { get; set; }

    public bool FullScreen { get; set; }

    /// <summary>The screen does not go dark by itself, however long nobody touches anything.</summary>
    public bool KeepsAwake { get; set; }

    /// <summary>The window calls for the player who looks elsewhere. Taken back when it has.</summary>
    public bool WantsAttention { get; set; }

    /// <summary>Ends the program after this frame, as closing the window does.</summary>
    public bool QuitWanted { get; set; }

    /// <summary>The file into which the next picture goes, as PNG. Taken back when it is there.</summary>
    public string? PictureWanted { get; set; }

    /// <summary>Of the player's system: "de". Without a window English.</summary>
    public string Language { get; set; } = Terms.English;

    /// <summary>Shows a web page or begins a letter ("mailto:...") in the player's own program for it.</summary>
    public Action<string> OpenLink { get; set; } = _ => { };

    /// <summary>Gives the system back what nobody uses any more. Takes a tenth of a second or two: only for moments in which nothing moves.</summary>
    public Action TidyMemory { get; set; } = () => { };
}
