namespace Mirevo.Engine.Drawing;

/// <summary>How a surface covers what is behind it.</summary>
public enum Blending
{
    Opaque,

    /// <summary>Lets through as much as its alpha says.</summary>
    Transparent,
}

/// <summary>
/// What a surface looks like: a shader with named colours, numbers, textures and switches. Renderers may share one.
/// </summary>
public sealed class Material(Shader shader)
{
    private readonly Dictionary<string, Vector4> _values = new() { ["Colour"] = Vector4.One };
    private readonly Dictionary<string, Texture> _textures = [];
    private readonly SortedSet<string> _switches = new(StringComparer.Ordinal);
    private readonly Dictionary<string, ShaderProgram> _programs = [];

    private Material(Material other)
        : this(other.Shader)
    {
        (Name, Blending, AlwaysOnTop, DoubleSided, Order) =
            (other.Name, other.Blending, other.AlwaysOnTop, other.DoubleSided, other.Order);
        _values = new(other._values);
        _textures = new(other._textures);
        _switches = new(other._switches, StringComparer.Ordinal);
    }

    public string Name { get; set; } = "";

    public Shader Shader { get; } = shader;

    public Blending Blending { get; set; }

    /// <summary>Nothing in the room hides it.</summary>
    public bool AlwaysOnTop { get; set; }

    public bool DoubleSided { get; set; }

    /// <summary>Higher ones are drawn later, whatever their distance.</summary>
    public int Order { get; set; }

    /// <summary>Red, green, blue and alpha, which tint the picture. As people pick colours, not linear.</summary>
    public Vector4 Colour
    {
        get => GetValue("Colour");
        set => SetColour("Colour", value);
    }

    public Texture? Texture
    {
        get => GetTexture("ColourMap");
        set => SetTexture("ColourMap", value);
    }

    public Material Copy() => new(this);

    /// <summary>Nothing of a colour that was never set.</summary>
    public Vector4 GetColour(string name) => GetValue(name);

    public void SetColour(string name, Vector4 colour) => _values[name] = colour;

    public void SetFloat(string name, float value) => _values[name] = new Vector4(value, 0, 0, 0);

    public float GetFloat(string name) => GetValue(name).X;

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? texture)
    {
        bool had = _textures.Remove(name);
        if (texture is not null)
            _textures[name] = texture;
        if (had != texture is not null)
            _programs.Clear();
    }

    public void SetSwitch(string name, bool on)
    {
        if (on ? _switches.Add(name) : _switches.Remove(name))
            _programs.Clear();
    }

    internal Vector4 GetValue(string name) => _values.GetValueOrDefault(name);

    /// <param name="more">Switches of the mesh that is drawn.</param>
    internal ShaderProgram ProgramOn(GraphicsDevice device, string more = "")
    {
        if (!_programs.TryGetValue(more, out var program))
            _programs[more] = program = device.Compile(Shader, $"{Switches()} {more}");
        return program;
    }

    private string Switches() => string.Join(' ',
        _textures.Keys.Order(StringComparer.Ordinal).Select(static name => $"Has{name}").Concat(_switches));
}
