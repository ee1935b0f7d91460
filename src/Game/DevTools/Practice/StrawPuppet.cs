using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.DevTools.Practice;

/// <summary>Takes any blow, shows its number, and sways.</summary>
public sealed class StrawPuppet : Component, IFieldHittable
{
    private const float SwayTime = 0.35f;

    private float sway;
    private int side = 1;

    public Vector2 HitPos => Object.WorldPosition;

    public float HitRadius => 0.3f;

    public bool CanHit => true;

    public bool Targetable => true;

    public void Hit(int dmg, bool big, Vector2 from)
    {
        Sway(from);
        FieldText.ShowDamage(HitPos + new Vector2(0, 1.2f), dmg.ToString(), big ? FieldText.BigHit : FieldText.White, big);
    }

    protected override void OnCreated()
    {
        Object.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        Object.Add<SpriteView>(static v => v.Sprite = AtlasManager.Instance.Find("camp-dummy"));
    }

    protected override void OnEnabled() => FieldHittables.Add(this);

    protected override void OnDisabled() => FieldHittables.Remove(this);

    protected override void OnUpdate()
    {
        sway = MathF.Max(sway - Clock.Delta, 0);
        var left = sway / SwayTime;
        Object.Rotation = side * -14 * left * MathF.Cos(18 * sway);
    }

    private void Sway(Vector2 from)
    {
        sway = SwayTime;
        side = from.X < HitPos.X ? 1 : -1;
    }
}
