using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

// The cats of the comics, and how figures are drawn.
public abstract partial class ComicStage
{
    /// <summary>The knight's name in <see cref="CatNames"/>. It is also in the names of his sprites.</summary>
    protected const string Knight = "sword";

    private static readonly string[] CatNames = ["princess", Knight, "mage", "crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    /// <summary>Tint of a figure that is completely in the shadow.</summary>
    private static readonly Color ShadowTint = Color.FromBytes(26, 16, 48);

    private readonly List<StageFigure> figures = [];
    private readonly Dictionary<string, StageCat> catsExceptHero = [];

    protected StageCat hero = null!;

    /// <summary>How wildly the hero waves his arms in this frame, 0 to 1.</summary>
    protected float flail;

    /// <summary>Whether the hero panics, whatever mood he is drawn with.</summary>
    protected bool panic;

    protected bool keepShadow = true;

    protected T AddFigure<T>(T figure) where T : StageFigure
    {
        figures.Add(figure);
        return figure;
    }

    /// <summary>Draws the hero. The position is the centre of his feet, the size his height.</summary>
    protected void Hero(float x, float y, float size, float rot = 0, Mood? mood = null)
    {
        hero.Mood = panic ? Mood.Panic : mood ?? Mood.Calm;
        hero.HasShadow = keepShadow;
        hero.Pose(SecondsInPanel, flail);
        DrawRig(hero, x, y, size, rot: rot);
    }

    /// <summary>Draws another cat. An unknown key draws nothing.</summary>
    /// <param name="key">Name of the cat, for example "princess".</param>
    /// <param name="x">Centre of its feet, horizontally.</param>
    /// <param name="y">Position of its feet, vertically.</param>
    /// <param name="size">Height in design pixels.</param>
    /// <param name="flip">Mirrors the cat.</param>
    /// <param name="dark">How far it is in the shadow, 0 to 1.</param>
    /// <param name="bob">Vertical offset. Negative values lift the cat off the ground.</param>
    /// <param name="rot">Rotation around its centre in radians, clockwise.</param>
    /// <param name="waving">How wildly it waves its arms, 0 to 1.</param>
    protected void Npc(string key, float x, float y, float size, bool flip = false, float dark = 0, float bob = 0, Mood? mood = null,
        float rot = 0, float waving = 0)
    {
        if (!catsExceptHero.TryGetValue(key, out var cat)) return;
        cat.Mood = mood ?? Mood.Calm;
        cat.HasShadow = rot == 0;
        cat.Pose(SecondsInPanel + x / 100, waving);
        DrawRig(cat, x, y, size, flip, dark, bob, rot);
    }

    /// <summary>Draws a figure. The other parameters are those of <see cref="Npc"/>.</summary>
    /// <param name="tintTo">Colour of the figure if "dark" is 1. By default, it is the colour of the shadow.</param>
    protected void DrawRig(StageFigure? figure, float x, float y, float size, bool flip = false, float dark = 0, float bob = 0, float rot = 0,
        Color? tintTo = null)
    {
        if (figure == null) return;
        var scale = size / figure.Height;
        var place = Matrix3x2.CreateScale(flip ? -scale : scale, scale);
        if (rot == 0) place.Translation = PageToPicture(x, y + bob);
        else
        {
            place *= Matrix3x2.CreateRotation(-rot);
            // Rotate around the centre of the figure instead of its feet.
            var turn = Matrix3x2.CreateRotation(-rot);
            place.Translation = PageToPicture(x, y) + new Vector2(0, size / 2) + Vector2.Transform(new Vector2(0, -size / 2), turn);
        }
        figure.Draw(drawList, place, Color.Lerp(Color.White, tintTo ?? ShadowTint, Clamp(dark)));
    }

    private void MakeCats()
    {
        hero = AddFigure(new StageCat("hero"));
        hero.Hold(null);
        foreach (var look in CatNames) catsExceptHero[look] = AddFigure(new StageCat(look));
    }
}
