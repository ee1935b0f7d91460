using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Passes typed and composed text from the window to the game.</summary>
internal sealed unsafe class SystemTextInput(SDL_Window* window) : ITextInput
{
    // An input method may still send text for this long after the player has left a text field.
    private const ulong MaxTextDelayAfterEndMs = 100;
    private const ulong NoStopTime = ulong.MaxValue;

    private string unfinishedWord = "";
    // The word that was unfinished when the player left the last text field. The field has kept it, so it must not be typed again.
    private string lateWordToIgnore = "";
    private ulong stopTimeMs = NoStopTime;

    public void Begin(in Rect line)
    {
        var density = SDL_GetWindowPixelDensity(window);
        // SDL measures y from the top of the window, the game from the bottom.
        var area = new SDL_Rect
        {
            x = (int)((Screen.LeftMarginPx + line.Left) / density),
            y = (int)((Screen.WindowHeight - Screen.BottomMarginPx - line.Top) / density),
            w = (int)(line.Width / density),
            h = (int)(line.Height / density),
        };
        // If the player has just left another text field, StopWhenDue would soon stop the text input. Cancel that.
        stopTimeMs = NoStopTime;
        SDL_SetTextInputArea(window, &area, 0);
        SDL_StartTextInput(window);
        InputMethod.Activate(window);
        InputMethod.MoveCandidateList(area.x, area.y + area.h);
    }

    public void End()
    {
        // The text field keeps the unfinished word as normal text. The input method must discard it, otherwise the word would be typed twice.
        lateWordToIgnore = unfinishedWord;
        unfinishedWord = "";
        // A restart makes SDL's input method discard its word. On X11, the player's own method is connected without SDL, so tell it separately.
        SDL_StopTextInput(window);
        SDL_StartTextInput(window);
        InputMethod.DiscardUnfinishedWord();
        // Some input methods still send the discarded word a moment later. Keep the text input on until then, so that Type can receive the word
        // and ignore it. Otherwise the word would disturb the first key press in the next text field.
        stopTimeMs = SDL_GetTicks() + MaxTextDelayAfterEndMs;
    }

    /// <summary>Stops the system's text input a moment after the player has left the text field. Call it once per frame.</summary>
    public void StopWhenDue()
    {
        if (SDL_GetTicks() < stopTimeMs) return;
        stopTimeMs = NoStopTime;
        SDL_StopTextInput(window);
        InputMethod.Deactivate();
        // The input method may have received the release of a key. Without a reset, that key would count as pressed forever.
        SDL_ResetKeyboard();
    }

    public void Type(string text)
    {
        unfinishedWord = "";
        if (text != lateWordToIgnore) Input.ReportText(text);
        lateWordToIgnore = "";
    }

    public void Compose(string text)
    {
        unfinishedWord = text;
        if (text.Length > 0) lateWordToIgnore = "";
        Input.ReportUnfinishedWord(text);
    }
}
