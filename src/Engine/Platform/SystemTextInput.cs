using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Typed and composed text of a window. Input methods answer late: they may still hand over a word that its field took
/// unfinished when the player left, and unheard, an answer would spoil the first key in the next field. So the system's
/// text input ends a moment later than the player's typing.
/// </summary>
internal sealed unsafe class SystemTextInput(SDL_Window* window) : ITextInput
{
    private const ulong AnswerTime = 100;

    /// <summary>What is being composed, and what a field took before it was finished.</summary>
    private string composing = "", taken = "";

    private ulong endsAt = ulong.MaxValue;

    public void Begin(in Rect line)
    {
        var density = SDL_GetWindowPixelDensity(window);
        var area = new SDL_Rect
        {
            x = (int)((Screen.Left + line.Left) / density),
            y = (int)((Screen.WindowHeight - Screen.Bottom - line.Top) / density),
            w = (int)(line.Width / density),
            h = (int)(line.Height / density),
        };
        endsAt = ulong.MaxValue;
        SDL_SetTextInputArea(window, &area, 0);
        SDL_StartTextInput(window);
        InputMethod.Begin(window);
        InputMethod.Place(area.x, area.y + area.h);
    }

    public void End()
    {
        taken = composing;
        composing = "";
        // Off and on again: that makes the input method forget.
        SDL_StopTextInput(window);
        SDL_StartTextInput(window);
        InputMethod.Forget();
        endsAt = SDL_GetTicks() + AnswerTime;
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (SDL_GetTicks() < endsAt) return;
        endsAt = ulong.MaxValue;
        SDL_StopTextInput(window);
        InputMethod.End();
        // An input method may have swallowed the release of a key, which would then count as held for ever.
        SDL_ResetKeyboard();
    }

    public void Type(string text)
    {
        composing = "";
        if (text != taken) Input.Type(text);
        taken = "";
    }

    public void Compose(string text)
    {
        composing = text;
        if (text.Length > 0) taken = "";
        Input.Compose(text);
    }
}
