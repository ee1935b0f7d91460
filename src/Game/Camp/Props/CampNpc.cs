using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>Somebody who lives in the camp. He pops up when he moves in.</summary>
public sealed class CampNpc
{
    private const float PopSec = 0.55f;
    private const int BehindAll = -10000, OverAll = 30001;

    private static readonly string[] NotOfTheBody = ["Shadow", "Item", "Emoji", "Fx", "Sweat"];

    private readonly SceneObject rigHolder;
    private readonly SpriteView shadow;
    private readonly TextView? mark;
    private readonly Instant born;

    /// <param name="parent">What he is put under.</param>
    /// <param name="template">His figure.</param>
    /// <param name="foot">Where he stands.</param>
    /// <param name="name">For whoever looks at the scene.</param>
    /// <param name="showMark">Puts a "!" over him until he was spoken to.</param>
    /// <param name="circle">The shape of his shadow.</param>
    /// <param name="bornAt">When he pops up; long ago for somebody who was always there.</param>
    public CampNpc(SceneObject? parent, Template? template, Vector2 foot, string name, bool showMark, Sprite? circle, Instant bornAt)
    {
        (Foot, born) = (foot, bornAt);
        Root = Group(parent, "Npc_" + name, foot);
        shadow = Root.Part("Shadow", circle, BehindAll);
        shadow.Color = Color.Black.Fade(0.35f);
        rigHolder = new SceneObject("Rig", Root) { Position = new Vector2(0, -4 * Px) };
        if (template != null) Stand(template);
        if (showMark && FieldText.Instance != null)
        {
            mark = FieldText.MakeLabel(Root, "!", 40, Color.FromBytes(255, 226, 122));
            mark.Order = OverAll;
            mark.Object.IsActive = false;
        }
        ApplyScale(0);
    }

    public SceneObject Root { get; }

    public Vector2 Foot { get; }

    /// <summary>Has his full size.</summary>
    public bool Shown { get; private set; }

    /// <summary>How tall a figure's body is, without what it holds, in its own units; 0 when nothing of it can be seen.</summary>
    public static float RigHeight(SceneObject? rig)
    {
        if (rig?.GetInSelfOrChildren<RigView>() is not { } view) return 0;
        var (low, high) = (float.MaxValue, float.MinValue);
        foreach (var node in view.Player.Nodes)
        {
            if (!node.IsVisible || NotOfTheBody.Any(node.Name.Contains)) continue;
            var bounds = node.Bounds.Place(view.Object.WorldMatrix);
            (low, high) = (MathF.Min(low, bounds.Bottom), MathF.Max(high, bounds.Top));
        }
        return high <= low ? 0 : (high - low) / MathF.Max(MathF.Abs(rig.WorldScale.Y), 0.0001f);
    }

    public void Update(Instant time, bool talked)
    {
        var u = Math.Clamp((time - born) / PopSec, 0, 1);
        var shown = u >= 1;
        if (!shown || !Shown) ApplyScale(shown ? 1 : MathF.Max(PopIn(u), 0));
        Shown = shown;
        if (mark == null) return;
        mark.Object.IsActive = Shown && !talked;
        mark.Object.Position = new Vector2(0, (150 - 5 * time.GetWave(5)) * Px);
    }

    /// <summary>From 0 to 1, a little beyond on the way.</summary>
    private static float PopIn(float u)
    {
        var a = u - 1;
        return 1 + 2.9f * a * a * a + 1.9f * a * a;
    }

    private void Stand(Template template)
    {
        var figure = template.Create();
        var player = figure.GetInSelfOrChildren<RigView>()?.Player;
        foreach (var node in player?.Nodes ?? [])
            if (node.Name == "Shadow" || node.Name.StartsWith("Emoji") || node.Name.StartsWith("Sweat") || node.Name.StartsWith("Fx_"))
                node.IsActive = false;
        figure.GetOrAdd<RigSortOrder>();
        figure.GetOrAdd<RigEvents>();
        figure.SetParent(rigHolder);
        player?.Play("Idle", Rand.Looks.NextShare);
    }

    private void ApplyScale(float pop)
    {
        rigHolder.Scale = new Vector2(pop);
        shadow.Stretch(60 * Px * pop, 24 * Px * pop);
    }
}
