namespace Lampwarren.Game.Hazards;

// Vines, spore bushes and gas.
public sealed partial class FieldHazards
{
    private void StepVine(Hz h)
    {
    }

    private void DrawVine(Hz h)
    {
    }

    private void StepSpore(Hz h)
    {
    }

    private void DrawSpore(Hz h)
    {
    }

    private void StepGas(Hz h)
    {
    }

    private void DrawGas(Hz h)
    {
    }
}
