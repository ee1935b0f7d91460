using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>A pin on a location that the player has saved. Its tip marks the location.</summary>
public sealed class MapPin : UiElement
{
    public static readonly Color NumOn = new(0.1372549f, 0.5333334f, 0.3568628f), NumOff = new(0.3529412f, 0.4f, 0.3764706f);

    public Image pic = null!;
    public Sprite? onSprite, lockedSprite;
    public Label number = null!;
    /// <summary>The cross that is shown in edit mode, when a tap removes the pin.</summary>
    public SceneObject x = null!;
    /// <summary>The part that is animated. It turns about the pin's tip.</summary>
    public UiRect art = null!;
    public Button button = null!;

    private float alpha = 1;

    public void Set(int no, bool locked, bool edit, Action tap)
    {
        pic.Sprite = locked ? lockedSprite : onSprite;
        alpha = locked ? 0.75f : 1;
        number.Text = no.ToString(CultureInfo.InvariantCulture);
        number.Color = locked ? NumOff : NumOn;
        x.IsActive = edit;
        button.Clicked = tap;
        Pose(0, 1, 0, 1);
    }

    /// <summary>Sets one step of the pin's animation.</summary>
    /// <param name="rot">Rotation in degrees.</param>
    /// <param name="dy">Height above the location.</param>
    /// <param name="shown">Opacity.</param>
    public void Pose(float rot, float scale, float dy, float shown)
    {
        art.Object.Rotation = rot;
        art.Object.Scale = new Vector2(scale);
        art.Position = new Vector2(0, dy);
        pic.Color = Color.White.Fade(alpha * shown);
    }
}
