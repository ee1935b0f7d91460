using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

public static partial class StaffBalance
{
    /// <summary>One kind of staff.</summary>
    public sealed class Kind(GearData gear, GearStaffData? staff)
    {
        public int Idx { get; } = gear.idx;
        public string Id { get; } = gear.key;
        public string Name { get; } = gear.name;
        public string Desc { get; } = gear.desc;
        /// <summary>The spell's name, as shown to the player.</summary>
        public string? Spell { get; } = staff?.spell;
        /// <summary>Mana of one spell.</summary>
        public int Cost { get; } = staff?.mana ?? DefaultCost;
    }
}
