namespace Lampwarren.Game.Hazards;

// Towers, tiles and beams of the crystal caves, and the vents of hell.
public sealed partial class FieldHazards
{
    private void StepTower(Hz h)
    {
    }

    private void DrawTower(Hz h)
    {
    }

    private void StepTiles(Hz h)
    {
    }

    private void DrawTiles(Hz h)
    {
    }

    private void StepHBeam(Hz h)
    {
    }

    private void DrawHBeam(Hz h)
    {
    }

    private void StepVent(Hz h)
    {
    }

    private void DrawVent(Hz h)
    {
    }
}
