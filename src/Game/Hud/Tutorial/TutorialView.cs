using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Hud.Tutorial;

/// <summary>
/// How the tutorial talks and points: a speech bubble, a dimmed screen with a hole, a paw below the hole and an arrow over the
/// field. It knows nothing of the steps, and goes on while a screen stops the game.
/// </summary>
public sealed partial class TutorialView : UiElement
{
    /// <summary>Above all popups.</summary>
    public const int OverOrder = 1000;

    private const float NextArrowBob = 4;

    private static readonly StaticReset Resets = new(static () => Instance = null);

    public UiRect root = null!, bubble = null!, finger = null!, arrow = null!;
    public Button tap = null!;
    public FirstMoment earlyTapCover = null!;
    public Image dimTop = null!, dimBottom = null!, dimLeft = null!, dimRight = null!, ring = null!;
    public Label who = null!, body = null!;
    public Image whoBg = null!, faceFrame = null!, face = null!, next = null!;
    public TextureView faceRaw = null!;
    public FadeGroup fade = null!;

    /// <summary>Seconds for each letter.</summary>
    public float charSec = 0.03f;

    private string? faceId;
    private float typingSeconds;
    private Instant animationTime;
    private float nextArrowY = float.NaN;
    private Canvas? ownCanvas;

    /// <summary>The bubble's text was read: it stood there whole when the player tapped.</summary>
    public event Action? Tapped;

    public static TutorialView? Instance { get; private set; }

    /// <summary>One thing is asked at a time: nobody else calls the player meanwhile.</summary>
    public bool IsSpeaking => bubble.Object.IsActive;

    /// <summary>A place of the field is shown: the heads-up display would stand before it.</summary>
    public bool IsShowingField => focusWorld != null;

    /// <summary>The arrow stands over a place of the field, and may lie on a button.</summary>
    public bool IsPointingAtField => arrowAt != null;

    public bool Typing => body.VisibleCharacterCount < body.CharacterCount;

    protected override int ScriptOrder => ScriptOrders.Speech;

    protected override int LateUpdateOrder => 0;

    /// <summary>A tap anywhere would go on: nothing lies over the bubble, and what it says asks for no other tap.</summary>
    private bool IsWaitingForTap => tap.Object.IsActiveInScene && Canvas.FindGraphicAt(root.ToScreen(root.LocalRect.Center))?.Object == tap.Object;

    /// <summary>Says a line in a bubble above a point of the field.</summary>
    /// <param name="who">Who says it.</param>
    /// <param name="key">Of what he says.</param>
    /// <param name="getHead">The point, asked anew in each frame.</param>
    /// <param name="waitTap">The player taps to go on; else he is free to do what he is told.</param>
    /// <param name="getFeet">The bubble hangs below this point where it has no room above.</param>
    /// <param name="isAlwaysBelow">It hangs there in any case.</param>
    public void Say(Speaker who, string key, Func<Vector2> getHead, bool waitTap, Func<Vector2>? getFeet = null, bool isAlwaysBelow = false)
    {
        (speakerAt, speakerFeet, isAlwaysBelow) = (getHead, getFeet, isAlwaysBelow && getFeet != null);
        bubble.Object.IsActive = true;
        this.who.WithText(() => who.Name);
        whoBg.Color = faceFrame.Color = who.Color;
        faceId = who.Face;
        ShowFace();
        body.WithKey(key);
        body.VisibleCharacterCount = 0;
        typingSeconds = 0;
        // Who was free until now may still steer.
        if (waitTap && !tap.Object.IsActive) earlyTapCover.Object.IsActive = true;
        next.Object.IsActive = tap.Object.IsActive = waitTap;
        PlaceEverything();
    }

    public void HideBubble()
    {
        speakerAt = null;
        bubble.Object.IsActive = tap.Object.IsActive = earlyTapCover.Object.IsActive = false;
    }

    /// <summary>Dims everything but a piece of the screen.</summary>
    /// <param name="tabHeight">How far a tab of it stands out at its top.</param>
    public void FocusUi(UiRect target, bool withFinger, float tabHeight = 0)
    {
        focusUi = target;
        focusTabHeight = tabHeight;
        focusWorld = null;
        isDimmed = true;
        finger.Object.IsActive = withFinger;
        PlaceEverything();
    }

    /// <summary>Dims everything but a place of the field.</summary>
    public void FocusWorld(Func<Rect> rect)
    {
        (focusUi, focusWorld, isDimmed) = (null, rect, true);
        finger.Object.IsActive = false;
        PlaceEverything();
    }

    public void Unfocus()
    {
        (focusUi, focusWorld, isDimmed) = (null, null, false);
        finger.Object.IsActive = false;
        PlaceEverything();
    }

    /// <summary>Points down at a place of the field; null hides the arrow.</summary>
    public void Arrow(Func<Vector2>? at)
    {
        arrowAt = at;
        arrow.Object.IsActive = at != null;
    }

    /// <summary>Nothing is said or dimmed, and nothing can be tapped, until something is.</summary>
    public void BlockTaps()
    {
        Clear();
        tap.Object.IsActive = true;
    }

    public void Clear()
    {
        HideBubble();
        Unfocus();
        Arrow(null);
    }

    /// <summary>Speaks about a popup that is open, or goes back below all of them.</summary>
    public void OverPopups(bool on)
    {
        if (ownCanvas == null && !on) return;
        ownCanvas ??= Object.Add(new Canvas());
        (ownCanvas.HasOwnOrder, ownCanvas.Order) = (on, on ? OverOrder : 0);
    }

    protected override void OnCreated()
    {
        Instance = this;
        tap.Clicked += OnTap;
        Clear();
    }

    protected override void OnUpdate()
    {
        if (IsWaitingForTap && ContinueKeys.TakePress()) tap.Click();
    }

    protected override void OnLateUpdate()
    {
        animationTime += Clock.UnscaledDelta;
        var inCut = GameField.Instance?.Shrines is { InCut: true };
        (fade.Alpha, fade.CanCatchTaps) = (inCut ? 0 : 1, !inCut);
        if (bubble.Object.IsActive) UpdateBubble();
        PlaceEverything();
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    [MovesOn]
    private void OnTap()
    {
        if (Typing) body.VisibleCharacterCount = int.MaxValue;
        else Tapped?.Invoke();
    }

    private void UpdateBubble()
    {
        if (!face.IsEnabled && !faceRaw.IsEnabled) ShowFace();
        if (Typing)
        {
            typingSeconds += Clock.UnscaledDelta;
            body.VisibleCharacterCount = (int)(typingSeconds / MathF.Max(charSec, 0.001f)) + 1;
        }
        if (!next.Object.IsActive) return;
        next.IsEnabled = !Typing;
        if (float.IsNaN(nextArrowY)) nextArrowY = next.Area.Position.Y;
        next.Area.Position = next.Area.Position with { Y = nextArrowY + NextArrowBob * animationTime.GetWave(6) };
    }

    /// <summary>Where no face was painted it is photographed, which takes a moment.</summary>
    private void ShowFace()
    {
        face.Sprite = NpcFaces.Get(faceId);
        face.IsEnabled = face.Sprite != null;
        faceRaw.Texture = !face.IsEnabled && faceId == "hero" ? HeroPortrait.Shot : null;
        faceRaw.IsEnabled = faceRaw.Texture != null;
    }
}
