using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Reflection;
using Mirevo.Core.Content;
using Mirevo.StepGraph;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// A class of components that authored files may name. Its fields are the properties that can be set, its events, and what its
/// constructor asks for.
/// </summary>
public sealed class ComponentClass
{
    private static readonly FrozenDictionary<string, Type> _types =
        new[] { typeof(ComponentClass).Assembly, typeof(Component).Assembly }
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, IsNested: false, IsGenericType: false })
            .ToFrozenDictionary(static type => type.Name);

    private static readonly ConcurrentDictionary<string, ComponentClass> _known = [];

    private readonly Type _type;
    private readonly ConstructorInfo? _constructor;
    private readonly Dictionary<string, ComponentField> _fields;

    private ComponentClass(Type type, IContractResolver contracts)
    {
        _type = type;
        _constructor = type.GetConstructors().MinBy(static one => one.GetParameters().Length);
        _fields = ComponentField.Of(type, _constructor, contracts);
    }

    public static IEnumerable<Type> All => _types.Values;

    /// <summary>Those that lists can name.</summary>
    public static IEnumerable<Type> ForAuthors => All.Where(static type => !IsOfStep(type) && !IsThereAlready(type));

    public IReadOnlyDictionary<string, ComponentField> Fields => _fields;

    /// <exception cref="JsonSerializationException">Files cannot name it; the message says why.</exception>
    public static ComponentClass Get(string name, IContractResolver contracts)
    {
        if (!_types.TryGetValue(name, out var type))
            throw new JsonSerializationException($"there is no component \"{name}\"; {Spelling.Suggest(name, ForAuthors.Select(static one => one.Name))}");
        if (IsOfStep(type))
            throw new JsonSerializationException($"\"{name}\" belongs to a step: a graph names it");
        if (IsThereAlready(type))
            throw new JsonSerializationException($"there is one \"{name}\" already, and there can be no second");
        return _known.GetOrAdd(name, _ => new ComponentClass(type, contracts));
    }

    private static bool IsOfStep(Type type) => type.IsSubclassOf(typeof(Sequence)) || type.IsSubclassOf(typeof(StepAddon));

    private static bool IsThereAlready(Type type) =>
        type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy) is not null;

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

    /// <summary>
    /// Puts a new one on an object. If the object has one that no list has put there, such as the button of a panel, the fields
    /// change that instead.
    /// </summary>
    /// <param name="isListed">Whether a list has made a component.</param>
    /// <param name="isNew">It was not there before.</param>
    /// <returns>With what takes it back.</returns>
    public (Component Component, Action End) PutOn(SceneObject item, Dictionary<string, object?> values, Func<Component, bool> isListed, out bool isNew)
    {
        isNew = false;
        if (item.Components.FirstOrDefault(one => one.GetType() == _type && !isListed(one)) is { } known)
        {
            var end = values.Aggregate(static () => { }, (others, value) => _fields[value.Key].Undo(known, value.Value) + others);
            Set(known, static _ => true);
            return (known, end);
        }
        isNew = true;
        var component = Make(values);
        Set(component, static field => field.IsEarly);
        item.Add(component, one => Set(one, static field => !field.IsEarly));
        return (component, component.Destroy);

        void Set(Component component, Func<ComponentField, bool> chooses)
        {
            foreach (var (name, value) in values.Where(value => chooses(_fields[value.Key])))
                _fields[name].Set(component, value);
        }
    }

    private object? Read(string name, JToken token, JsonSerializer serializer)
    {
        if (!_fields.TryGetValue(name, out var field))
            throw new JsonSerializationException($"there is no field \"{name}\"; {Spelling.Suggest(name, _fields.Keys)}");
        return token.Type != JTokenType.Null || field.Required == Required.Default
            ? serializer.Deserialize(token.CreateReader(), field.Type)
            : throw new JsonSerializationException($"\"{name}\" cannot be empty");
    }

    private Component Make(Dictionary<string, object?> values) => (Component)(_constructor is null
        ? Activator.CreateInstance(_type, nonPublic: true)!
        : _constructor.Invoke([.. _constructor.GetParameters().Select(one => values.GetValueOrDefault(one.Name!, one.DefaultValue))]));
}
