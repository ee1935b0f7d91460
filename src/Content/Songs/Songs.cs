using Lampwarren.Content.Music;

namespace Lampwarren.Content.Songs;

/// <summary>
/// The music of the camp, the regions and the bosses. The melody of each song begins with a question and an answer. A contrasting
/// part follows, and at the end the first melody returns.
/// </summary>
public static partial class Songs
{
    public static readonly Song[] All =
        [CreateCampSong(), CreateMossSong(), CreateHiveSong(), CreateDesertSong(), CreateIceSong(), CreateCrystalSong(), CreateHellSong(),
            CreateBossSong(), CreateQueenSong(), CreateTwinsHardDifficultySong()];
}
