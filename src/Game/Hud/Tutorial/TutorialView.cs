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
/// Shows what the tutorial says and points at: a speech bubble, a dimmed screen with a clear area, a paw below this area, and an arrow
/// over the field. The lessons themselves are in <see cref="FieldTutorial"/>. The view is also updated while a screen pauses the game.
/// </summary>
public sealed partial class TutorialView : UiElement
{
    /// <summary>Draw order that is above all popups.</summary>
    public const int OverOrder = 1000;

    /// <summary>The arrow that asks for a tap bobs by this height.</summary>
    private const float ContinueArrowBobHeightPx = 4;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Instance = null);

    public UiRect root = null!, bubble = null!, finger = null!, arrow = null!;
    /// <summary>While this button is active, it covers the whole screen, and the player can't steer the hero.</summary>
    public Button tap = null!;
    public EarlyTapBlocker earlyTapBlocker = null!;
    public Image dimTop = null!, dimBottom = null!, dimLeft = null!, dimRight = null!, ring = null!;
    /// <summary>The speaker's name and the text.</summary>
    public Label who = null!, body = null!;
    public Image whoBg = null!, faceFrame = null!, face = null!, next = null!;
    public TextureView faceRaw = null!;
    public FadeGroup fade = null!;

    /// <summary>Seconds between two letters while a text appears.</summary>
    public float charSec = 0.03f;

    private string? faceId;
    private float elapsedTypingSeconds;
    private Instant currentAnimationTime;
    private float usualContinueArrowY;
    private Canvas? ownCanvas;

    /// <summary>Raised when the player taps after the whole text was shown.</summary>
    public event Action? Tapped;

    public static TutorialView? Instance { get; private set; }

    /// <summary>True while a speech bubble is shown. Other requests to the player have to wait.</summary>
    public bool IsSpeaking => bubble.Object.IsActive;

    /// <summary>True while the tutorial shows a spot in the field. The HUD is hidden then, because it could cover the spot.</summary>
    public bool IsFieldInFocus => getFocusInWorld != null;

    /// <summary>True while the arrow points at something in the field. HUD buttons fade then, because they could cover the target.</summary>
    public bool IsPointingAtField => getArrowTarget != null;

    public bool Typing => body.VisibleCharacterCount < body.CharacterCount;

    protected override int UpdateOrder => UpdateOrders.Speech;

    protected override int LateUpdateOrder => 0;

    /// <summary>True when a tap anywhere continues the text and no popup covers the bubble.</summary>
    private bool IsWaitingForTap => tap.Object.IsActiveInScene && Canvas.FindGraphicAt(root.ToScreen(root.LocalRect.Center))?.Object == tap.Object;

    /// <summary>Shows a text in a bubble above a speaker.</summary>
    /// <param name="key">Localisation key of the text.</param>
    /// <param name="getHead">Returns the point above which the bubble is shown, in the world. Called in each frame.</param>
    /// <param name="waitTap">Whether the player has to tap to continue. If not, they can play on while the text is shown.</param>
    /// <param name="getFeet">Returns the point below which the bubble hangs if there is no room above the speaker.</param>
    /// <param name="isAlwaysBelow">Whether the bubble hangs below the speaker even if there is room above.</param>
    public void Say(Speaker speaker, string key, Func<Vector2> getHead, bool waitTap, Func<Vector2>? getFeet = null, bool isAlwaysBelow = false)
    {
        // The bubble can only hang below a speaker whose feet are known.
        (getSpeakerHead, getSpeakerFeet, mustHangBelowSpeaker) = (getHead, getFeet, isAlwaysBelow && getFeet != null);
        bubble.Object.IsActive = true;
        who.WithText(() => speaker.Name);
        whoBg.Color = faceFrame.Color = speaker.Color;
        faceId = speaker.Face;
        ShowFace();
        body.WithKey(key);
        body.VisibleCharacterCount = 0;
        elapsedTypingSeconds = 0;
        // Ignore the first taps if the player could steer the hero until now. They may still be meant for the game.
        var couldSteerUntilNow = !tap.Object.IsActive;
        if (waitTap && couldSteerUntilNow) earlyTapBlocker.Object.IsActive = true;
        next.Object.IsActive = tap.Object.IsActive = waitTap;
        PlaceBubbleAndPointers();
    }

    public void HideBubble()
    {
        getSpeakerHead = null;
        bubble.Object.IsActive = tap.Object.IsActive = earlyTapBlocker.Object.IsActive = false;
    }

    /// <summary>Dims everything except a control.</summary>
    /// <param name="heightOfTabOnTop">Height of a tab that sticks out above the control. It isn't dimmed either.</param>
    public void FocusUi(UiRect target, bool withFinger, float heightOfTabOnTop = 0)
    {
        focusUi = target;
        undimmedHeightAboveFocusUi = heightOfTabOnTop;
        // The last focus may have been a place in the world. It ends now.
        getFocusInWorld = null;
        isDimmed = true;
        finger.Object.IsActive = withFinger;
        PlaceBubbleAndPointers();
    }

    /// <summary>Dims everything except an area of the field.</summary>
    public void FocusWorld(Func<Rect> rect)
    {
        (focusUi, getFocusInWorld, isDimmed) = (null, rect, true);
        finger.Object.IsActive = false;
        PlaceBubbleAndPointers();
    }

    public void Unfocus()
    {
        (focusUi, getFocusInWorld, isDimmed) = (null, null, false);
        finger.Object.IsActive = false;
        PlaceBubbleAndPointers();
    }

    /// <summary>Shows an arrow that points down at a spot in the field. Null hides it.</summary>
    public void Arrow(Func<Vector2>? at)
    {
        getArrowTarget = at;
        arrow.Object.IsActive = at != null;
    }

    /// <summary>Hides everything and blocks taps until the next text is shown.</summary>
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

    /// <summary>Moves the overlay above all popups so that it can explain an open popup, or below them again.</summary>
    public void OverPopups(bool isAbove)
    {
        if (ownCanvas == null && !isAbove) return;
        ownCanvas ??= Object.Add(new Canvas());
        (ownCanvas.HasOwnDrawingOrder, ownCanvas.DrawOrder) = (isAbove, isAbove ? OverOrder : 0);
    }

    protected override void OnCreated()
    {
        Instance = this;
        tap.Clicked += OnTap;
        usualContinueArrowY = next.Area.Position.Y;
        Clear();
    }

    protected override void OnUpdate()
    {
        if (IsWaitingForTap && ContinueKeys.TakePress()) tap.Click();
    }

    protected override void OnLateUpdate()
    {
        currentAnimationTime += Clock.UnscaledDeltaSeconds;
        var inCut = GameField.Instance?.Shrines is { InCut: true };
        (fade.Alpha, fade.CanCatchTaps) = (inCut ? 0 : 1, !inCut);
        if (bubble.Object.IsActive) UpdateBubble();
        PlaceBubbleAndPointers();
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
        // The face may not have been ready when the text appeared. Painted faces are shown by "face", others by "faceRaw".
        if (!face.IsEnabled && !faceRaw.IsEnabled) ShowFace();
        if (Typing)
        {
            elapsedTypingSeconds += Clock.UnscaledDeltaSeconds;
            body.VisibleCharacterCount = (int)(elapsedTypingSeconds / MathF.Max(charSec, 0.001f)) + 1;
        }
        if (!next.Object.IsActive) return;
        next.IsEnabled = !Typing;
        next.Area.Position = next.Area.Position with { Y = usualContinueArrowY + ContinueArrowBobHeightPx * currentAnimationTime.GetWave(6) };
    }

    /// <summary>Shows the speaker's face. A face without a painted image is made while the game runs, so it may be missing at first.</summary>
    private void ShowFace()
    {
        face.Sprite = NpcFaces.Get(faceId);
        face.IsEnabled = face.Sprite != null;
        faceRaw.Texture = !face.IsEnabled && faceId == "hero" ? HeroPortrait.Shot : null;
        faceRaw.IsEnabled = faceRaw.Texture != null;
    }
}
