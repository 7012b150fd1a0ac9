namespace Cindertide.Game;

/// <summary>Looks at the files after each save: a game that ends now goes on from them.</summary>
public interface ISaveWitness
{
    void OnSaved(string? folder);
}
