using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>A cat of the comics, painted finer than those of the cave, with moods.</summary>
public sealed class StageCat : StageFigure
{
    private const float Dot = 2 / 86.4f;

    /// <summary>How far out an arm reaches when it is thrown up.</summary>
    private const float Reach = 2.9f;

    /// <summary>Where an arm begins, in dots from the middle of the body.</summary>
    private static readonly Vector2 Shoulder = new(7, 9);

    /// <summary>Where the paws are at rest.</summary>
    private static readonly Vector2 RestLeft = new(14, 5), RestRight = new(-11.5f, 4);

    private readonly string look;
    private readonly RigNode left, right, pawLeft, pawRight, armLeft, armRight, eyeLeft, eyeRight, mouth, tail, item, shadow;
    private readonly RigNode[] sweat;
    private Mood mood = Mood.Calm;
    private Sprite? eyeL, eyeR, lips;
    private float flail, t;

    public StageCat(string look) : base(new RigPlayer(CatRig.Rig, RigSkins.GetComicCat(look)))
    {
        this.look = look;
        RigNode Part(string name) => Player.Find(name)!;
        (left, right, tail) = (Part("Bone_Hand_L"), Part("Bone_Hand_R"), Part("Bone_Tail"));
        pawLeft = Part("Hand_L");
        pawRight = Part("Hand_R");
        armLeft = Part("Arm_L");
        armRight = Part("Arm_R");
        (eyeLeft, eyeRight, mouth) = (Part("Eye_L"), Part("Eye_R"), Part("Mouth"));
        (item, shadow) = (Part("Item_R_Img"), Part("Shadow"));
        sweat = [Part("Sweat (1)"), Part("Sweat (3)"), Part("Sweat (4)")];
        item.IsActive = false;
        Measure();
        item.IsActive = true;
        Player.Play("Idle", Engine.Scenes.Rand.Looks.NextShare);
    }

    public bool Shadow { set => shadow.IsActive = value; }

    public Mood Mood
    {
        get => mood;
        set
        {
            if (mood == value) return;
            mood = value;
            (eyeL, eyeR, lips) = (Face("Eye", value.Eyes, "_L"), Face("Eye", value.Eyes, "_R"), Face("Mouth", value.Mouth, ""));
            for (var i = 0; i < sweat.Length; i++) sweat[i].IsActive = value == Mood.Panic;
        }
    }

    /// <summary>Nothing, or what it holds in place of its own thing.</summary>
    public void Hold(Sprite? thing)
    {
        item.SpriteOverride = thing;
        item.IsActive = thing != null;
    }

    /// <summary>Another cape than its own.</summary>
    public void Wear(Sprite? front, Sprite? back)
    {
        if (front != null) Player.Find("Wear_001_F")!.SpriteOverride = front;
        if (back != null) Player.Find("Wear_001_B")!.SpriteOverride = back;
    }

    /// <summary>Takes the pose of a moment; call it before each drawing.</summary>
    /// <param name="time">The cut's time.</param>
    /// <param name="waving">How much it throws its arms about, 0 to 1.</param>
    public void Pose(float time, float waving)
    {
        (t, flail) = (time, waving);
        // A cat that blinks does so in any mood with open eyes.
        var blinks = eyeLeft.SpriteName == "Eye.closed" && mood.Eyes is not ("shut" or "glad" or "weep" or "heart" or "fear");
        eyeLeft.SpriteOverride = blinks ? null : eyeL;
        eyeRight.SpriteOverride = blinks ? null : eyeR;
        mouth.SpriteOverride = lips;
        var beat = MathF.Sin((13 * t + 0.8f * MathF.Sin(3.1f * t)) * 1.7f);
        var raise = (70 + 12 * beat + 4 * MathF.Sin(29 * t)) * MathF.PI / 180;
        left.ExtraOffset = Dot * (Thrown(mood.Left ?? RestLeft, Shoulder, raise) - RestLeft);
        right.ExtraOffset = Dot * (Thrown(mood.Right ?? RestRight, Shoulder with { X = -Shoulder.X }, -raise) - RestRight);
        tail.ExtraRotation = 22 * MathF.Sin(17 * t + 1) * flail;
        pawLeft.SortingOrder = mood.Above ? 32 : null;
        armLeft.SortingOrder = mood.Above ? 19 : null;
        for (var i = 0; i < sweat.Length && mood == Mood.Panic; i++)
        {
            var p = i / 3f + 1.8f * t;
            p -= MathF.Floor(p);
            var side = i == 0 ? -1 : 1;
            sweat[i].ExtraOffset = new Vector2(side * 8 * p, 6 * p) * Dot;
            sweat[i].Color = Color.White.WithAlpha(1 - p * p);
        }
    }

    private Vector2 Thrown(Vector2 paw, Vector2 shoulder, float raise)
    {
        if (flail <= 0) return paw;
        var arm = paw - shoulder;
        var (sin, cos) = MathF.SinCos(raise * flail);
        var up = new Vector2(arm.X * cos - arm.Y * sin, arm.X * sin + arm.Y * cos);
        return shoulder + up * (1 + (Reach - 1) * flail);
    }

    private Sprite? Face(string part, string? mood, string side) => mood == null ? null
        : AtlasManager.Instance.Find($"comic-{look}/{part}.{mood}{side}") ?? AtlasManager.Instance.Find($"comic-{look}/{part}.{mood}");
}
