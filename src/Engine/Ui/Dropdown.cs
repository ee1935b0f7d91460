using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows one of several options. A tap opens a list of all options, and a tap outside of the list closes it.</summary>
public sealed class Dropdown : UiElement, IClickTarget
{
    private IReadOnlyList<string> options = [];
    private SceneObject? outsideClickArea;
    private int selectedIndex;

    /// <summary>Raised with the new index when the player picked another option.</summary>
    public event Action<int>? Changed;

    /// <summary>Shows the selected option.</summary>
    public Label? Caption { get; set; }

    /// <summary>Contains the entries while the list is open. Otherwise it is switched off.</summary>
    public UiRect? List { get; set; }

    public delegate UiNode EntryCreator(string text, bool isSelected);

    public EntryCreator? CreateEntry { get; set; }

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            Close();
            options = value;
            Select(selectedIndex);
        }
    }

    public int SelectedIndex => selectedIndex;

    public bool IsOpen => outsideClickArea != null;

    /// <summary>Selects an option without raising <see cref="Changed"/>.</summary>
    public void Select(int index)
    {
        selectedIndex = Math.Clamp(index, 0, Math.Max(options.Count - 1, 0));
        if (Caption != null) Caption.Text = selectedIndex < options.Count ? options[selectedIndex] : "";
    }

    public void Open()
    {
        if (IsOpen || !IsRunning || List == null || CreateEntry == null) return;
        for (var i = 0; i < options.Count; i++)
        {
            var index = i;
            var entry = CreateEntry(options[i], i == selectedIndex);
            entry.Object.GetOrAdd<UiRect>().MakeButton(() => OnEntryClicked(index));
            entry.Object.SetParent(List.Object);
        }
        var root = Object.GetInSelfOrParents<Canvas>()!;
        // Cover the whole screen with an invisible button that closes the list.
        outsideClickArea = Widgets.ColorArea(Color.Clear).WithName("Catcher").FillParent().MakeButton(Close).Object;
        // The list and the area that closes it get canvases of their own, so that no neighbour covers them and no clip area cuts them off.
        // Of canvases with the same order, the one that was enabled last is on top.
        outsideClickArea.Add(new Canvas { HasOwnDrawingOrder = true, DrawOrder = root.DrawOrder });
        outsideClickArea.SetParent(root.Object);
        List.Object.GetOrAdd<Canvas>().HasOwnDrawingOrder = true;
        List.Object.Get<Canvas>()!.DrawOrder = root.DrawOrder;
        List.Object.IsActive = true;
    }

    [Closes]
    public void Close()
    {
        if (!IsOpen) return;
        outsideClickArea!.Destroy();
        outsideClickArea = null;
        List!.Object.IsActive = false;
        for (var i = List.Object.Children.Count - 1; i >= 0; i--) List.Object.Children[i].Destroy();
    }

    void IClickTarget.OnPointerClick(UiPointer pointer) => Open();

    protected override void OnCreated() => this.MakeTappable();

    protected override void OnDisabled() => Close();

    private void OnEntryClicked(int index)
    {
        Close();
        if (index == selectedIndex) return;
        Select(index);
        Changed?.Invoke(index);
    }
}
