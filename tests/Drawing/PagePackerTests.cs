using Lampwarren.Engine.Drawing;

namespace Lampwarren.Tests.Drawing;

public sealed class PagePackerTests
{
    [Fact]
    public void AreasNeverOverlapAndFreedSpaceIsReused()
    {
        const int PageWidth = 512, PageHeight = 128;
        var packer = new PagePacker(PageWidth, PageHeight);
        var random = new Random(7);
        var taken = new List<SharedPages.PageArea>();
        // Take areas of random sizes. As soon as 61 are taken, free one of them.
        for (var i = 0; i < 4000; i++)
        {
            if (taken.Count > 60)
            {
                var at = random.Next(taken.Count);
                packer.Free(taken[at]);
                taken.RemoveAt(at);
                continue;
            }
            var place = packer.TakeArea(random.Next(1, 60), random.Next(1, 60));
            Assert.InRange(place.X, 0, PageWidth - place.Width);
            Assert.InRange(place.Y, 0, PageHeight - place.Height);
            Assert.DoesNotContain(taken, t => t.Layer == place.Layer && t.X < place.X + place.Width && place.X < t.X + t.Width &&
                t.Y < place.Y + place.Height && place.Y < t.Y + t.Height);
            taken.Add(place);
        }
        var pages = packer.PageCount;
        Assert.InRange(pages, 1, 4);
        // When everything is free again, each page has room for a texture of its full size.
        foreach (var place in taken) packer.Free(place);
        for (var i = 0; i < pages; i++) packer.TakeArea(PageWidth, PageHeight);
        Assert.Equal(pages, packer.PageCount);
    }

    [Fact]
    public void SmallTexturesFillThePageFromTheBottomAndWideOnesFromTheTop()
    {
        var room = new FreeSpace(100, 100);
        Assert.Equal((0, 0), room.Take(60, 40));
        // Two textures as wide as the page. The first one goes to the page's upper edge, the second one below the first.
        Assert.Equal((0, 100 - 30), room.Take(100, 30));
        Assert.Equal((0, 100 - 30 - 30), room.Take(100, 30));
        // This one fits exactly beside the first texture. Now the page is full.
        Assert.Equal((60, 0), room.Take(40, 40));
        Assert.Null(room.Take(10, 10));

        room.Free(0, 70, 100, 30);
        room.Free(0, 0, 60, 40);
        // A texture of a similar size gets the area that was freed.
        Assert.Equal((0, 100 - 25), room.Take(100, 25));
        Assert.Equal((0, 0), room.Take(50, 40));
        Assert.Equal((50, 0), room.Take(10, 40));
    }
}
