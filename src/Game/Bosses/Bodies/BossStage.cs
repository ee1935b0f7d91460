using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>
/// Shows a breathing boss on a screen. It looks as in the field, or is a silhouette if the hero has never beaten it. The figure isn't
/// part of the screen: a camera of its own draws it into the texture that this element shows.
/// </summary>
public sealed class BossStage : UiElement
{
    private const float BreathRadiansPerSecond = 5.3f;
    private const float BreathStretchShare = 0.03f;

    /// <summary>Size of the camera's view, compared with the size of the boss.</summary>
    private const float ViewSizeInBossSizes = 1.06f;

    /// <summary>Height of the camera above the boss's feet, in halves of the view's height. Below 1, a little ground is visible, too.</summary>
    private const float CameraAboveFeetInHalfViews = 0.97f;

    /// <summary>Gap between two bosses who are shown together, as a share of the first one's width.</summary>
    private const float GapInBossWidths = 0.05f;

    private static readonly Color SilhouetteColor = Color.FromBytes(31, 24, 46);

    /// <summary>The rigs that show each boss, from left to right. The slime king isn't in this table, because he has no rig.</summary>
    private static readonly Dictionary<string, string[]> RigNamesByBoss = new()
    {
        ["mine"] = ["Character_Monster_002"],
        ["moss"] = ["Character_Monster_004"],
        ["queen"] = ["Character_Monster_Delving_03"],
        ["crystal"] = ["Character_Monster_009"],
        ["penguin"] = ["Character_Monster_007"],
        ["sanctuary"] = ["Character_Monster_013"],
        ["twins"] = ["Character_Monster_Delving_01", "Character_Monster_Delving_02"],
    };

    private readonly List<RigView> rigs = [];
    private string? shownBossId;
    private SceneObject? root;
    private SlimeKingVisual? slimeKing;
    private Camera? camera;
    private RenderTarget? target;

    /// <summary>Shows a boss. For an unknown id, nothing is visible.</summary>
    public void Show(string bossId, bool isSilhouette)
    {
        if (shownBossId != bossId)
        {
            Hide();
            shownBossId = bossId;
            Build(bossId);
        }
        var fill = isSilhouette ? SilhouetteColor : Color.Clear;
        foreach (var rig in rigs) rig.OverlayColor = fill;
        if (slimeKing != null) slimeKing.OverlayColor = fill;
    }

    /// <summary>Removes the boss and frees the texture.</summary>
    public void Hide()
    {
        shownBossId = null;
        slimeKing = null;
        rigs.Clear();
        root?.Destroy();
        (root, camera) = (null, null);
        target?.Dispose();
        View.Texture = target = null;
    }

    protected override void OnDisabled() => Hide();

    protected override void OnUpdate()
    {
        // Create a new texture when the size of the window has changed.
        if (camera != null && (target!.Width, target.Height) != TargetSize) camera.Target = CreateTarget();
        var breath = BreathStretchShare * Clock.UnscaledTime.GetWave(BreathRadiansPerSecond);
        slimeKing?.Stretch(new Vector2(1 + breath, 1 - breath));
    }

    private TextureView View => Object.Require<TextureView>();

    /// <summary>Size of this view on the screen, in pixels.</summary>
    private (int Width, int Height) TargetSize =>
        (Math.Max(1, (int)(Area.Width * Screen.PixelsPerDesignPixel)), Math.Max(1, (int)(Area.Height * Screen.PixelsPerDesignPixel)));

    private void Build(string bossId)
    {
        if (bossId != "slime" && !RigNamesByBoss.ContainsKey(bossId)) return;
        root = new SceneObject("BossStage", SceneTree.SceneRoot);
        root.Add<Stage>();
        AddCamera(bossId == "slime" ? PlaceSlimeKing() : PlaceRigs(RigNamesByBoss[bossId]));
    }

    /// <summary>Places the slime king. Returns the area that he covers, a little enlarged.</summary>
    private Rect PlaceSlimeKing()
    {
        var feet = new SceneObject("KingFeet", root);
        slimeKing = new SlimeKingVisual(new BossArt(), feet);
        return Rect.Around(slimeKing.Bounds.Center, slimeKing.Bounds.Size * ViewSizeInBossSizes);
    }

    /// <summary>Places several bosses side by side on the same ground. Returns the area that they cover.</summary>
    private Rect PlaceRigs(string[] rigNames)
    {
        var bounds = default(Rect);
        foreach (var rigName in rigNames)
        {
            var boss = Content.Bosses.Bosses.FindByRig(rigName)!;
            var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
            player.Play("Idle");
            var rig = new SceneObject(rigName, root).Add<RigView>(v => (v.Player, v.ShouldIgnorePause) = (player, true));
            var left = bounds.IsEmpty ? 0 : bounds.Right + GapInBossWidths * bounds.Width;
            rig.Object.Position = new Vector2(left, 0) - rig.Bounds.Min;
            bounds = bounds.IsEmpty ? rig.Bounds : bounds.Union(rig.Bounds);
            rigs.Add(rig);
        }
        return bounds;
    }

    private void AddCamera(Rect bounds)
    {
        // Make the view high enough for the whole figure, and wide enough, too.
        var half = MathF.Max(bounds.Height, bounds.Width * Area.Height / Area.Width) / 2 * ViewSizeInBossSizes;
        var place = new SceneObject("BossStageCam", root) { Position = new(bounds.Center.X, bounds.Bottom + half * CameraAboveFeetInHalfViews) };
        camera = place.Add<Camera>(c => (c.RootToDraw, c.Target, c.ViewHalfHeight, c.RenderOrder) = (root, CreateTarget(), half, -50));
    }

    private RenderTarget CreateTarget()
    {
        target?.Dispose();
        var (width, height) = TargetSize;
        View.Texture = target = new RenderTarget(width, height, "BossStage");
        return target;
    }
}
