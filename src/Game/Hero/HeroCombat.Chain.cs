namespace Lampwarren.Game.Hero;

// The blows of a combo.
public sealed partial class HeroCombat
{
    private static readonly Stage[] Chain =
    [
        new(0.517f, Hit: 0.267f, Link: 0.4f),
        new(0.6f, Hit: 0.3f, Link: 0.46f),
        new(0.62f, Hit: 0.29f, Link: 0.45f) { Spin = new Vector2(0.13f, 0.3f) },
        new(1, Hit: 0.62f, Link: 1) { Trail = new Vector2(0.3f, 0.66f), Ring = true },
    ];

    /// <summary>One blow, in seconds at the usual speed.</summary>
    /// <param name="Len">How long it lasts.</param>
    /// <param name="Hit">When it lands.</param>
    /// <param name="Link">From when on the next one may begin.</param>
    private readonly record struct Stage(float Len, float Hit, float Link)
    {
        /// <summary>From when to when the blade leaves a trail.</summary>
        public Vector2 Trail { get; init; } = new(Hit - 0.14f, Hit + 0.06f);

        /// <summary>From when to when the blade goes once around the hero; never when zero.</summary>
        public Vector2 Spin { get; init; }

        /// <summary>Sends a wave over the ground.</summary>
        public bool Ring { get; init; }
    }
}
