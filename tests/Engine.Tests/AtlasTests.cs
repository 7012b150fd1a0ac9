/*
 * Checks how room in a texture atlas is handed out and which pictures lose theirs. The first test
 * fills AtlasRows at random and keeps its own map of taken pixels to compare with. The others feed
 * PictureUse with looks at chosen times and ask what may go; the pictures lie on a bare Sheet, 100
 * pixels each.
 */
using System.Numerics;
using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

public class AtlasTests
{
    /// <summary>Pictures come and go for as long as somebody plays: none lies over another, and the texture serves to the end.</summary>
    [Fact]
    public void PlacesAreUsedAgainAndNeverTwice()
    {
        const int wide = 256, high = 192;
        var random = new Rng(3);
        var rows = new AtlasRows(wide, high);
        var placed = new Queue<(int X, int Y, int Width, int Height)>();
        var taken = new bool[wide, high];
        for (int i = 0; i < 5000; i++)
        {
            int width = random.Range(5, 70), height = random.Range(5, 70), x, y;
            // The oldest places are freed until the new one fits. Should an empty atlas still
            // refuse it, Dequeue throws and the test fails, so freed room has to become usable
            // again.
            while (!rows.TryPlace(width, height, out x, out y))
            {
                var old = placed.Dequeue();
                Mark(old, false);
                rows.Free(old.X, old.Y, old.Width);
            }
            placed.Enqueue((x, y, width, height));
            Mark((x, y, width, height), true);
        }

        void Mark((int X, int Y, int Width, int Height) place, bool isTaken)
        {
            for (int x = place.X; x < place.X + place.Width; x++)
            {
                for (int y = place.Y; y < place.Y + place.Height; y++)
                {
                    // Each pixel has to change: taking a taken one means an overlap. A place
                    // beyond the edge fails too, by its index.
                    Assert.NotEqual(isTaken, taken[x, y]);
                    taken[x, y] = isTaken;
                }
            }
        }
    }

    [Fact]
    public void WhatIsOutOfSightForLongGoesFirstAndOnlyWhenThereIsTooMuch()
    {
        var pictures = Enumerable.Range(0, 4).Select(i => new Picture($"{i}", "", new(10)) { Region = new(new Sheet(), Vector2.Zero, Vector2.One) }).ToList();
        var use = new PictureUse();
        double now = 0;
        // Picture 0 is last wanted at 2 and picture 1 at 1, so both have rested longer than
        // LeastRest when the loop ends.
        for (; now <= PictureUse.LeastRest + 3; now++)
        {
            // The first two are still seen for a moment, the last one all the time.
            pictures[0].IsWanted = now < 3;
            pictures[1].IsWanted = now < 2;
            pictures[3].IsWanted = true;
            use.Look(pictures, now);
        }
        Assert.Equal(400, use.Pixels);
        Assert.Empty(use.Surplus(now, 400));
        // 400 pixels have to come down to 250, which takes two pictures: the one never seen, then
        // the one unseen for longest.
        Assert.Equal("2 1", string.Join(' ', use.Surplus(now, 250)));
        // The two above no longer count. Even a limit of 0 spares picture 3, which is still in
        // sight.
        Assert.Equal("0", string.Join(' ', use.Surplus(now, 0)));
    }

    /// <summary>Memory is also tidied before an advert, in the middle of a battle: its sky has to stay.</summary>
    [Fact]
    public void TidyingSparesWhatIsInSight()
    {
        var pictures = ((string[])["former sky", "sky", "next sky", "ui/map"]).Select(path => new Picture(path, "", new(10)) { Region = new(new Sheet(), Vector2.Zero, Vector2.One) }).ToList();
        var use = new PictureUse();
        use.Look(pictures, 0);
        pictures[1].IsWanted = true;
        use.Look(pictures, 1);
        // Wanted since the last look, so it has to stay although no look has noticed it yet.
        pictures[2].IsWanted = true;
        Assert.Equal("former sky", Assert.Single(use.OutOfSight(picture => !picture.IsOfScreens)).Path);
        Assert.Equal(300, use.Pixels);
    }

    private sealed class Sheet : Texture
    {
        public Sheet() => Width = Height = 10;
    }
}
