using Lampwarren.Content.Music;

namespace Lampwarren.Content.Songs;

/// <summary>
/// The music of camp, regions and bosses. Every song has a question, an answer, a different view, and comes home.
/// </summary>
public static partial class Songs
{
    public static readonly Song[] All =
        [Camp(), Moss(), Hive(), Desert(), Ice(), Crystal(), Hell(), Boss(), BossQueen(), BossTwinsHard()];
}
