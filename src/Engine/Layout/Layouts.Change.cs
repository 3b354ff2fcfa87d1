using System.Reflection;

namespace Engine;

public sealed partial class Layouts
{
    /// <summary>Gives a node that is already made another value for an attribute, written as in a layout.</summary>
    public void Change(Node node, string attribute, string value)
    {
        var change = new MarkupAttribute(attribute, value, node.Path);
        string name = char.ToUpperInvariant(attribute[0]) + attribute[1..];
        foreach (object part in node.Components.Prepend<object>(node))
        {
            if (part.GetType().GetProperty(name) is not { SetMethod.IsPublic: true } property || !Values.Reads(property.PropertyType)) continue;
            property.SetValue(part, Values.Read(change, property.PropertyType, Styles));
            return;
        }
        throw change.Error($"nothing here has an attribute \"{attribute}\"");
    }
}
