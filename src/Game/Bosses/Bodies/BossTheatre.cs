/*
 * Builds a theatre picture from a background, a boss stage and optional sparkles. Build fills the
 * two fields that Show and Clear use, so an instance must come from it. Show sets the background
 * and hands the boss to the stage, which Clear empties.
 */
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Motion;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>Picture of a small theatre with a boss on its stage.</summary>
public sealed class BossTheatre : UiElement
{
    public const float Width = 586;
    public const float Height = 420;

    /// <summary>Middle of each sparkle, measured from the upper left corner of the theatre, and its size.</summary>
    private static readonly (float X, float Y, float Size)[] Sparkles =
        [(233, 42, 32), (383, 33, 38), (473, 102, 38), (103, 132, 34), (498, 212, 24), (143, 232, 28)];

    private Image background = null!;
    private BossStage stage = null!;

    public static BossTheatre Build(bool hasSparkles = false)
    {
        var theatre = new BossTheatre();
        var whole = Layer("Theatre").Size(Width, Height).WithChildren(
            theatre.background = Icon(null, Width, Height).Pin(Align.MiddleCentre),
            (theatre.stage = TextureArea().AddComponent(new BossStage())).Pin(Align.LowerCentre, 0, 46, 500, 320));
        if (hasSparkles)
        {
            for (var i = 0; i < Sparkles.Length; i++)
            {
                var (x, y, size) = Sparkles[i];
                // Turns the middle into the upper left corner: (233, 42) with size 32 gives (217,
                // 26). The delays, 0 to 1.85, spread the sparkles over the period of 1.9.
                whole.WithChildren(AtlasIcon("boss-hit", size).WithComponent(new UiTwinkle { Period = 1.9f, Delay = 0.37f * i })
                    .Pin(Align.UpperLeft, x - size / 2, y - size / 2));
            }
        }
        return whole.AddComponent(theatre);
    }

    public void Show(string boss, bool isHard, bool isSilhouette)
    {
        background.Sprite = FindSprite(isHard ? "boss-stage-hard" : "boss-stage-normal");
        // The stage rebuilds its figure only for another id, otherwise it just changes the overlay
        // colour.
        stage.Show(boss, isSilhouette);
    }

    /// <summary>
    /// The background keeps its sprite.
    /// </summary>
    public void Clear() => stage.Hide();
}
