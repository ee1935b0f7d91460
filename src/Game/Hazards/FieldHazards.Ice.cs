namespace Lampwarren.Game.Hazards;

// Thin ice, snowballs and statues that breathe cold.
public sealed partial class FieldHazards
{
    private void StepThin(Hz h)
    {
    }

    private void DrawThin(Hz h)
    {
    }

    private void StepRoll(Hz h)
    {
    }

    private void DrawRoll(Hz h)
    {
    }

    private void StepStatue(Hz h)
    {
    }

    private void DrawStatue(Hz h)
    {
    }
}
