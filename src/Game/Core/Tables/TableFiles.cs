using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// Creates the tables from the authored files. Each kind of gear has one file with all data of its pieces, including recipes and powers.
/// Here the columns of each row are distributed to several tables.
/// </summary>
internal static partial class TableFiles
{
    /// <summary>Makes the tables known to the asset loader. The files are only read when the first table is loaded.</summary>
    public static void Register()
    {
        var read = new Lazy<Dictionary<Type, TableBase>>(ReadAllTables);
        Add<Local>();
        Add<Gear>();
        Add<GearAcc>();
        Add<GearCraft>();
        Add<GearLantern>();
        Add<GearStaff>();

        void Add<T>() => AssetLoader.Add("Table/" + typeof(T).Name, () => read.Value[typeof(T)], TableManager.TableLabel);
    }

    private static Dictionary<Type, TableBase> ReadAllTables()
    {
        var (local, gear, acc, craft, lantern, staff) =
            (new Local(), new Gear(), new GearAcc(), new GearCraft(), new GearLantern(), new GearStaff());
        foreach (var file in TsvFile.ReadFolder("Texts/"))
            foreach (var row in file.Rows) local.ListData.Add(CreateText(row));
        local.Load();
        foreach (var file in TsvFile.ReadFolder("Tables/"))
        {
            var kind = file.Name["Tables/".Length..];
            foreach (var row in file.Rows)
            {
                gear.ListData.Add(CreateGear(row, kind, local));
                if (row.GetText("mats").Length > 0) craft.ListData.Add(CreateRecipe(row));
                if (kind == "acc") acc.ListData.Add(CreateAccessory(row, local));
                if (kind == "lantern") lantern.ListData.Add(CreateLantern(row));
                if (kind == "staff") staff.ListData.Add(CreateStaff(row, local));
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
