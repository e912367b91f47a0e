using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Reflection;
using System.Runtime.CompilerServices;
using Mirevo.StepGraph;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// A class of components that authored files may name. Its fields are the properties that can be set, its events, and what its
/// constructor asks for.
/// </summary>
internal sealed class ComponentClass
{
    private static readonly FrozenDictionary<string, Type> _types =
        new[] { typeof(ComponentClass).Assembly, typeof(Component).Assembly }
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, IsNested: false, IsGenericType: false })
            .DistinctBy(static type => type.Name)
            .ToFrozenDictionary(static type => type.Name);

    private static readonly ConcurrentDictionary<string, ComponentClass> _known = [];

    private readonly Type _type;
    private readonly ConstructorInfo? _constructor;
    private readonly Dictionary<string, Field> _fields = [];

    private ComponentClass(Type type, IContractResolver contracts)
    {
        _type = type;
        _constructor = type.GetConstructors().MinBy(static one => one.GetParameters().Length);
        foreach (var parameter in _constructor?.GetParameters() ?? [])
            _fields[parameter.Name!] = new(parameter.ParameterType, parameter.HasDefaultValue ? Required.DisallowNull : Required.Always);
        foreach (var happening in type.GetEvents(BindingFlags.Public | BindingFlags.Instance))
            Add(happening.Name, new(happening.EventHandlerType!, Required.DisallowNull) { Set = (component, value) => happening.AddEventHandler(component, (Delegate?)value) });
        foreach (var property in ((JsonObjectContract)contracts.ResolveContract(type)).Properties)
            Add(property.PropertyName!, new(property.PropertyType!, property.Required) { Set = property.ValueProvider!.SetValue, IsEarly = IsInitOnly(property) });
    }

    public static IEnumerable<Type> All => _types.Values;

    /// <exception cref="JsonSerializationException">Files cannot name it; the message says why.</exception>
    public static ComponentClass Get(string name, IContractResolver contracts)
    {
        if (!_types.TryGetValue(name, out var type))
            throw new JsonSerializationException($"there is no component \"{name}\"");
        if (type.IsSubclassOf(typeof(Sequence)) || type.IsSubclassOf(typeof(StepAddon)))
            throw new JsonSerializationException($"\"{name}\" belongs to a step: a graph names it");
        if (type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy) is not null)
            throw new JsonSerializationException($"there is one \"{name}\" already, and there can be no second");
        return _known.GetOrAdd(name, _ => new ComponentClass(type, contracts));
    }

    /// <summary>The values of an entry's fields.</summary>
    /// <param name="report">Hears of each that is at fault. Those are left out.</param>
    public Dictionary<string, object?> Read(JObject fields, JsonSerializer serializer, Action<JToken, JsonException> report)
    {
        var values = new Dictionary<string, object?>();
        foreach (var (name, token) in fields)
        {
            try
            {
                values[name] = Read(name, token!, serializer);
            }
            catch (JsonException error)
            {
                report(token!, error);
            }
        }
        foreach (var (name, _) in _fields.Where(field => field.Value.Required == Required.Always && !fields.ContainsKey(field.Key)))
            report(fields, new JsonSerializationException($"the field \"{name}\" is missing"));
        return values;
    }

    /// <summary>Puts a new one on an object.</summary>
    public Component AddTo(SceneObject item, Dictionary<string, object?> values)
    {
        var component = (Component)(_constructor is null
            ? Activator.CreateInstance(_type, nonPublic: true)!
            : _constructor.Invoke([.. _constructor.GetParameters().Select(one => values.GetValueOrDefault(one.Name!, one.DefaultValue))]));
        Set(component, isEarly: true);
        return item.Add(component, one => Set(one, isEarly: false));

        void Set(Component component, bool isEarly)
        {
            foreach (var (name, value) in values)
            {
                if (_fields[name] is { Set: { } set } field && field.IsEarly == isEarly)
                    set(component, value);
            }
        }
    }

    private object? Read(string name, JToken token, JsonSerializer serializer)
    {
        if (!_fields.TryGetValue(name, out var field))
            throw new JsonSerializationException($"there is no field \"{name}\"");
        return token.Type != JTokenType.Null || field.Required == Required.Default
            ? serializer.Deserialize(token.CreateReader(), field.Type)
            : throw new JsonSerializationException($"\"{name}\" cannot be empty");
    }

    private static bool IsInitOnly(JsonProperty property) => property.DeclaringType!.GetProperty(property.UnderlyingName!)?
        .SetMethod?.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)) == true;

    private void Add(string name, Field field) => _fields.TryAdd(char.ToLowerInvariant(name[0]) + name[1..], field);

    private sealed record Field(Type Type, Required Required)
    {
        /// <summary>Null for what the constructor takes.</summary>
        public Action<object, object?>? Set { get; init; }

        /// <summary>Widgets build themselves of what is set with "init"; everything else may need the object.</summary>
        public bool IsEarly { get; init; }
    }
}
