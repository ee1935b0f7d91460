using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// Makes the tables from the authored files and offers them to the asset loader. Each kind of gear has one file that
/// holds all of a piece, its recipe and its powers included; the rows part into their tables here.
/// </summary>
internal static partial class TableFiles
{
    public static void Register()
    {
        var read = new Lazy<Dictionary<Type, TableBase>>(Read);
        Add<Local>();
        Add<Gear>();
        Add<GearAcc>();
        Add<GearCraft>();
        Add<GearLantern>();
        Add<GearStaff>();

        void Add<T>() => AssetLoader.Add("Table/" + typeof(T).Name, () => read.Value[typeof(T)], TableManager.TableLabel);
    }

    private static Dictionary<Type, TableBase> Read()
    {
        var (local, gear, acc, craft, lantern, staff) =
            (new Local(), new Gear(), new GearAcc(), new GearCraft(), new GearLantern(), new GearStaff());
        foreach (var file in TsvFile.In("Texts/"))
            foreach (var row in file.Rows) local.ListData.Add(TextOf(row));
        local.Load();
        foreach (var file in TsvFile.In("Tables/"))
        {
            var kind = file.Name["Tables/".Length..];
            foreach (var row in file.Rows)
            {
                gear.ListData.Add(GearOf(row, kind, local));
                if (row.Text("mats").Length > 0) craft.ListData.Add(CraftOf(row));
                if (kind == "acc") acc.ListData.Add(AccOf(row, local));
                if (kind == "lantern") lantern.ListData.Add(LanternOf(row));
                if (kind == "staff") staff.ListData.Add(StaffOf(row, local));
            }
        }
        return new()
        {
            [typeof(Local)] = local,
            [typeof(Gear)] = gear,
            [typeof(GearAcc)] = acc,
            [typeof(GearCraft)] = craft,
            [typeof(GearLantern)] = lantern,
            [typeof(GearStaff)] = staff,
        };
    }
}
