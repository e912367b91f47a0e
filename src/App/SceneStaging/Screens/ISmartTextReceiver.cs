namespace Mirevo.SceneStaging.Screens;

/// <summary>A part of a slide that makes more of its text than to show it.</summary>
public interface ISmartTextReceiver
{
    /// <summary>The end of its term.</summary>
    string GetName();

    /// <param name="localeID">The term.</param>
    void Set(string localeID);
}
