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
        var cell = CellPos.Of(spot);
        placed = field.World?.Blocks(cell.X, cell.Y) == false;
        if (placed) field.Hero.Object.WorldPosition = spot;
    }

    /// <summary>Writes when it's time to; the disk doesn't hold up the frame.</summary>
    public void Tick(GameField field)
    {
        var elapsed = Clock.RealTime - last;
        if (elapsed < MaxGap && !((dirty || UserDataManager.Instance.InDoubt) && elapsed >= MinGap)) return;
        Begin();
        if (CanWrite(field)) UserDataManager.Instance.SaveInBackground();
    }

    /// <summary>Writes now what has changed, and returns when the file stands.</summary>
    public void Write(GameField field)
    {
        Begin();
        if (CanWrite(field)) UserDataManager.Instance.SaveChanges();
    }

    /// <summary>
    /// Brings the record up to date. Every write of the save does so first, whoever asks for it: a new bag must never be
    /// stored beside old walls.
    /// </summary>
    public void Take(GameField field)
    {
        if (!CanWrite(field)) return;
        Data.V = CaveData.Version;
        Data.Broke.Clear();
        Data.Broke.AddRange(field.World!.BrokenCells);
        field.Sight?.WriteTo(Data.Seen);
        var spot = field.Hero?.Object.WorldPosition ?? field.HomeSpot;
        if (field.Shrines is { } shrines && shrines.CutHome(out var home)) spot = home;
        if (field.Hero != null)
        {
            Data.HasHero = true;
            Data.HeroX = Round(spot.X);
            Data.HeroY = Round(spot.Y);
        }
        if (field.HeroHealth is { } health) (Data.Hp, Data.HpLack) = (health.Exact, health.Lack);
        Data.Mp = field.Mana.Cur;
        if (field.Drops != null) TakeDrops(field.Drops, spot);
    }

    private static bool CanWrite(GameField field) => UserDataManager.Instance.IsLoaded && field.World != null;

    private static float Round(float v) => MathF.Round(v * 100) / 100;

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
