using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>Something that is needed, with the amount that the player has. The present screens don't use this cell.</summary>
public sealed class NeedCell : UiElement
{
    private static readonly Color FlatEdge = Color.FromBytes(237, 219, 198);

    public Label nameText = null!, countText = null!;
    public Image? edge, icon;

    /// <summary>Shown when there is enough.</summary>
    public SceneObject? check;

    /// <summary>True for a cell on a light background without a box.</summary>
    public bool flatRecipe;

    public void Set(Sprite? sprite, string name, int have, int need)
    {
        var enough = have >= need;
        icon?.Object.IsActive = sprite != null;
        icon?.Sprite = sprite;
        nameText.Text = name;
        countText.Text = string.Format(CultureInfo.CurrentCulture, "{0:N0} / {1:N0}", have, need);
        countText.Color = !enough ? PixelUi.Lack : flatRecipe ? PixelUi.Good : PixelUi.Ink;
        edge?.Color = !enough ? PixelUi.Lack : flatRecipe ? FlatEdge : PixelUi.BoxEdge;
        check?.IsActive = enough;
    }
}
