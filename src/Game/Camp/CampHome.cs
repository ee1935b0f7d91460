using System.Collections.Immutable;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field.Effects;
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

    private const float LampGlow = 2.4f;

    /// <summary>From the foot of a lamp post to its lamp.</summary>
    private static readonly Vector2 LampAt = new(0.14f, 0.85f);
    private static readonly Color Dust = Color.Bytes(210, 180, 150), Lamplight = Color.Bytes(255, 190, 96, 92);

    private readonly List<CampNpc> cats = [];
    private int level;

    /// <summary>Brings what the levels up to this one have and isn't there yet.</summary>
    /// <param name="lv">The camp's level.</param>
    /// <param name="figure">The figure of a look.</param>
    /// <param name="bornAt">When newcomers pop up; null for those who were always there.</param>
    public void Refresh(int lv, Func<string, Template> figure, float? bornAt)
    {
        foreach (var thing in Things)
            if (thing.Lv > level && thing.Lv <= lv) Put(thing, bornAt != null);
        foreach (var cat in Cats)
            if (cat.Lv > level && cat.Lv <= lv)
                cats.Add(new CampNpc(root, figure(cat.Look), CampSite.At(cat.X, cat.Y), cat.Look, showMark: false, circle, bornAt ?? -9));
        level = Math.Max(level, lv);
    }

    public void Update(float now)
    {
        foreach (var cat in cats) cat.Update(now, true);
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
        if (!AtlasManager.Instance.IsLoaded || AtlasManager.Instance.Find("camp-" + thing.Name) is not { } sprite) return;
        var at = CampSite.At(thing.X, thing.Y);
        var lies = sprite.Bounds.Bottom < -0.1f;
        var group = Group(root, thing.Name, at, lies ? OnGround : DrawOrders.Figures);
        if (!lies && sprite.Size.Y >= Flat) group.Shadow(circle, 0.88f * sprite.Size.X, 0.32f * sprite.Size.X);
        group.Part("Art", sprite, 1);
        if (thing.Name == "lamp-post") Light(at + LampAt);
        if (isNew) FieldFx.Instance?.Puff(at, 0.7f, 3, Dust);
    }

    /// <summary>Light that lies over the dark.</summary>
    private void Light(Vector2 at)
    {
        var glow = new SceneObject("Light", root) { Position = at }.Add(new SpriteView
        {
            Sprite = FxSprites.SoftGlow, Material = Material.Additive, Order = DrawOrders.CampGlow, Color = Lamplight,
        });
        glow.Stretch(LampGlow, LampGlow);
    }

    private readonly record struct Thing(int Lv, string Name, float X, float Y, float Block = 0);

    private readonly record struct Resident(int Lv, string Look, float X, float Y);
}
