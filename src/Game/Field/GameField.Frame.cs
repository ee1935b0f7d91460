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

// The work of each frame, and saving when the player leaves.
public sealed partial class GameField
{
    /// <summary>Teleport moves the hero from a blocked cell to an open one that is at most this many cells away.</summary>
    private const int OpenPositionSearchRadiusCells = 4;

    /// <summary>Moves the hero to a position, or to the nearest open cell when it's blocked. A position outside the world leads home.</summary>
    public void Teleport(Vector2 position)
    {
        if (Hero == null || World == null) return;
        if (!WorldGenerator.InWorld(position)) position = HomeSpot;
        Hero.Teleport(FindNearestOpenPosition(position));
        Sight?.ForceUpdate();
        Save?.MarkDirty();
    }

    protected override void OnUpdate()
    {
        GameMusic.Want(ChooseMusic());
        PauseForPopups();
        if (Frozen) return;
        var dt = Clock.DeltaSeconds;
        var heroPosition = Hero?.Object.WorldPosition;
        if (heroPosition != null) Flow?.Update(heroPosition.Value, dt); // Flow leads monsters to the hero.
        Mana.Tick(dt);
        if (heroPosition != null) UpdateCurrentAndVisitedRegions(heroPosition.Value);
        Save?.Tick(this);
        if (heroPosition != null) Sight?.Update(heroPosition.Value, dt);
    }

    protected override void OnPause(bool paused)
    {
        if (paused) FinishLootFlightsAndSave();
    }

    protected override void OnQuit() => FinishLootFlightsAndSave();

    private string? ChooseMusic()
    {
        if (IntroComic.Playing) return "camp";
        if (BossStory.Playing) return BossBalance.Get(BossStory.PlayingId)?.Region ?? "camp";
        var fight = BossFight.Instance;
        return GameMusic.Pick(Region.Id, fight?.MusicBossId, BossFight.Fighting, fight is { MusicHard: true });
    }

    private void PauseForPopups()
    {
        // An open screen stops time. In the camp, except in a boss fight, time goes on, but the hero can't start anything.
        var open = PopupManager.Instance.IsAnyOpen;
        HoldAct = open && !BossFight.Fighting && Hero != null && InCampArea(Hero.Object.WorldPosition);
        Clock.TimeScale = open && !HoldAct ? 0 : 1;
    }

    private void UpdateCurrentAndVisitedRegions(Vector2 heroPosition)
    {
        var cell = CellPos.FromPoint(heroPosition);
        var id = World!.Generator.RegionAt(cell.X, cell.Y);
        if (id == Region.Id) return;
        Region = WorldRegions.Get(id);
        if (id == RegionId.Camp || !UserDataManager.Instance.IsLoaded) return;
        var visited = UserDataManager.Instance.Data.Camp.Regions;
        if (visited.Contains(Region.Key)) return;
        visited.Add(Region.Key);
        Save?.MarkDirty();
    }

    private Vector2 FindNearestOpenPosition(Vector2 position)
    {
        var center = CellPos.FromPoint(position);
        if (!World!.Blocks(center.X, center.Y)) return position;
        for (var radius = 1; radius <= OpenPositionSearchRadiusCells; radius++)
        {
            // Only the edge of the square is new, because the smaller squares had no open cell. But searching all of it takes less code.
            var (nearest, leastDistance) = (position, float.MaxValue);
            for (var y = center.Y - radius; y <= center.Y + radius; y++)
            {
                for (var x = center.X - radius; x <= center.X + radius; x++)
                {
                    if (World.Blocks(x, y)) continue;
                    var cellCenter = new CellPos(x, y).Center;
                    var distance = Vector2.DistanceSquared(cellCenter, position);
                    if (distance < leastDistance) (nearest, leastDistance) = (cellCenter, distance);
                }
            }
            if (leastDistance < float.MaxValue) return nearest;
        }
        return position;
    }

    /// <summary>Puts the rewards that are still flying into the bag, then writes the save.</summary>
    private void FinishLootFlightsAndSave()
    {
        if (Save == null) return;
        HudMatFly.Instance?.LandAll();
        FieldLootShow.Instance?.LandAll();
        drops?.LandFlies();
        Save.Write(this);
    }
}
