using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>A pin on a location that the player has saved. Its tip marks the location.</summary>
public sealed class MapPin : UiElement
{
    /// <summary>Colours of the pin's number, for a pin that can be used and for a locked one.</summary>
    public static readonly Color NumOn = new(0.1372549f, 0.5333334f, 0.3568628f), NumOff = new(0.3529412f, 0.4f, 0.3764706f);

    public Image pic = null!;
    public Sprite? unlockedSprite, lockedSprite;
    public Label number = null!;
    /// <summary>The cross that is shown in edit mode, when a tap removes the pin.</summary>
    public SceneObject x = null!;
    /// <summary>The part that is animated. It turns about the pin's tip.</summary>
    public UiRect art = null!;
    public Button button = null!;

    private float normalOpacity = 1;

    public void Set(int pinNumber, bool isLocked, bool isEditing, Action tap)
    {
        pic.Sprite = isLocked ? lockedSprite : unlockedSprite;
        normalOpacity = isLocked ? 0.75f : 1;
        number.Text = pinNumber.ToString(CultureInfo.InvariantCulture);
        number.Color = isLocked ? NumOff : NumOn;
        x.IsActive = isEditing;
        button.Clicked = tap;
        Pose(rotation: 0, scale: 1, height: 0, opacity: 1);
    }

    /// <param name="rotation">Rotation in degrees.</param>
    /// <param name="height">Height of the pin's tip above the location, in design pixels.</param>
    public void Pose(float rotation, float scale, float height, float opacity)
    {
        art.Object.RotationDegrees = rotation;
        art.Object.Scale = new Vector2(scale);
        art.Position = new Vector2(0, height);
        pic.Color = Color.White.Fade(normalOpacity * opacity);
    }
}
