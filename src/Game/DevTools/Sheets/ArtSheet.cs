using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>
/// A page of painted things at game size, for looking at them while you work on them. (0, 0) is the lower left corner of the screen, and
/// one unit is one design pixel.
/// </summary>
public abstract class ArtSheet : Component
{
    protected const float WidthPx = GameUnits.ReferenceWidth, HeightPx = GameUnits.ReferenceHeight;

    private static readonly Dictionary<string, Func<ArtSheet>> SheetsForDevelopers = new()
    {
        ["Painter"] = static () => new PainterSheet(),
        ["Depth"] = static () => new DepthSheet(),
        ["Sprites"] = static () => new SpriteSheet(),
        ["Shrines"] = static () => new ShrineSheet(),
        ["Pets"] = static () => new PetSheet(),
        ["Faces"] = static () => new FaceSheet(),
    };

    private BossPaint paint = null!;

    public static IReadOnlyCollection<string> SheetNames => SheetsForDevelopers.Keys;

    protected virtual Color Background => BossPaint.C("#5b4c52");

    /// <summary>Opens a page in a scene of its own.</summary>
    public static void Open(string sheetName)
    {
        var root = new SceneObject(sheetName);
        root.Add(SheetsForDevelopers[sheetName]());
        SceneTree.OpenScene(root);
    }

    /// <summary>Paints the whole page. Called in every frame.</summary>
    protected abstract void Paint(BossPaint paint, float time);

    protected override void OnCreated()
    {
        paint = BossPaint.Create("Paint", Object);
        var camera = new SceneObject("Camera", Object) { Position = new Vector2(WidthPx, HeightPx) / 2 / GameUnits.HtmlCellPx };
        camera.Add<Camera>(c => (c.ViewHalfHeight, c.Background) = (HeightPx / 2 / GameUnits.HtmlCellPx, Background));
        StartRoutine(AtlasManager.Instance.Load());
    }

    protected override void OnLateUpdate()
    {
        if (!AtlasManager.Instance.IsLoaded) return;
        paint.BeginFrame();
        Paint(paint, (float)Clock.Time.Seconds);
        paint.EndFrame();
    }

    /// <summary>Arranges samples in rows from top to bottom, each with its name below it.</summary>
    protected static void PaintRows(IEnumerable<ArtSample> samples, BossPaint.Layer layer)
    {
        const float Gap = 12, NamePx = 11;
        var row = new List<ArtSample>();
        float rowWidth = Gap, y = HeightPx - Gap;
        // Fill a row until the next sample doesn't fit into it. Each sample is narrower than the page.
        foreach (var sample in samples)
        {
            if (rowWidth + sample.WidthWithNamePx > WidthPx - Gap) EndRow();
            row.Add(sample);
            rowWidth += sample.WidthWithNamePx + Gap;
        }
        EndRow();

        void EndRow()
        {
            y -= row.Max(static p => p.Size.Y);
            var x = Gap;
            foreach (var sample in row)
            {
                sample.Draw(x + sample.WidthWithNamePx / 2, y);
                layer.Text(sample.Name, x + sample.WidthWithNamePx / 2, y - 1.3f * NamePx, NamePx, Color.White);
                x += sample.WidthWithNamePx + Gap;
            }
            row.Clear();
            rowWidth = Gap;
            y -= Gap + 1.5f * NamePx;
        }
    }

    /// <param name="Name">Text below the sample.</param>
    /// <param name="Size">Size in design pixels.</param>
    /// <param name="Draw">Paints the sample. Gets the middle of its lower edge.</param>
    protected sealed record ArtSample(string Name, Vector2 Size, Action<float, float> Draw)
    {
        public float WidthWithNamePx => MathF.Max(Size.X, Name.Length * 5.5f);
    }
}
