/*
 * Describes one thing an entry can set on a component: the type to read it as, whether it must be
 * given, and delegates that set it and take it back. Of gathers these by name from constructor
 * parameters, serializer properties, events and signals, so that ComponentClass handles the four
 * alike. Undo has to be called before Set, because for a property it reads the old value at that
 * moment.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.SceneStaging.Components;

/// <summary>Something that authored files can set on a component.</summary>
/// <param name="Type">Of what is read for it.</param>
public sealed record ComponentField(Type Type, Required Required)
{
    /// <summary>What the constructor takes is not set again.</summary>
    public Action<object, object?> Set { get; private init; } = static (_, _) => { };

    /// <summary>Asked before a value is set: gives what takes it back.</summary>
    public Func<object, object?, Action> Undo { get; private init; } = static (_, _) => static () => { };

    /// <summary>Widgets build themselves of what is set with "init"; everything else may need the object.</summary>
    public bool IsEarly { get; private init; }

    public static Dictionary<string, ComponentField> Of(Type type, ConstructorInfo? constructor, IContractResolver contracts)
    {
        // The first source to claim a name keeps it. Constructor parameters come first, so a
        // property of the same name is skipped and the value goes in through the constructor
        // alone.
        var fields = new Dictionary<string, ComponentField>();
        // A parameter with a default may be left out but not be null; one without must be given.
        foreach (var parameter in constructor?.GetParameters() ?? [])
            fields[parameter.Name!] = new(parameter.ParameterType, parameter.HasDefaultValue ? Required.DisallowNull : Required.Always);
        foreach (var property in ((JsonObjectContract)contracts.ResolveContract(type)).Properties)
            fields.TryAdd(property.PropertyName!, OfProperty(property));
        foreach (var happening in type.GetEvents(BindingFlags.Public | BindingFlags.Instance))
            fields.TryAdd(NameOf(happening), OfEvent(happening));
        // The runtime name of a generic type ends in a backtick and its arity, so the cut lets a
        // Signal match with or without type arguments.
        foreach (var signal in type.GetProperties().Where(static property => property.PropertyType.Name.Split('`')[0] == nameof(Signal)))
            fields.TryAdd(NameOf(signal), OfSignal(signal));
        return fields;
    }

    private static string NameOf(MemberInfo member) => char.ToLowerInvariant(member.Name[0]) + member.Name[1..];

    private static ComponentField OfProperty(JsonProperty property)
    {
        var values = property.ValueProvider!;
        // An init accessor carries IsExternalInit as a required modifier on its return parameter.
        // If no public property is found, IsEarly stays false.
        var setter = property.DeclaringType!.GetProperty(property.UnderlyingName!)?.SetMethod;
        return new(property.PropertyType!, property.Required)
        {
            Set = values.SetValue,
            Undo = (component, _) =>
            {
                object? before = property.Readable ? values.GetValue(component) : null;
                return () => values.SetValue(component, before);
            },
            IsEarly = setter?.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)) == true,
        };
    }

    private static ComponentField OfEvent(EventInfo happening) => new(happening.EventHandlerType!, Required.DisallowNull)
    {
        Set = (component, handler) => happening.AddEventHandler(component, (Delegate?)handler),
        Undo = (component, handler) => () => happening.RemoveEventHandler(component, (Delegate?)handler),
    };

    private static ComponentField OfSignal(PropertyInfo property)
    {
        // The first parameter of Add decides which delegate type the authored triggers are
        // compiled to.
        var add = property.PropertyType.GetMethod(nameof(Signal.Add))!;
        var remove = property.PropertyType.GetMethod(nameof(Signal.Remove))!;
        return new(add.GetParameters()[0].ParameterType, Required.DisallowNull)
        {
            Set = (component, handler) => add.Invoke(property.GetValue(component), [handler]),
            Undo = (component, handler) => () => remove.Invoke(property.GetValue(component), [handler]),
        };
    }
}
