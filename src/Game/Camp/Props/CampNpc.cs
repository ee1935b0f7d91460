using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>A resident of the camp. New residents pop up: they grow from nothing to their full size.</summary>
public sealed class CampNpc
{
    private const float PopInSeconds = 0.55f;
    private const int ShadowOrder = -10000;
    private const int ExclamationMarkOrder = 30001;

    /// <summary>Parts of a figure that don't count for its height. A part is recognised if its name contains one of these words.</summary>
    private static readonly string[] NodesOutsideBody = ["Shadow", "Item", "Emoji", "Fx", "Sweat"];

    private readonly SceneObject rigHolder;
    private readonly SpriteView shadow;
    private readonly TextView? exclamationMark;
    private readonly Instant appearsAt;

    /// <param name="showMark">Adds a "!" above the figure's head, which is visible while the figure has news for the player.</param>
    /// <param name="appearsAt">Time at which the figure pops up. In the past for figures that are there from the start.</param>
    public CampNpc(SceneObject? parent, Template? template, Vector2 foot, string name, bool showMark, Sprite? shadowSprite, Instant appearsAt)
    {
        (Foot, this.appearsAt) = (foot, appearsAt);
        Root = AddGroup(parent, "Npc_" + name, foot);
        shadow = Root.AddPart("Shadow", shadowSprite, ShadowOrder);
        shadow.Color = Color.Black.Fade(0.35f);
        rigHolder = new SceneObject("Rig", Root) { Position = new Vector2(0, -4 * CellsPerPx) };
        if (template != null) AddFigure(template);
        if (showMark && FieldText.Instance != null)
        {
            exclamationMark = FieldText.MakeLabel(Root, "!", sizePx: 40, Color.FromBytes(255, 226, 122));
            exclamationMark.DrawOrder = ExclamationMarkOrder;
            exclamationMark.Object.IsActive = false;
        }
        // Invisible until it appears.
        ApplyScale(0);
    }

    public SceneObject Root { get; }

    public Vector2 Foot { get; }

    /// <summary>True when the figure has popped up to its full size.</summary>
    public bool Shown { get; private set; }

    /// <summary>Returns the height of a figure's body without the items it holds, in the rig's own units. 0 when the body isn't visible.</summary>
    public static float RigHeight(SceneObject? rig)
    {
        if (rig?.GetInSelfOrChildren<RigView>() is not { } view) return 0;
        var (low, high) = (float.MaxValue, float.MinValue);
        foreach (var node in view.Player.Nodes)
        {
            if (!node.IsVisible || NodesOutsideBody.Any(node.Name.Contains)) continue;
            var bounds = node.BoundsInRig.Place(view.Object.WorldMatrix);
            (low, high) = (MathF.Min(low, bounds.Bottom), MathF.Max(high, bounds.Top));
        }
        if (high <= low) return 0; // The body isn't visible.
        // Divide by the scale, so that the height doesn't depend on how large the figure is shown.
        return (high - low) / MathF.Max(MathF.Abs(rig.WorldScale.Y), 0.0001f);
    }

    /// <param name="hasNews">True while the figure has something to tell the player. Shows the "!" above its head, if showMark was set.</param>
    public void Update(Instant time, bool hasNews)
    {
        var progress = Math.Clamp((time - appearsAt) / PopInSeconds, 0, 1);
        var isFullSize = progress >= 1;
        // Set the scale while the figure grows, and once more when it has reached its full size.
        if (!isFullSize || !Shown) ApplyScale(isFullSize ? 1 : MathF.Max(GetPopInScale(progress), 0));
        Shown = isFullSize;
        if (exclamationMark == null) return;
        exclamationMark.Object.IsActive = Shown && hasNews;
        exclamationMark.Object.Position = new Vector2(0, (150 - 5 * time.GetWave(5)) * CellsPerPx);
    }

    /// <summary>Returns the scale while a figure pops up: from 0 to 1, and slightly above 1 on the way.</summary>
    private static float GetPopInScale(float progress)
    {
        var progressMinusOne = progress - 1;
        return 1 + 2.9f * progressMinusOne * progressMinusOne * progressMinusOne + 1.9f * progressMinusOne * progressMinusOne;
    }

    private void AddFigure(Template template)
    {
        var figure = template.Create();
        var player = figure.GetInSelfOrChildren<RigView>()?.Player;
        // Hide the figure's own shadow, because Root has one, and the effects that only the hero uses.
        foreach (var node in player?.Nodes ?? [])
            if (node.Name == "Shadow" || node.Name.StartsWith("Emoji") || node.Name.StartsWith("Sweat") || node.Name.StartsWith("Fx_"))
                node.IsActive = false;
        // These components keep the parts of the figure in the right drawing order, and pass on the events of its animations.
        figure.GetOrAdd<RigSortOrder>();
        figure.GetOrAdd<RigEvents>();
        figure.SetParent(rigHolder);
        // Begin at a random moment of the animation, so that the figures don't all breathe at the same time.
        player?.Play("Idle", start: Rand.Visuals.NextFraction);
    }

    private void ApplyScale(float scale)
    {
        rigHolder.Scale = new Vector2(scale);
        shadow.SetSize(60 * CellsPerPx * scale, 24 * CellsPerPx * scale);
    }
}
