using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Field.Things;

// A chest inside a house belongs to somebody: it asks before it's opened.
public sealed partial class Chest
{
    /// <summary>How far the hero must go before a refused chest can be hit again.</summary>
    private const float HouseAway = 2.5f;

    public bool House;

    /// <summary>The player is being asked.</summary>
    public bool Asking { get; private set; }

    /// <summary>Refused, until the hero walks away.</summary>
    public bool Wait { get; private set; }

    private void Ask()
    {
        Hp = 2;
        Wait = true;
    }

    private void StopWaiting(GameField field) =>
        Wait = Monster.FlatDistance(field.Hero!.Object.WorldPosition, Pos) <= HouseAway;
}
