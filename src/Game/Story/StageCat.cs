using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>A cat of the comics. It is painted in more detail than the cats of the cave, and its mood can change.</summary>
public sealed class StageCat : StageFigure
{
    // Offsets of arms and paws are in art pixels, from the centre of the body. The names "left" and "right" mean the cat's own
    // left and right: its left paw is on the right of the picture.
    private static readonly Vector2 LeftShoulder = new(7, 9), LeftPawAtRest = new(14, 5), RightPawAtRest = new(-11.5f, 4);

    /// <summary>World units per art pixel. An art pixel covers 2 design pixels, and a world unit 86.4.</summary>
    private const float UnitsPerArtPixel = 2 / 86.4f;
    /// <summary>Factor by which the arms become longer at the wildest waving.</summary>
    private const float WavingArmStretch = 2.9f;

    private readonly string name;
    private readonly RigNode wristLeft, wristRight, pawLeft, pawRight, armLeft, armRight, eyeLeft, eyeRight, mouth, tail, item, shadow;
    private readonly RigNode[] sweat;
    private Mood mood = Mood.Calm;
    private Sprite? eyeLeftSprite, eyeRightSprite, mouthSprite;
    private float wavingStrength, animationSeconds;

    public StageCat(string name) : base(new RigPlayer(CatRig.Rig, RigSkins.GetCatForComicPage(name)))
    {
        this.name = name;
        RigNode Part(string part) => Player.Find(part)!;
        (wristLeft, wristRight, tail) = (Part("Bone_Hand_L"), Part("Bone_Hand_R"), Part("Bone_Tail"));
        (pawLeft, pawRight, armLeft, armRight) = (Part("Hand_L"), Part("Hand_R"), Part("Arm_L"), Part("Arm_R"));
        (eyeLeft, eyeRight, mouth) = (Part("Eye_L"), Part("Eye_R"), Part("Mouth"));
        (item, shadow) = (Part("Item_R_Img"), Part("Shadow"));
        // Three drops of sweat, which appear when the cat panics. Their numbers are those in the rig.
        sweat = [Part("Sweat (1)"), Part("Sweat (3)"), Part("Sweat (4)")];
        // What the cat holds must not count towards its height.
        item.IsActive = false;
        MeasureHeight();
        item.IsActive = true;
        // Begin at a random point, so that several cats don't move in step.
        Player.Play("Idle", Engine.Scenes.Rand.Visuals.NextFraction);
    }

    public bool HasShadow { set => shadow.IsActive = value; }

    public Mood Mood
    {
        get => mood;
        set
        {
            if (mood == value) return;
            mood = value;
            eyeLeftSprite = FindFaceSprite("Eye", value.Eyes, "_L");
            eyeRightSprite = FindFaceSprite("Eye", value.Eyes, "_R");
            mouthSprite = FindFaceSprite("Mouth", value.Mouth, "");
            for (var i = 0; i < sweat.Length; i++) sweat[i].IsActive = value == Mood.Panic;
        }
    }

    /// <summary>Replaces what the cat holds in its hand. Null leaves the hand empty.</summary>
    public void Hold(Sprite? thing)
    {
        item.SpriteOverride = thing;
        item.IsActive = thing != null;
    }

    /// <summary>Replaces the cat's cape. Null keeps that side of the cape.</summary>
    public void WearCape(Sprite? front, Sprite? back)
    {
        if (front != null) Player.Find("Wear_001_F")!.SpriteOverride = front;
        if (back != null) Player.Find("Wear_001_B")!.SpriteOverride = back;
    }

    /// <summary>Sets the pose for a moment. Call it each time before the cat is drawn.</summary>
    /// <param name="time">Seconds since any fixed moment.</param>
    /// <param name="waving">How wildly the cat waves its arms, 0 to 1.</param>
    public void Pose(float time, float waving)
    {
        (animationSeconds, wavingStrength) = (time, waving);
        // The animation closes the eyes now and then. Show this blink instead of the mood's eyes, except in moods that don't blink.
        var canBlink = mood.Eyes is not ("shut" or "glad" or "weep" or "heart" or "fear");
        var isBlinking = canBlink && eyeLeft.SpriteName == "Eye.closed";
        eyeLeft.SpriteOverride = isBlinking ? null : eyeLeftSprite;
        eyeRight.SpriteOverride = isBlinking ? null : eyeRightSprite;
        mouth.SpriteOverride = mouthSprite;
        UpdateArmsAndTail();
        if (mood == Mood.Panic) UpdateSweat();
    }

    private void UpdateArmsAndTail()
    {
        // The arms swing quickly, around 70 degrees above their position at rest. The inner sine makes the beat irregular, so that it looks alive.
        var beat = MathF.Sin((13 * animationSeconds + 0.8f * MathF.Sin(3.1f * animationSeconds)) * 1.7f);
        var raiseAngle = (70 + 12 * beat + 4 * MathF.Sin(29 * animationSeconds)) * MathF.PI / 180;
        var rightShoulder = LeftShoulder with { X = -LeftShoulder.X };
        wristLeft.ExtraOffset = UnitsPerArtPixel * (GetPawPosition(mood.LeftPaw ?? LeftPawAtRest, LeftShoulder, raiseAngle) - LeftPawAtRest);
        wristRight.ExtraOffset = UnitsPerArtPixel * (GetPawPosition(mood.RightPaw ?? RightPawAtRest, rightShoulder, -raiseAngle) - RightPawAtRest);
        // A cat that waves its arms also wags its tail.
        tail.ExtraRotationDegrees = 22 * MathF.Sin(17 * animationSeconds + 1) * wavingStrength;
        // In some moods, the cat holds its left paw in front of its head. Null keeps the usual drawing order, in which the head has 20 to 25.
        const int InFrontOfHead = 32, BehindHead = 19;
        pawLeft.DrawOrderOverride = mood.IsPawInFront ? InFrontOfHead : null;
        armLeft.DrawOrderOverride = mood.IsPawInFront ? BehindHead : null;
    }

    /// <summary>Moves the drops of sweat outwards. They fade out and begin again, one after the other.</summary>
    private void UpdateSweat()
    {
        for (var i = 0; i < sweat.Length; i++)
        {
            var progress = i / 3f + 1.8f * animationSeconds;
            progress -= MathF.Floor(progress);
            var side = i == 0 ? -1 : 1;
            sweat[i].ExtraOffset = new Vector2(side * 8 * progress, 6 * progress) * UnitsPerArtPixel;
            sweat[i].Color = Color.White.WithAlpha(1 - progress * progress);
        }
    }

    private Vector2 GetPawPosition(Vector2 paw, Vector2 shoulder, float raiseAngle)
    {
        if (wavingStrength <= 0) return paw;
        var arm = paw - shoulder;
        var (sin, cos) = MathF.SinCos(raiseAngle * wavingStrength);
        var up = new Vector2(arm.X * cos - arm.Y * sin, arm.X * sin + arm.Y * cos);
        return shoulder + up * (1 + (WavingArmStretch - 1) * wavingStrength);
    }

    /// <summary>Returns the sprite of an eye or the mouth, or null to keep the normal one. Some looks have one sprite for both eyes.</summary>
    private Sprite? FindFaceSprite(string part, string? mood, string side)
    {
        if (mood == null) return null;
        return AtlasManager.Instance.Find($"comic-{name}/{part}.{mood}{side}") ?? AtlasManager.Instance.Find($"comic-{name}/{part}.{mood}");
    }
}
