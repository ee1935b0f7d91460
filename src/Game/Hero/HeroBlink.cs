using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero;

/// <summary>The hero blinks while nothing can hurt him.</summary>
public sealed class HeroBlink : Component
{
    /// <summary>Changes for each second.</summary>
    private const float Rate = 14;

    private readonly List<Drawable> list = [], off = [];
    private HeroHealth? health;
    private SceneObject? visual;
    private bool hidden;

    protected override int ScriptOrder => ScriptOrders.HeroBlink;

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        visual = Object.Find("Visual");
    }

    protected override void OnLateUpdate()
    {
        if (health == null) return;
        // Hidden first, to be seen again when it ends.
        var left = (int)MathF.Ceiling(health.InvLeft * Rate);
        Hide(left % 2 == 0 && left > 0 && !health.IsDown && !GameField.Frozen);
    }

    protected override void OnDisabled() => Hide(false);

    private void Hide(bool value)
    {
        if (value == hidden) return;
        hidden = value;
        if (value)
        {
            list.Clear();
            visual?.GetAllBelow(list);
            // What others have switched off stays theirs.
            foreach (var one in list)
            {
                if (one.ForcedOff) continue;
                one.ForcedOff = true;
                off.Add(one);
            }
            return;
        }
        foreach (var one in off) one.ForcedOff = false;
        off.Clear();
    }
}
