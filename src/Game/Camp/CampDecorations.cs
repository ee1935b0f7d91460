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

/// <summary>The decorations and residents that make the camp a home. More of them appear with each camp level. The player can't use them.</summary>
internal sealed partial class CampDecorations(SceneObject? root, Sprite? shadowSprite)
{
    private const int FlatSpriteDrawOrder = -60;
    private const float MinHeightForShadowCells = 40 / GameUnits.HtmlCellPx;
    private const float BlockedAreaHalfDepthCells = 0.17f, FootToBlockedAreaCenterYCells = 0.1f;
    private const float ResidentBlockedHalfWidthCells = 0.32f;

    private const float LampLightStrength = 0.6f;

    private static readonly Vector2 PostFootToLamp = new(0.14f, 0.85f);
    private static readonly Color DustColor = Color.FromBytes(210, 180, 150), LamplightColor = Color.FromBytes(255, 190, 96);

    private readonly List<CampNpc> residents = [];
    private readonly List<(SceneObject Group, CellPos Left, CellPos Right)> wallHangings = [];
    private readonly List<(Vector2 Position, SceneObject Owner)> lamps = [];
    private int addedUpToLevel;

    /// <summary>Adds the decorations and residents of all levels up to this one that haven't been added yet.</summary>
    public void AddUpToLevel(int campLevel, Func<string, Template> getResidentTemplateByLook, Instant? entranceAt)
    {
        // entranceAt is null while the scene loads. Only decorations that appear later raise dust.
        foreach (var decoration in Decorations)
            if (IsNew(decoration.MinLevel)) AddDecoration(decoration, showDust: entranceAt != null);
        foreach (var (minLevel, name, x) in WallHangings)
            if (IsNew(minLevel)) AddWallHanging(name, x);
        foreach (var resident in Residents)
        {
            if (!IsNew(resident.MinLevel)) continue;
            var position = CampSite.At(resident.X, resident.Y);
            var template = getResidentTemplateByLook(resident.Look);
            residents.Add(new CampNpc(root, template, position, resident.Look, showMark: false, shadowSprite, entranceAt ?? Instant.LongAgo));
        }
        addedUpToLevel = Math.Max(addedUpToLevel, campLevel);

        bool IsNew(int minLevel) => minLevel > addedUpToLevel && minLevel <= campLevel;
    }

    /// <summary>Names of all sprites that the decorations use.</summary>
    public static IEnumerable<string> SpriteNames =>
        Decorations.Select(static d => d.Name).Concat(WallHangings.Select(static h => h.Name)).Distinct().Select(static name => "camp-" + name);

    public void Update(Instant now)
    {
        foreach (var resident in residents) resident.Update(now, hasNews: false);
        // Lamps light up the cave around them.
        foreach (var (position, owner) in lamps)
            if (owner.IsActive) FieldEmissive.Add(position.X, position.Y, LamplightColor, LampLightStrength);
        // A wall hanging disappears when the player digs away the wall behind one of its ends.
        if (GameField.Instance?.World is not { } world) return;
        foreach (var (group, left, right) in wallHangings) group.IsActive = world.IsSolid(left.X, left.Y) && world.IsSolid(right.X, right.Y);
    }

    public void AddBlockers()
    {
        foreach (var decoration in Decorations)
        {
            if (decoration.MinLevel > addedUpToLevel || decoration.BlockedAreaHalfWidth <= 0) continue;
            var center = CampSite.At(decoration.X, decoration.Y + FootToBlockedAreaCenterYCells);
            CampBlockers.Add(center, decoration.BlockedAreaHalfWidth, BlockedAreaHalfDepthCells);
        }
        foreach (var resident in residents) CampBlockers.Add(resident.Foot, ResidentBlockedHalfWidthCells, BlockedAreaHalfDepthCells);
    }

    private void AddDecoration(Decoration decoration, bool showDust)
    {
        if (AtlasManager.Instance.Find("camp-" + decoration.Name) is not { } sprite) return;
        var position = CampSite.At(decoration.X, decoration.Y);
        // Sprites that reach below their anchor lie flat on the ground, like rugs. Figures are drawn over them.
        var isFlat = sprite.Bounds.Bottom < -0.1f;
        var group = AddGroup(root, decoration.Name, position, isFlat ? FlatSpriteDrawOrder : DrawOrders.Figures);
        if (!isFlat && sprite.Size.Y >= MinHeightForShadowCells) group.AddShadow(shadowSprite, 0.88f * sprite.Size.X, 0.32f * sprite.Size.X);
        group.AddPart("Art", sprite, order: 1);
        if (decoration.Name == "lamp-post") lamps.Add((position + PostFootToLamp, group));
        if (showDust) FieldFx.Instance?.Puff(position, size: 0.7f, count: 3, DustColor);
    }

    /// <summary>Hangs a sprite on the wall behind the camp. Its upper edge is at the top of the wall.</summary>
    private void AddWallHanging(string name, float x)
    {
        if (AtlasManager.Instance.Find("camp-" + name) is not { } sprite) return;
        var foot = CampSite.At(x, CenterToBackWallCells);
        // Objects farther down are drawn later. This small distance puts the hanging in front of the wall.
        var group = AddGroup(root, name, foot - new Vector2(0, 0.02f));
        group.AddPart("Art", sprite, order: 1).MoveTo(0, GameUnits.WallHeightCells);
        // A string of lamps gives light in three positions, a little below the top of the wall.
        if (name == "lamp-string")
            for (var i = -1; i <= 1; i++) lamps.Add((foot + new Vector2(0.7f * i, GameUnits.WallHeightCells - 0.3f), group));
        // Remember the wall cells behind both ends (0.1 cells inside of them), because the hanging disappears when the player digs one of them away.
        var toEnd = new Vector2(sprite.Size.X / 2 - 0.1f, 0);
        wallHangings.Add((group, CellPos.FromPoint(foot - toEnd), CellPos.FromPoint(foot + toEnd)));
    }

    private readonly record struct Decoration(int MinLevel, string Name, float X, float Y, float BlockedAreaHalfWidth = 0);

    private readonly record struct Resident(int MinLevel, string Look, float X, float Y);
}
