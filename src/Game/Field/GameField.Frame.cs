using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// What happens in each frame, and when the player leaves.
public sealed partial class GameField
{
    private const int TeleportRings = 4;

    /// <summary>Puts the hero there, or into the nearest open cell when the place is taken. Outside the world there is only home.</summary>
    public void Teleport(Vector2 p)
    {
        if (Hero == null || World == null) return;
        if (!WorldGenerator.InWorld(p)) p = HomeSpot;
        Hero.Teleport(NearestOpen(p));
        Sight?.ForceUpdate();
        Save?.MarkDirty();
    }

    protected override void OnUpdate()
    {
        GameMusic.Want(WantedMusic());
        PauseForPopups();
        if (Frozen) return;
        var dt = Clock.Delta;
        var hero = Hero?.Object.WorldPosition;
        if (hero != null) Flow?.Update(hero.Value, dt);
        Mana.Tick(dt);
        if (hero != null) TrackRegion(hero.Value);
        Save?.Tick(this);
        if (hero != null) Sight?.Update(hero.Value, dt);
    }

    protected override void OnPause(bool paused)
    {
        if (paused) Leave();
    }

    protected override void OnQuit() => Leave();

    private string? WantedMusic()
    {
        if (IntroComic.Playing) return "camp";
        if (BossStory.Playing) return BossBalance.Get(BossStory.PlayingId)?.Region ?? "camp";
        var fight = BossFight.Instance;
        return GameMusic.Pick(Region.Id, fight?.MusicBossId, BossFight.Fighting, fight is { MusicHard: true });
    }

    /// <summary>
    /// A screen in the camp lets the field run but keeps the hero from beginning anything; anywhere else, and in a fight,
    /// time stands still.
    /// </summary>
    private void PauseForPopups()
    {
        var open = PopupManager.Instance.IsAnyOpen;
        HoldAct = open && !BossFight.Fighting && Hero != null && InCampArea(Hero.Object.WorldPosition);
        Clock.TimeScale = open && !HoldAct ? 0 : 1;
    }

    private void TrackRegion(Vector2 hero)
    {
        var cell = CellPos.FromPoint(hero);
        var id = World!.Generator.RegionAt(cell.X, cell.Y);
        if (id == Region.Id) return;
        Region = WorldRegions.Get(id);
        if (id == RegionId.Camp || !UserDataManager.Instance.IsLoaded) return;
        var visited = UserDataManager.Instance.Data.Camp.Regions;
        if (visited.Contains(Region.Key)) return;
        visited.Add(Region.Key);
        Save?.MarkDirty();
    }

    private Vector2 NearestOpen(Vector2 p)
    {
        var center = CellPos.FromPoint(p);
        if (!World!.Blocks(center.X, center.Y)) return p;
        for (var ring = 1; ring <= TeleportRings; ring++)
        {
            var (best, least) = (p, float.MaxValue);
            for (var y = center.Y - ring; y <= center.Y + ring; y++)
            {
                for (var x = center.X - ring; x <= center.X + ring; x++)
                {
                    if (World.Blocks(x, y)) continue;
                    var middle = new CellPos(x, y).Center;
                    var away = Vector2.DistanceSquared(middle, p);
                    if (away < least) (best, least) = (middle, away);
                }
            }
            if (least < float.MaxValue) return best;
        }
        return p;
    }

    /// <summary>What still flies lands, and everything is written.</summary>
    private void Leave()
    {
        if (Save == null) return;
        HudMatFly.Instance?.LandAll();
        FieldLootShow.Instance?.LandAll();
        drops?.LandFlies();
        Save.Write(this);
    }
}
