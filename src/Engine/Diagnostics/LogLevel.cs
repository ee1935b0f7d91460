/*
 * Ranks log messages by rising severity, since Log counts everything from Error upwards as a
 * problem.
 */
namespace Lampwarren.Engine.Diagnostics;

public enum LogLevel { Info, Warning, Error, Exception }
