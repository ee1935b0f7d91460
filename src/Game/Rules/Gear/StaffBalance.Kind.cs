using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

public static partial class StaffBalance
{
    public sealed class Kind(GearData gear, GearStaffData? staff)
    {
        public int Idx { get; } = gear.idx;
        public string Id { get; } = gear.key;
        public string Name { get; } = gear.name;
        public string Desc { get; } = gear.desc;
        /// <summary>Name of the spell in the player's language.</summary>
        public string? Spell { get; } = staff?.spell;
        /// <summary>Mana that one spell costs.</summary>
        public int Cost { get; } = staff?.mana ?? DefaultManaCost;
    }
}
