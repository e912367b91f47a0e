using System.Collections;
using System.Globalization;
using System.Reflection;
using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>Calls a method by its name, or sets a property: that of an object, or of the first of its components that has it.</summary>
internal static class MemberCall
{
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    /// <param name="handed">What the event hands over.</param>
    /// <param name="serializer">Reads what the trigger gives in its place.</param>
    public static void Run(SceneObject target, Trigger trigger, object? handed, JsonSerializer serializer)
    {
        if (new object[] { target }.Concat(target.Components).FirstOrDefault(one => Find(one.GetType(), trigger.Call).Any()) is not { } owner)
        {
            Log.Error("Triggers", $"{target} has nothing to call that is named {trigger.Call}");
            return;
        }
        try
        {
            var (member, value) = Choose(Find(owner.GetType(), trigger.Call), trigger.With, handed, serializer);
            Run(owner, member, value);
        }
        catch (Exception error) when (IsMisfit(error))
        {
            Log.Error("Triggers", $"{target}, {trigger.Call}: {error.Message}");
        }
    }

    /// <summary>Methods that need one value at most, and properties that can be set.</summary>
    public static IEnumerable<MemberInfo> Find(Type type, string name) =>
    [
        .. type.GetMethods(Public)
            .Where(method => method.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && method is { IsGenericMethod: false, IsSpecialName: false }
                && method.DeclaringType != typeof(object) && method.GetParameters().Skip(1).All(static one => one.IsOptional)),
        .. type.GetProperties(Public).Where(property => property.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && property.SetMethod?.IsPublic == true),
    ];

    /// <summary>
    /// Of several with one name, the first that takes what is given. One that needs no value comes first if there is none, and last
    /// if an event hands one over; what the trigger itself gives is not passed over.
    /// </summary>
    private static (MemberInfo Member, object? Value) Choose(IEnumerable<MemberInfo> members, JToken? given, object? handed, JsonSerializer serializer)
    {
        bool hasValue = given is not null || handed is not null;
        MemberInfo[] ordered = [.. members.OrderBy(member => TakesValue(member) != hasValue)];
        if (given is not null)
            ordered = [.. ordered.Where(member => TakesValue(member) == TakesValue(ordered[0]))];
        foreach (var member in ordered.SkipLast(1))
        {
            try
            {
                return (member, ReadFor(member));
            }
            catch (Exception error) when (IsMisfit(error))
            {
                // The next one may take it.
            }
        }
        return (ordered[^1], ReadFor(ordered[^1]));

        object? ReadFor(MemberInfo member) => TypeOf(member) switch
        {
            null => null,
            var type => given is not null ? Read(given, type, serializer) : Convert(handed, type),
        };
    }

    private static bool TakesValue(MemberInfo member) => TypeOf(member) is not null;

    /// <summary>Null if it takes nothing.</summary>
    private static Type? TypeOf(MemberInfo member) =>
        member is PropertyInfo property ? property.PropertyType : ((MethodInfo)member).GetParameters().FirstOrDefault()?.ParameterType;

    private static bool IsMisfit(Exception error) =>
        error is JsonException or FormatException or InvalidCastException or OverflowException or NotThereYetException;

    private static void Run(object owner, MemberInfo member, object? value)
    {
        if (member is PropertyInfo property)
        {
            property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
            return;
        }
        var method = (MethodInfo)member;
        object?[] values = [.. method.GetParameters().Select(static one => one.HasDefaultValue ? one.DefaultValue : null)];
        if (values.Length > 0)
            values[0] = value ?? values[0];
        // A method that takes time is a routine of its component.
        if (method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, values, null) is IEnumerator steps && owner is Component component)
            component.StartRoutine(steps);
    }

    private static object? Read(JToken value, Type type, JsonSerializer serializer) =>
        (value is JValue { Value: string text } ? new JValue(StateManagement.FillText(text)) : value).ToObject(type, serializer);

    private static object? Convert(object? value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (value is null || type.IsInstanceOfType(value))
            return value;
        if (!type.IsEnum)
            return System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        return Enum.TryParse(type, $"{value}", ignoreCase: true, out object? one) ? one : throw new FormatException($"there is no \"{value}\"");
    }
}
