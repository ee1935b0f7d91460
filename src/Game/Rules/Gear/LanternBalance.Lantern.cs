using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

public static partial class LanternBalance
{
    /// <summary>The light and the power of one lantern. What the numbers of a power mean depends on the power.</summary>
    public sealed class Lantern(GearData gear, GearLanternData row)
    {
        public int Idx => row.idx;
        public string Id => gear.key;
        /// <summary>Korean name of the region that it belongs to; null for the camp.</summary>
        public string? Region { get; } = row.region.Length > 0 ? row.region : null;
        /// <summary>Its place in lists of lantern pictures.</summary>
        public int Art => row.art_no;

        /// <summary>Where the light begins to fade and where it ends, as the table has them.</summary>
        public float HtmlIn => row.light_in;
        public float HtmlOut => row.light_out;
        public bool Bright => row.bright != 0;
        public bool Dark => row.dark != 0;
        /// <summary>Colour of the light as text.</summary>
        public string Col { get; } = row.color.Length > 0 ? row.color : "#ffb860";

        public float AbChance => row.ab_chance;
        public float AbValue => row.ab_value;
        public int AbEvery => row.ab_every;
        public float AbTime => row.ab_time;
        public float AbRange => row.ab_range;
        public float AbValue2 => row.ab_value2;
        /// <summary>How well the hero keeps his feet on ice.</summary>
        public float AbGrip => row.ab_grip;

        public string Name => gear.name.Length > 0 ? gear.name : Id;
        public string Desc => gear.desc;
        public Color Color => Color.Parse(Col, Amber);

        /// <summary>What the power does: descriptions read "title: effect".</summary>
        public string Effect
        {
            get
            {
                var colon = Id == Basic ? 0 : Desc.IndexOf(':');
                return colon > 0 ? Desc[(colon + 1)..].Trim() : Desc;
            }
        }

        /// <summary>The light's radii in design pixels.</summary>
        public float In => HtmlIn - InShift;
        public float Out => HtmlOut - OutShift;

        /// <summary>How far it shines; the first lantern is 100.</summary>
        public int Score => (int)MathF.Round(Of(Basic) is { Out: > 0 } basic ? Out / basic.Out * 100 : Out);
    }
}
