namespace Lampwarren.Engine.Assets;

/// <summary>Sets the address with which a template is loaded, such as "Popup/OptionsPopup".</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateAttribute(string address, params string[] labels) : Attribute
{
    public string AssetAddress { get; } = address;

    public string[] AssetLabels { get; } = labels;
}
