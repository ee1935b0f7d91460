namespace Lampwarren.Engine.Assets;

/// <summary>The address under which a template is found, such as "Popup/OptionsPopup".</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateAttribute(string address, params string[] labels) : Attribute
{
    public string Address { get; } = address;

    public string[] Labels { get; } = labels;
}
