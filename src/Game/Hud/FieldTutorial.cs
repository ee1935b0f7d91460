using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hud;

/// <summary>Leads a new player through the first steps.</summary>
public sealed class FieldTutorial : Component;
