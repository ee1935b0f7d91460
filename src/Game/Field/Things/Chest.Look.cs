/*
 * Builds a chest's sprites and keeps them in step with its state. CreateObject calls CreateSprites
 * once Root exists, which stores the views that the other methods change. ShowOpenOrClosed must
 * run again when Open changes, while UpdateFlash runs in each Step, hides a guarded chest and
 * fades the flash that Hit starts.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Field.Things;

// How a chest looks.
public sealed partial class Chest
{
    private const float ChestWidthPx = 64, BarrelHeightPx = 62, DenChestScale = 1.45f, GlowWidthPx = 120;

    private static readonly Color GlowColor = Gold.WithAlpha(136 / 255f);
    private static readonly Color SplinterColor = Color.FromBytes(122, 79, 48);

    private SpriteView? art, whiteOverlay, glow;
    private float flashStrength;

    protected override string Name => Kind == Barrel ? "Barrel" : "Chest";

    protected override void CreateSprites(SceneObject root)
    {
        if (Kind == DenOrBossChest)
        {
            // The root's scale also enlarges the parts: the art of a chest becomes 64 × 1.45 =
            // 92.8 design pixels wide, and the glow 174.
            root.Scale = new Vector2(DenChestScale);
            glow = AddPart(root, "Glow", order: -1, FxSprites.SoftGlow);
            glow.Color = GlowColor;
            glow.Object.Position = new Vector2(0, 24 * CellsPerPx);
            glow.Object.Scale = new Vector2(GlowWidthPx * CellsPerPx / FxSprites.SoftGlow.Size.X);
        }
        AddShadow(root, radius: Kind == Barrel ? 24 : 30);
        art = AddPart(root, "Art", order: 1, sprite: null);
        whiteOverlay = AddPart(root, "Flash", order: 2, sprite: null);
        whiteOverlay.Material = Material.Additive;
        whiteOverlay.IsEnabled = false;
        ShowOpenOrClosed();
    }

    private void ShowOpenOrClosed()
    {
        // BreakOpen calls this after OnOpen, which may already have removed the chest.
        if (Root is not { IsAlive: true }) return;
        if (glow != null) glow.IsEnabled = !Open;
        var isBarrel = Kind == Barrel;
        // Only a flat heap of splinters is left of an open barrel.
        if (isBarrel && Open)
        {
            var circle = FxSprites.Circle;
            art!.Sprite = circle;
            art.Color = SplinterColor;
            // Without a sprite the overlay draws nothing, so the last hit's flash doesn't show a
            // whole barrel over the heap.
            whiteOverlay!.Sprite = null;
            art.Object.Scale = new Vector2(44, 18) * CellsPerPx / circle.Size;
            art.Object.Position = new Vector2(0, 6 * CellsPerPx);
            return;
        }
        var sprite = FindSprite(isBarrel ? "BG_Decor_Barrel1" : $"chest-{Skin}-{(Open ? "open" : "closed")}-64");
        // Chests are fitted by width and barrels by height, with one scale for both axes to keep
        // their proportions. A missing sprite has no size to divide by, so it gets 1.
        var scale = sprite == null ? 1 : CellsPerPx * (isBarrel ? BarrelHeightPx / sprite.Size.Y : ChestWidthPx / sprite.Size.X);
        // The white overlay covers the chest and flashes when the hero hits it, so both have the same shape.
        foreach (var view in (ReadOnlySpan<SpriteView>)[art!, whiteOverlay!])
        {
            view.Sprite = sprite;
            view.Object.Scale = new Vector2(scale);
            view.Object.Position = new Vector2(0, -6 * CellsPerPx);
        }
    }

    private void UpdateFlash(float dt)
    {
        Root!.IsActive = Shown || Open;
        if (!Root.IsActive) return;
        // Hit sets the strength to 1, so a flash lasts 1/6 second.
        flashStrength = MathF.Max(flashStrength - 6 * dt, 0);
        whiteOverlay!.IsEnabled = flashStrength > 0;
        whiteOverlay.Color = Color.White.WithAlpha(flashStrength);
    }
}
