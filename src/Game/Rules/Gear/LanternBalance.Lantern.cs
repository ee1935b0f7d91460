using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

public static partial class LanternBalance
{
    /// <summary>
    /// One kind of lantern: its light and its power. The members that begin with Ab are the numbers of the power; their meaning
    /// differs from power to power. Lengths are in design pixels.
    /// </summary>
    public sealed class Lantern(GearData gear, GearLanternData row)
    {
        public int Idx => row.idx;
        public string Id => gear.key;
        /// <summary>Korean name of the region under which the lantern workbench lists the lantern, null for the camp.</summary>
        public string? Region { get; } = row.region.Length > 0 ? row.region : null;
        /// <summary>Index of its sprite in the list of lantern sprites.</summary>
        public int Art => row.art_no;

        /// <summary>Radii of the light in the table. In the game, the light is smaller: see In and Out.</summary>
        public float HtmlIn => row.light_in;
        public float HtmlOut => row.light_out;
        /// <summary>Whether the table marks the lantern as bright or dark. The game doesn't use these marks.</summary>
        public bool Bright => row.bright != 0;
        public bool Dark => row.dark != 0;
        /// <summary>Colour of the light, written like "#ffb860".</summary>
        public string Col { get; } = row.color.Length > 0 ? row.color : "#ffb860";

        public float AbChance => row.ab_chance;
        public float AbValue => row.ab_value;
        public int AbEvery => row.ab_every;
        public float AbTime => row.ab_time;
        public float AbRange => row.ab_range;
        public float AbValue2 => row.ab_value2;
        /// <summary>Grip on ice, from 0 (none) to 1. The hero starts and stops 1 + 4 × grip times as fast as without the lantern.</summary>
        public float AbGrip => row.ab_grip;

        public string Name => gear.name.Length > 0 ? gear.name : Id;
        public string Desc => gear.desc;
        public Color Color => Color.Parse(Col, DefaultLightColor);

        /// <summary>Description of the power alone. In the table it comes after a title and a colon.</summary>
        public string Effect
        {
            get
            {
                var colon = Id == Basic ? 0 : Desc.IndexOf(':');
                return colon > 0 ? Desc[(colon + 1)..].Trim() : Desc;
            }
        }

        /// <summary>Radii at which the light begins to fade and ends in the game.</summary>
        public float In => HtmlIn - InShift;
        public float Out => HtmlOut - OutShift;

        /// <summary>Reach of the light in per cent of the first lantern's.</summary>
        public int Score => (int)MathF.Round(Of(Basic) is { Out: > 0 } basic ? Out / basic.Out * 100 : Out);
    }
}
