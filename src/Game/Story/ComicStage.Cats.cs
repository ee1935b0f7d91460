using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

// The cats of the stories. They are drawn in turn with everything else.
public abstract partial class ComicStage
{
    private static readonly string[] Looks =
        ["princess", "sword", "mage", "crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    /// <summary>What a darkened figure turns towards.</summary>
    private static readonly Color ShadowTint = Color.FromBytes(26, 16, 48);

    private readonly List<StageFigure> figures = [];
    private readonly Dictionary<string, StageCat> npc = [];

    protected StageCat hero = null!;

    /// <summary>How wildly the hero throws his arms about in this frame, 0 to 1.</summary>
    protected float flail;

    protected bool panic;

    protected bool keepShadow = true;

    protected T Enter<T>(T figure) where T : StageFigure
    {
        figures.Add(figure);
        return figure;
    }

    protected void Hero(float x, float y, float size, float rot = 0, Mood? mood = null)
    {
        hero.Mood = panic ? Mood.Panic : mood ?? Mood.Calm;
        hero.Shadow = keepShadow;
        hero.Pose(t, flail);
        DrawRig(hero, x, y, size, rot: rot);
    }

    /// <param name="key">Nobody comes for an unknown one.</param>
    /// <param name="x">Where it stands.</param>
    /// <param name="y">The same.</param>
    /// <param name="size">How tall it is on the page.</param>
    /// <param name="flip">Mirrored.</param>
    /// <param name="dark">How far it stands in the shadow.</param>
    /// <param name="bob">Below 0 lifts it.</param>
    /// <param name="mood">How it feels.</param>
    /// <param name="rot">Clockwise about its middle, in radians.</param>
    /// <param name="waving">How wildly it throws its arms about.</param>
    protected void Npc(string key, float x, float y, float size, bool flip = false, float dark = 0, float bob = 0, Mood? mood = null,
        float rot = 0, float waving = 0)
    {
        if (!npc.TryGetValue(key, out var cat)) return;
        cat.Mood = mood ?? Mood.Calm;
        cat.Shadow = rot == 0;
        cat.Pose(t + x / 100, waving);
        DrawRig(cat, x, y, size, flip, dark, bob, rot);
    }

    protected void DrawRig(StageFigure? r, float x, float y, float size, bool flip = false, float dark = 0, float bob = 0, float rot = 0,
        Color? tintTo = null)
    {
        if (r == null) return;
        var scale = size / r.Height;
        var place = Matrix3x2.CreateScale(flip ? -scale : scale, scale);
        if (rot == 0) place.Translation = W(x, y + bob);
        else
        {
            place *= Matrix3x2.CreateRotation(-rot);
            // It turns about its middle.
            place.Translation = W(x, y) + new Vector2(0, size / 2) + Vector2.Transform(new Vector2(0, -size / 2), Matrix3x2.CreateRotation(-rot));
        }
        r.Draw(list, place, Color.Lerp(Color.White, tintTo ?? ShadowTint, Clamp(dark)));
    }

    private void MakeCats()
    {
        hero = Enter(new StageCat("hero"));
        hero.Hold(null);
        foreach (var look in Looks) npc[look] = Enter(new StageCat(look));
    }
}
