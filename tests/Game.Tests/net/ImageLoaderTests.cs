/*
 * Checks how pictures from the web and built-in portraits reach those who asked for them. Each
 * test has its own picture folder and LoopbackServer, so the number of requests shows whether a
 * picture was kept or fetched again. Callbacks write into the list told, and a test runs the world
 * until enough have come, then compares the texts and their order. Png makes just enough of a
 * picture for its size to be read.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ImageLoaderTests : IDisposable
{
    private readonly World world = new(1);
    private readonly LoopbackServer server = new();
    private readonly List<string> told = [];

    public ImageLoaderTests() => world.Set<PictureSource>(new PictureFiles(TestFolder.New(), world.Log));

    private string Address => server.Address + "/portrait";

    private static WebserviceHelper Service => WebserviceHelper.Instance;

    public void Dispose()
    {
        world.Dispose();
        server.Dispose();
    }

    [Fact]
    public void ManyRowsGetAPictureThatComesOnce()
    {
        server.Answer = _ => LoopbackServer.Page(Png(64, 32));
        foreach (string row in (string[])["a", "b", "c"])
            Service.GetAvatarImage(Address, row, picture => told.Add($"{row} {picture?.Size.X}x{picture?.Size.Y}"));
        // Row b gives up while the picture is still on its way, so it must not be called, and the
        // other two must still be served.
        Service.DeleteImageOnFinishedAction(Address, "b");
        world.RunUntil(() => told.Count > 1);
        // The world is not run after this, so a picture already loaded has to be handed over
        // during the call.
        Service.GetImage(Address, picture => told.Add($"later {picture.Size.X}"));
        Assert.Equal(["a 64x32", "c 64x32", "later 64"], told);
        Assert.Single(server.Requests);
    }

    [Fact]
    public void APictureThatWasForgottenComesAgain()
    {
        server.Answer = _ => LoopbackServer.Page(Png(64, 32));
        // The first step forgets nothing and leads to the first load. Forgetting one address and
        // clearing everything must then each cost one more request, three in all.
        Action[] forget = [() => { }, () => world.Get<WebserviceImageLoader>().DeleteImage(Address), Service.ClearImageCache];
        for (int i = 0; i < forget.Length; i++)
        {
            forget[i]();
            Service.GetImage(Address, _ => told.Add("here"));
            world.RunUntil(() => told.Count > i);
        }
        Assert.Equal(3, server.Requests.Count);
    }

    /// <summary>Until it comes, or where none does, the built-in one stays.</summary>
    [Theory]
    [InlineData(64, 64)]
    [InlineData(0, 0)]
    public void APackCanHaveAPictureFromTheWeb(int sent, int shown)
    {
        DataManager.Instance = new();
        server.Answer = _ => sent == 0 ? LoopbackServer.Page("<html>") : LoopbackServer.Page(Png(sent, sent));
        var page = Assets.Load<Template>("ui/pack-page").Instantiate<PackCardUi>(world.Root);
        var own = Assets.Load<Picture>("ui/icons/gift");
        page.Load(new("Can", own, () => new("can") { Goods = [new(ItemInfo.ItemID.gold, 1)] }) { PictureUrl = Address }, _ => { });
        List<Image> images = [];
        page.Object.GetAllInChildren(images);
        // Found by its built-in picture, so this has to happen before the world runs and the
        // picture from the web can replace it.
        var image = images.Single(image => image.Picture == own);
        // The card tells nobody when its picture has come. This second request for the same
        // address does, and it is called even when no picture results, as with the page that is
        // not one.
        Service.GetImage(Address, _ => told.Add("here"));
        world.RunUntil(() => told.Count > 0);
        Assert.Equal(shown == 0 ? own.Size.X : shown, image.Picture.Size.X);
        Assert.Equal(shown == 0, image.Picture == own);
    }

    /// <summary>Rows of a list are used again, often before the first picture has come.</summary>
    [Fact]
    public void WhoShowsSomebodyElseMeanwhileGetsTheirPictureAlone()
    {
        server.Answer = _ => LoopbackServer.Page(Png(64, 32));
        Service.GetAvatarImage(Address, "row", _ => told.Add("Ash"));
        // The same row now asks for a built-in portrait, which cancels its first wish. Ash's
        // picture still loads for the other row, but "Ash" itself must never be told.
        Service.GetAvatarImage("avatar-03", "row", _ => told.Add("Bo"));
        Service.GetAvatarImage(Address, "other row", _ => told.Add("Ash below"));
        world.RunUntil(() => told.Count > 1);
        Assert.Equal(["Bo", "Ash below"], told);
    }

    [Theory]
    [InlineData(100_000, 10)]
    [InlineData(0, 0)]
    public void WhatIsNoSensiblePictureCountsAsNone(int width, int height)
    {
        server.Answer = _ => width == 0 ? LoopbackServer.Page("<html>") : LoopbackServer.Page(Png(width, height));
        Service.GetImage(Address, picture => told.Add(picture == null ? "none" : "some"));
        world.RunUntil(() => told.Count > 0);
        server.Answer = _ => LoopbackServer.Page(Png(8, 8));
        Service.GetImage(Address, picture => told.Add(picture == null ? "none" : "some"));
        world.RunUntil(() => told.Count > 1);
        Assert.Equal(["none", "some"], told);
    }

    [Fact]
    public void OnlyTheWebAndTheGameHavePortraits()
    {
        Service.GetAvatarImage("avatar-03", this, picture => told.Add(picture.Path));
        // An unknown name that is no web address gets no callback here, while the file address
        // below is answered with null.
        Service.GetAvatarImage("nobody", this, _ => told.Add("nobody"));
        Service.GetImage("file:///etc/passwd", picture => told.Add(picture == null ? "none" : "some"));
        world.RunUntil(() => told.Count > 1);
        Assert.Equal(["ui/icons/avatars/avatar-03", "none"], told);
    }

    /// <summary>Not that of whoever stood there before.</summary>
    [Theory]
    [InlineData("avatar-03", "avatar-03")]
    [InlineData("avatar-of-another-version", "avatar-01")]
    [InlineData("", "avatar-01")]
    public void WhoHasLostAPortraitHasTheUsualOne(string avatar, string shown)
    {
        var face = Canvas.Create("Screen").Object.Add<Image>();
        // Another face is shown first, so one left standing would be seen in place of avatar-01.
        face.ShowFace("avatar-07");
        face.ShowFace(avatar);
        Assert.Equal($"ui/icons/avatars/{shown}", face.Picture.Path);
    }

    /// <summary>All that is read before somebody draws it.</summary>
    private static byte[] Png(int width, int height) =>
        [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 0, 0, 0, 13, .. "IHDR"u8, .. BigEndian(width), .. BigEndian(height)];

    /// <summary>
    /// The highest byte comes first, as PNG wants it: 100,000 becomes 0, 1, 134, 160.
    /// </summary>
    private static byte[] BigEndian(int number) => [(byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number];
}
