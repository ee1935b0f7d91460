using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Passes typed and composed text from the window to the game. When the player leaves a text field, the system's text input stays active
/// a little longer. Input methods answer late: they may still send a word that the field has already taken over unfinished. If nobody
/// received that answer, it would disturb the first key press in the next text field.
/// </summary>
internal sealed unsafe class SystemTextInput(SDL_Window* window) : ITextInput
{
    private const ulong ExtraTimeMs = 100;

    /// <summary>The unfinished word, and the unfinished word that a text field has taken over when the player left it.</summary>
    private string unfinishedWord = "", wordTakenOver = "";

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
        InputMethod.Activate(window);
        InputMethod.MoveCandidates(area.x, area.y + area.h);
    }

    public void End()
    {
        wordTakenOver = unfinishedWord;
        unfinishedWord = "";
        // Stopping and starting makes the input method discard its unfinished word.
        SDL_StopTextInput(window);
        SDL_StartTextInput(window);
        InputMethod.DiscardComposition();
        endsAt = SDL_GetTicks() + ExtraTimeMs;
    }

    /// <summary>Stops the text input when its extra time is over. Call it once per frame.</summary>
    public void Update()
    {
        if (SDL_GetTicks() < endsAt) return;
        endsAt = ulong.MaxValue;
        SDL_StopTextInput(window);
        InputMethod.Deactivate();
        // The input method may have received the release of a key. Without a reset, that key would count as pressed forever.
        SDL_ResetKeyboard();
    }

    public void Type(string text)
    {
        unfinishedWord = "";
        if (text != wordTakenOver) Input.ReportText(text);
        wordTakenOver = "";
    }

    public void Compose(string text)
    {
        unfinishedWord = text;
        if (text.Length > 0) wordTakenOver = "";
        Input.ReportComposition(text);
    }
}
