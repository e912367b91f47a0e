namespace Mirevo.Engine.Drawing;

/// <summary>
/// The program text of a kind of surface: GLSL with a part for VERTEX and one for FRAGMENT, behind the common
/// declarations of Shaders/Common.glsl. What a material sets switches parts on: "Has" and a texture's name, and its
/// own switches.
/// </summary>
public sealed class Shader(string name, string source)
{
    public string Name => name;

    public string Source => source;

    /// <summary>Light, shadow and gloss.</summary>
    public static Shader Lit { get; } = BuiltIn("Lit");

    /// <summary>Colours as they are.</summary>
    public static Shader Unlit { get; } = BuiltIn("Unlit");

    /// <summary>The texture "_ReflectionTex", seen in the same place of the screen.</summary>
    public static Shader Mirror { get; } = BuiltIn("Mirror");

    internal static Shader Smooth { get; } = BuiltIn("Smooth");

    internal static Shader Depth { get; } = BuiltIn("Depth");

    internal static Shader StandIn { get; } = BuiltIn("StandIn");

    internal static string Common { get; } = Read("Common");

    /// <summary>A missing file is logged; what uses it is drawn in magenta.</summary>
    public static Shader Load(string path)
    {
        try
        {
            return new Shader(path, File.ReadAllText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Drawing", $"Shader {path} cannot be used: {error.Message}");
            return StandIn;
        }
    }

    internal static Shader BuiltIn(string name) => new(name, Read(name));

    private static string Read(string name)
    {
        using var stream = typeof(Shader).Assembly.GetManifestResourceStream($"Shaders/{name}.glsl")
            ?? throw new InvalidOperationException($"There is no built-in shader \"{name}\".");
        return new StreamReader(stream).ReadToEnd();
    }
}
