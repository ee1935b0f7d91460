using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows one of several options; a tap opens the list of all, a tap beside it closes it.</summary>
public sealed class Dropdown : UiElement, IClickTarget
{
    private IReadOnlyList<string> options = [];
    private SceneObject? catcher;
    private int value;

    /// <summary>The player picked another option.</summary>
    public event Action<int>? Changed;

    /// <summary>Shows the present option.</summary>
    public Label? Caption { get; set; }

    /// <summary>Holds the options while it is open; switched off at other times.</summary>
    public UiRect? List { get; set; }

    /// <summary>Builds one entry of the list from its text and whether it is the present one.</summary>
    public Func<string, bool, UiNode>? Entry { get; set; }

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            Close();
            options = value;
            Select(this.value);
        }
    }

    public int Value => value;

    public bool IsOpen => catcher != null;

    /// <summary>Shows this option without raising <see cref="Changed"/>.</summary>
    public void Select(int index)
    {
        value = Math.Clamp(index, 0, Math.Max(options.Count - 1, 0));
        if (Caption != null) Caption.Text = value < options.Count ? options[value] : "";
    }

    public void Open()
    {
        if (IsOpen || !Running || List == null || Entry == null) return;
        for (var i = 0; i < options.Count; i++)
        {
            var index = i;
            var entry = Entry(options[i], i == value);
            entry.Object.GetOrAdd<UiRect>().Button(() => Pick(index));
            entry.Object.SetParent(List.Object);
        }
        var root = Object.GetAbove<Canvas>()!;
        catcher = Widgets.Plain(Color.Clear).Named("Catcher").Fill().Button(Close).Object;
        // On canvases of their own, so that neither neighbours nor clips around the field get in the way.
        catcher.Add(new Canvas { OverridesOrder = true, Order = root.Order });
        catcher.SetParent(root.Object);
        List.Object.GetOrAdd<Canvas>().OverridesOrder = true;
        List.Object.Get<Canvas>()!.Order = root.Order;
        List.Object.Active = true;
    }

    [Closes]
    public void Close()
    {
        if (!IsOpen) return;
        catcher!.Destroy();
        catcher = null;
        List!.Object.Active = false;
        for (var i = List.Object.Children.Count - 1; i >= 0; i--) List.Object.Children[i].Destroy();
    }

    void IClickTarget.OnPointerClick(UiPointer pointer) => Open();

    protected override void OnCreated() => this.Tappable();

    protected override void OnDisabled() => Close();

    private void Pick(int index)
    {
        Close();
        if (index == value) return;
        Select(index);
        Changed?.Invoke(index);
    }
}
