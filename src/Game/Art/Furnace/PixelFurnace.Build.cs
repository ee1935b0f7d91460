namespace Lampwarren.Game.Art.Furnace;

// The furnace itself, from the chimney down.
public static partial class PixelFurnace
{
    private static Grid Build(int tier)
    {
        if (Cache.TryGetValue(tier, out var known)) return known;
        var g = new Grid();
        var trim = tier == 1 ? IronD : Cop;
        Chimney(g, tier);
        Body(g, tier, trim);
        g.Mouth = Opening(g, trim);
        Fill(g, InRect(5, 35, 29, 39), StoneD, ShBox(5, 35, 29, 39), BrickPat(5, 3, 0.05f));
        Fill(g, InPoly((26, 26.5f), (31.5f, 28.2f), (31.5f, 30), (26, 29.6f)), trim, static (_, y) => y < 28 ? Light : Shady);
        Fill(g, InRect(27, 36, 32, 38), Coal, ShBox(27, 36, 32, 38));
        foreach (var x in IngotX) P(g, x, IngotY, Gem[x % 2]);
        if (tier >= 3) Bellows(g);
        else CoalPile(g, 3.6f);
        Outline(g, 0.62f);
        return Cache[tier] = g;
    }

    private static void Chimney(Grid g, int tier)
    {
        Fill(g, InRect(14, 0, 19, 6), IronD, ShCylS(14, 19));
        Fill(g, InRect(13, 0, 20, 1), tier == 4 ? Gold : Iron, ShBox(13, 0, 20, 1));
        var hood = InPoly((10, 6), (24, 6), (27, 12.5f), (7, 12.5f));
        FillCyl(g, hood, IronD);
        if (tier == 4) FillCyl(g, (x, y) => y < 8 && hood(x, y), Gold);
    }

    private static void Body(Grid g, int tier, int[] trim)
    {
        var body = InPoly((8, 12), (26, 12), (27.6f, 35.5f), (6.4f, 35.5f));
        FillCyl(g, body, Iron, static (x, y, tone, tones) => tones[Hash(x, y, 3) < 0.05f ? Math.Min(tone + 1, Dark) : tone]);
        foreach (var top in tier >= 3 ? (int[])[13, 19, 33] : [13, 33])
            FillCyl(g, (x, y) => y > top && y < top + 2 && body(x, y), trim, (x, y, tone, tones) =>
                x % 3 == 0 && y == top ? Mix(tones[Light], 0xffffff, 0.35f) : tones[tone]);
        if (tier < 4) return;
        for (var i = 0; i < 4; i++) P(g, 16 + i % 2, 13 + i / 2, Gem[i % 2 + i / 2]);
    }

    /// <summary>The mouth with its frame; returns the dots of the fire.</summary>
    private static List<(int X, int Y)> Opening(Grid g, int[] trim)
    {
        var arch = ArchMask(MouthCx, MouthRx, 26.5f, 3.6f, 31.9f);
        Mask grown = (x, y) => arch(x, y) || arch(x - 1, y) || arch(x + 1, y) || arch(x, y + 1) || arch(x, y - 1) ||
            arch(x - 1, y - 1) || arch(x + 1, y - 1);
        Fill(g, (x, y) => grown(x, y) && !arch(x, y), trim, static (x, _) => x < MouthCx ? Light : Shady);
        foreach (var (x, y) in RingOf(grown, 32)) P(g, x, y, IronD[Dark]);
        foreach (var (x, y) in ((int, int)[])[(11, 23), (22, 23), (11, 32), (22, 32)]) P(g, x, y, 0xd8dce8);
        var mouth = Collect(arch);
        foreach (var (x, y) in mouth) P(g, x, y, Fire[0]);
        return mouth;
    }

    private static void Bellows(Grid g)
    {
        Fill(g, InEll(3.4f, 29.5f, 3.2f, 2.6f), Leather, ShEll(3.4f, 29.5f, 3.2f, 2.6f),
            static (x, _, tone, tones) => tones[x % 2 == 0 ? Math.Min(tone + 1, Dark) : tone]);
        Fill(g, InRect(0, 26, 5, 26), Wood, ShBox(0, 26, 5, 26));
        Fill(g, InRect(0, 33, 5, 33), Wood, ShBox(0, 33, 5, 33));
        Fill(g, InRect(6, 29, 7, 30), Cop);
    }

    private static void CoalPile(Grid g, float cx)
    {
        Fill(g, InEll(cx, 38.6f, 3.3f, 2.1f), Coal, ShEll(cx, 38.6f, 3.3f, 2.1f));
        Fill(g, InEll(cx + 1.6f, 37.4f, 1.8f, 1.4f), Coal, ShEll(cx + 1.6f, 37.4f, 1.8f, 1.4f));
    }
}
