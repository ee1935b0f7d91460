using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Pets;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows every pet at rest, walking and attacking, at game size and twice as large.</summary>
internal sealed class PetSheet : Sheet
{
    private const float DotPx = 2, PauseSeconds = 1.4f;
    private static readonly string[] Pets = ["sprout", "carrot", "thorn", "horn", "sandwing", "frostcrown"];

    protected override void Paint(BossPaint paint, float time)
    {
        var on = paint.Floor;
        for (var i = 0; i < Pets.Length; i++)
        {
            var y = Height - (i + 0.75f) * Height / Pets.Length;
            on.Text(Pets[i], 50, y - 20, 18, Color.White);
            for (var act = 0; act < 3; act++)
            {
                var secondsSinceAttack = act == 2 ? time % PauseSeconds : 99;
                var sprite = PixelPets.FrameFor(Pets[i], secondsSinceAttack, act == 1, new Instant(time), new Instant(time), i)!;
                Put(on, sprite, 90 + 240 * act, y + 90, DotPx);
                Put(on, sprite, 150 + 240 * act, y - 30, 2 * DotPx);
            }
        }
    }

    private static void Put(BossPaint.Layer on, Sprite sprite, float x, float y, float dot)
    {
        on.Oval(x, y, 11 * dot, 3 * dot, BossPaint.C("#00000050"));
        // The pivot is at the feet. The row of pixels below it lies on the ground.
        on.Sprite(sprite, x, y, sprite.Area.Width * dot, Color.White, 0, 0.5f, sprite.Pivot.Y / sprite.Area.Height);
    }
}
