using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// From the field into the record and back.
public sealed partial class CaveSave
{
    private bool placed;

    /// <summary>The hero is again where and how he was; he stands at home before.</summary>
    public void RestoreHero(GameField field)
    {
        if (isAnotherCave) ForgetBlockedPlaces(field);
        PlaceHero(field);
        if (Data.Hp > 0) field.HeroHealth?.Restore(Data.Hp, Data.HpLack);
        if (Data.Mp >= 0) field.Mana.Cur = MathF.Min(Data.Mp, field.Mana.Max);
    }

    /// <summary>Puts back what lay on the ground, once the shrines have opened their gates again: it would be moved out of a closed one.</summary>
    public void PlaceDrops(GameField field)
    {
        if (field.Drops is not { } drops) return;
        foreach (var drop in Data.Drops)
        {
            var at = new Vector2(drop.X, drop.Y);
            if (!WorldGenerator.InWorld(at)) at = field.HomeSpot;
            if (drop.Gear != null) drops.RestoreGear(drop.Gear, at, drop.Laid);
            else drops.Restore(drop.K, drop.N, at, drop.Laid);
        }
    }

    /// <summary>Puts the hero back, unless he is. Who was left in a gate can only stand there once the shrines have opened it again.</summary>
    public void PlaceHero(GameField field)
    {
        var spot = new Vector2(Data.HeroX, Data.HeroY);
        if (placed || field.Hero == null || !Data.HasHero || !WorldGenerator.InWorld(spot)) return;
        var cell = CellPos.FromPoint(spot);
        placed = field.World?.Blocks(cell.X, cell.Y) == false;
        if (placed) field.Hero.Object.WorldPosition = RoundToFree(spot, field);
    }

    /// <summary>
    /// Removes the places on the map where the hero's body doesn't fit into the new cave. Otherwise the player would pay for a journey
    /// that ends in rock.
    /// </summary>
    private static void ForgetBlockedPlaces(GameField field)
    {
        if (field is not { Hero: { } hero, World: { } world } || !UserDataManager.Instance.IsLoaded) return;
        var places = UserDataManager.Instance.Data.Camp.Waypoints;
        for (var i = 0; i < places.Count; i++)
            if (places[i] is { } place && world.Touches(new Vector2(place.X, place.Y), hero.BodyRadius)) places[i] = null;
    }

    /// <summary>Writes when it's time to; the disk doesn't hold up the frame.</summary>
    public void Tick(GameField field)
    {
        var elapsed = Clock.RealTime - last;
        if (elapsed < MaxGap && !((dirty || UserDataManager.Instance.ShouldRetrySoon) && elapsed >= MinGap)) return;
        Begin();
        if (CanWrite(field)) UserDataManager.Instance.SaveInBackground();
    }

    /// <summary>Writes now what has changed, and returns when the file stands.</summary>
    public void Write(GameField field)
    {
        Begin();
        if (CanWrite(field)) UserDataManager.Instance.SaveIfChanged();
    }

    /// <summary>
    /// Brings the record up to date. Every write of the save does so first, whoever asks for it: a new bag must never be
    /// stored beside old walls.
    /// </summary>
    public void Take(GameField field)
    {
        if (!CanWrite(field)) return;
        Data.V = CaveData.Version;
        TakeBrokenCells(field.World!);
        field.Sight?.WriteTo(Data.Seen);
        var spot = field.Hero?.Object.WorldPosition ?? field.HomeSpot;
        if (field.Shrines is { } shrines && shrines.CutHome(out var home)) spot = home;
        if (field.Hero != null)
        {
            Data.HasHero = true;
            var rounded = RoundToFree(spot, field);
            (Data.HeroX, Data.HeroY) = (rounded.X, rounded.Y);
        }
        if (field.HeroHealth is { } health) (Data.Hp, Data.HpLack) = (health.Exact, health.Lack);
        Data.Mp = field.Mana.Cur;
        if (field.Drops != null) TakeDrops(field.Drops, spot);
    }

    private static bool CanWrite(GameField field) => UserDataManager.Instance.IsLoaded && field.World != null;

    private static float Round(float v) => MathF.Round(v * 100) / 100;

    /// <summary>
    /// Rounds the hero's position to hundredths of a cell, but never into a wall or pool. On ice, a body that touches a wall can't move
    /// along it.
    /// </summary>
    private static Vector2 RoundToFree(Vector2 spot, GameField field)
    {
        var nearest = new Vector2(Round(spot.X), Round(spot.Y));
        if (!Touches(nearest)) return nearest;
        var best = nearest;
        var bestDistance = float.MaxValue;
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                var beside = new Vector2(Round(nearest.X + x * 0.01f), Round(nearest.Y + y * 0.01f));
                var distance = Vector2.Distance(beside, spot);
                if (distance < bestDistance && !Touches(beside)) (best, bestDistance) = (beside, distance);
            }
        }
        return best;

        bool Touches(Vector2 point) => field.World!.Touches(point, field.Hero!.BodyRadius);
    }

    /// <summary>
    /// Notes which cells are broken. The list stays as it is while it contains the same cells: gates that open again at the start only
    /// change their order, and a changed save would count as played.
    /// </summary>
    private void TakeBrokenCells(WorldGrid world)
    {
        var cells = world.BrokenCells;
        if (cells.Count == Data.Broke.Count && Data.Broke.TrueForAll(key => world.IsBroken(key % WorldGrid.KeyCells, key / WorldGrid.KeyCells)))
            return;
        Data.Broke.Clear();
        Data.Broke.AddRange(cells);
    }

    private void Begin()
    {
        dirty = false;
        last = Clock.RealTime;
    }

    private void TakeDrops(FieldDrops drops, Vector2 hero)
    {
        Data.Drops.Clear();
        foreach (var drop in drops.All) Put(drop, drop.Pos);
        // What flies to the bag is in neither: its source is gone from the record already.
        foreach (var drop in drops.Flying) Put(drop, hero);
    }

    private void Put(Drop drop, Vector2 at) => Data.Drops.Add(new CaveDrop
    {
        K = drop.Key, N = drop.N, X = Round(at.X), Y = Round(at.Y), Gear = drop.Gear, Laid = drop.Laid,
    });
}
