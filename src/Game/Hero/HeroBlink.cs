using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Hero;

/// <summary>The hero blinks while nothing can hurt him. His outline stays: <see cref="HeroXray"/>.</summary>
public sealed class HeroBlink : Component
{
    /// <summary>Changes for each second.</summary>
    private const float Rate = 14;

    private readonly List<Drawable> list = [], off = [];
    private HeroHealth? health;
    private SceneObject? visual;
    private bool hidden;

    public bool Blinks => health is { InvLeft: > 0, IsDown: false } && !GameField.Frozen;

    /// <summary>He isn't drawn in this frame. Hidden first, to be seen again when it ends.</summary>
    public bool Hides => Blinks && (int)MathF.Ceiling(health!.InvLeft * Rate) % 2 == 0;

    protected override int ScriptOrder => ScriptOrders.HeroBlink;

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        visual = Object.Find("Visual");
    }

    protected override void OnLateUpdate() => Hide(Hides);

    protected override void OnDisabled() => Hide(false);

    private void Hide(bool value)
    {
        if (value == hidden) return;
        hidden = value;
        if (value)
        {
            list.Clear();
            visual?.GetAllInSelfOrChildren(list);
            // What others have switched off stays theirs.
            foreach (var one in list)
            {
                if (one.IsForcedOff) continue;
                one.IsForcedOff = true;
                off.Add(one);
            }
            return;
        }
        foreach (var one in off) one.IsForcedOff = false;
        off.Clear();
    }
}
