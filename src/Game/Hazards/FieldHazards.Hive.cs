namespace Lampwarren.Game.Hazards;

// Honey and combs of the hive, whirls of the desert.
public sealed partial class FieldHazards
{
    private void StepHoney(Hz h)
    {
    }

    private void DrawHoney(Hz h)
    {
    }

    private void StepSand(Hz h)
    {
    }

    private void DrawSand(Hz h)
    {
    }

    private void StepComb(Hz h)
    {
    }

    private void DrawComb(Hz h)
    {
    }
}
