using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>Trails of the blade and flashes where it hits.</summary>
public sealed class SlashFx : Component;
