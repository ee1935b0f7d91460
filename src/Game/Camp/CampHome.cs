using System.Collections.Immutable;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World.Light;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp;

/// <summary>What makes the camp a home: with each level more things stand about, and more cats stay. Nothing here does anything.</summary>
/// <param name="root">What everything is put under.</param>
/// <param name="circle">The shape of shadows.</param>
internal sealed partial class CampHome(SceneObject? root, Sprite? circle)
{
    private const int OnGround = -60;
    private const float Flat = 20 / 43.2f;
    private const float BodyHeight = 0.17f;

    private const float LampGlow = 0.6f;

    /// <summary>From the foot of a lamp post to its lamp.</summary>
    private static readonly Vector2 LampAt = new(0.14f, 0.85f);
    private static readonly Color Dust = Color.FromBytes(210, 180, 150), Lamplight = Color.FromBytes(255, 190, 96);

    private readonly List<CampNpc> cats = [];
    private readonly List<(SceneObject String, CellPos Left, CellPos Right)> strings = [];
    private readonly List<(Vector2 At, SceneObject On)> lamps = [];
    private int level;

    /// <summary>Brings what the levels up to this one have and isn't there yet.</summary>
    /// <param name="lv">The camp's level.</param>
    /// <param name="figure">The figure of a look.</param>
    /// <param name="bornAt">When newcomers pop up; null for those who were always there.</param>
    public void Refresh(int lv, Func<string, Template> figure, Instant? bornAt)
    {
        foreach (var thing in Things)
            if (thing.Lv > level && thing.Lv <= lv) Put(thing, bornAt != null);
        foreach (var (from, name, x) in Strings)
            if (from > level && from <= lv) Hang(name, x);
        foreach (var cat in Cats)
            if (cat.Lv > level && cat.Lv <= lv)
                cats.Add(new CampNpc(root, figure(cat.Look), CampSite.At(cat.X, cat.Y), cat.Look, showMark: false, circle, bornAt ?? Instant.LongAgo));
        level = Math.Max(level, lv);
    }

    /// <summary>The names of all pictures that it needs.</summary>
    public static IEnumerable<string> Pictures => Things.Select(static t => t.Name).Concat(Strings.Select(static s => s.Name)).Distinct().Select(static n => "camp-" + n);

    public void Update(Instant now)
    {
        foreach (var cat in cats) cat.Update(now, true);
        foreach (var (at, on) in lamps)
            if (on.IsActive) FieldEmissive.Add(at.X, at.Y, Lamplight, LampGlow);
        // Whoever digs away the wall takes the string down with it.
        if (GameField.Instance?.World is not { } world) return;
        foreach (var (held, left, right) in strings) held.IsActive = world.IsSolid(left.X, left.Y) && world.IsSolid(right.X, right.Y);
    }

    /// <summary>Nobody walks through what is large, or through anybody.</summary>
    public void Block()
    {
        foreach (var thing in Things)
            if (thing.Lv <= level && thing.Block > 0) CampBlockers.Add(CampSite.At(thing.X, thing.Y + 0.1f), thing.Block, BodyHeight);
        foreach (var cat in cats) CampBlockers.Add(cat.Foot, 0.32f, BodyHeight);
    }

    private void Put(Thing thing, bool isNew)
    {
        if (AtlasManager.Instance.Find("camp-" + thing.Name) is not { } sprite) return;
        var at = CampSite.At(thing.X, thing.Y);
        var lies = sprite.Bounds.Bottom < -0.1f;
        var group = Group(root, thing.Name, at, lies ? OnGround : DrawOrders.Figures);
        if (!lies && sprite.Size.Y >= Flat) group.Shadow(circle, 0.88f * sprite.Size.X, 0.32f * sprite.Size.X);
        group.Part("Art", sprite, 1);
        if (thing.Name == "lamp-post") lamps.Add((at + LampAt, group));
        if (isNew) FieldFx.Instance?.Puff(at, 0.7f, 3, Dust);
    }

    /// <summary>On the wall behind the camp, from the edge of its top.</summary>
    private void Hang(string name, float x)
    {
        if (AtlasManager.Instance.Find("camp-" + name) is not { } sprite) return;
        var foot = CampSite.At(x, WallY);
        var group = Group(root, name, foot - new Vector2(0, 0.02f));
        group.Part("Art", sprite, 1).Place(0, GameUnits.WallHeight);
        if (name == "lamp-string")
            for (var i = -1; i <= 1; i++) lamps.Add((foot + new Vector2(0.7f * i, GameUnits.WallHeight - 0.3f), group));
        var side = new Vector2(sprite.Size.X / 2 - 0.1f, 0);
        strings.Add((group, CellPos.FromPoint(foot - side), CellPos.FromPoint(foot + side)));
    }

    private readonly record struct Thing(int Lv, string Name, float X, float Y, float Block = 0);

    private readonly record struct Resident(int Lv, string Look, float X, float Y);
}
