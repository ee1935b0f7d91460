/*
 * Tells how far an AssetRequest has come, beginning with Loading.
 */
namespace Lampwarren.Engine.Assets;

/// <summary>
/// IsFinished is true for Failed too, not only for Done.
/// </summary>
public enum AssetStatus { Loading, Done, Failed }
