using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>
/// Shows the hero's face in the HUD: the painted one, or a photo. The photo is taken only once, so it doesn't show gear that he puts on later.
/// </summary>
public sealed class HeroPortrait : UiElement
{
    private const string FaceId = "hero";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Shot = null);

    /// <summary>The view that shows the face. If it isn't set, the view on this object is used.</summary>
    public TextureView? target;

    /// <summary>A photo of the hero's face, taken in the game. Null if there is a painted face, or no face yet.</summary>
    public static Texture? Shot { get; private set; }

    protected override void OnCreated()
    {
        target ??= Object.Get<TextureView>();
        if (target != null) target.IsEnabled = false;
    }

    protected override void OnStart() => StartRoutine(ShowFaceWhenReady());

    protected override void OnDestroyed()
    {
        if (Shot != null && target?.Texture == Shot) Shot = null;
    }

    private IEnumerator<Wait> ShowFaceWhenReady()
    {
        while (GameField.Instance?.Hero == null) yield return Wait.NextFrame;
        while (NpcFaces.Get(FaceId) == null) yield return Wait.NextFrame;
        var face = NpcFaces.Get(FaceId)!;
        if (target == null) yield break;
        // The texture may contain other sprites, too. Show only the part with the face.
        var texture = face.Texture;
        target.Texture = texture;
        target.VisiblePart = new Rect(
            face.Area.X / texture.Width, face.Area.Y / texture.Height, face.Area.Width / texture.Width, face.Area.Height / texture.Height);
        target.IsEnabled = true;
        // The tutorial shows this face, too. It finds a painted face by itself, but takes a photo of the hero's face from Shot.
        var isPainted = AtlasManager.Instance.Find(NpcFaces.BakedPrefix + FaceId) != null;
        Shot = isPainted ? null : texture;
    }
}
