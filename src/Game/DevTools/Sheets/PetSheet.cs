using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Pets;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows every pet at rest, walking and attacking, at game size and twice as large.</summary>
internal sealed class PetSheet : ArtSheet
{
    private const float PxPerArtPixel = 2, AttackIntervalSeconds = 1.4f;
    private static readonly string[] Pets = ["sprout", "carrot", "thorn", "horn", "sandwing", "frostcrown"];

    protected override void Paint(BossPaint paint, float time)
    {
        var layer = paint.Floor;
        for (var i = 0; i < Pets.Length; i++)
        {
            var y = HeightPx - (i + 0.75f) * HeightPx / Pets.Length;
            layer.Text(Pets[i], 50, y - 20, 18, Color.White);
            for (var column = 0; column < 3; column++)
            {
                // The columns show the pet at rest, walking and attacking.
                const float LongAgo = 99;
                var (isWalking, isAttacking) = (column == 1, column == 2);
                var secondsSinceAttack = isAttacking ? time % AttackIntervalSeconds : LongAgo;
                var sprite = PixelPets.FrameFor(Pets[i], secondsSinceAttack, isWalking, timeWalked: new Instant(time), time: new Instant(time), seed: i)!;
                DrawPet(layer, sprite, 90 + 240 * column, y + 90, PxPerArtPixel);
                DrawPet(layer, sprite, 150 + 240 * column, y - 30, 2 * PxPerArtPixel);
            }
        }
    }

    private static void DrawPet(BossPaint.Layer layer, Sprite sprite, float x, float y, float pxPerArtPixel)
    {
        layer.Oval(x, y, 11 * pxPerArtPixel, 3 * pxPerArtPixel, BossPaint.C("#00000050"));
        // Put the sprite's pivot, which is at the pet's feet, at (x, y).
        layer.Sprite(sprite, x, y, sprite.Area.Width * pxPerArtPixel, Color.White, rotation: 0, anchorX: 0.5f, sprite.PivotPx.Y / sprite.Area.Height);
    }
}
