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
        foreach (object owner in new object[] { target }.Concat(target.Components))
        {
            if (Find(owner.GetType(), trigger.Call) is not { } member)
                continue;
            try
            {
                Run(owner, member, trigger.With is { } value ? type => Read(value, type, serializer) : type => Convert(handed, type));
            }
            catch (Exception error) when (error is JsonException or FormatException or InvalidCastException or OverflowException or NotThereYetException)
            {
                Log.Error("Triggers", $"{target}, {trigger.Call}: {error.Message}");
            }
            return;
        }
        Log.Error("Triggers", $"{target} has nothing to call that is named {trigger.Call}");
    }

    /// <summary>A method that needs one value at most, or a property that can be set. Null if there is neither.</summary>
    public static MemberInfo? Find(Type type, string name) => (MemberInfo?)type.GetMethods(Public)
        .Where(method => method.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && method is { IsGenericMethod: false, IsSpecialName: false }
            && method.DeclaringType != typeof(object) && method.GetParameters().Skip(1).All(static one => one.IsOptional))
        .MaxBy(static method => method.GetParameters().Length)
        ?? type.GetProperties(Public).FirstOrDefault(property => property.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && property.SetMethod?.IsPublic == true);

    private static void Run(object owner, MemberInfo member, Func<Type, object?> read)
    {
        if (member is PropertyInfo property)
        {
            property.SetValue(owner, read(property.PropertyType), BindingFlags.DoNotWrapExceptions, null, null, null);
            return;
        }
        var method = (MethodInfo)member;
        object?[] values = [.. method.GetParameters().Select(static one => one.HasDefaultValue ? one.DefaultValue : null)];
        if (values.Length > 0)
            values[0] = read(method.GetParameters()[0].ParameterType) ?? values[0];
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
        return type.IsEnum ? Enum.Parse(type, $"{value}", ignoreCase: true) : System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
    }
}
