using System.Globalization;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core;

/// <summary>The day to which daily limits apply. It begins in the morning, not at midnight.</summary>
public static class GameDay
{
    /// <summary>The hour of local time at which a new game day begins.</summary>
    public const int ResetHour = 9;

    /// <summary>The current game day as "yyyy-MM-dd".</summary>
    public static string Today => Clock.LocalNow.AddHours(-ResetHour).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
