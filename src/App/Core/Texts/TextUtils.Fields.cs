using Mirevo.Engine;

namespace Mirevo.Core.Texts;

public static partial class TextUtils
{
    /// <summary>Fills the first text at or below the named part of a layout, if there is one.</summary>
    public static void SetText(SceneObject layout, string element, string text)
    {
        if (Scenegraph.Find(layout, element)?.FindInChildren<Text>(inactive: true) is { } field)
            field.Value = text;
    }

    /// <summary>As <see cref="SetText"/>, with the text of a term; a missing part is an error.</summary>
    public static void SetLocalisedText(SceneObject layout, string element, string localisationID)
    {
        if (Scenegraph.Find(layout, element) is null)
            Log.Error("Texts", $"Cannot find child object {element}");
        SetText(layout, element, Localisation.GetText(localisationID));
    }
}
