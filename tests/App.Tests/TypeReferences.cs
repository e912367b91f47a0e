/*
 * Finds out which outermost types of one assembly refer to which others, by walking its metadata
 * and method bodies with Mono.Cecil. ReadFrom starts at the top-level types and gathers raw
 * references through the UsedBy overloads, which descend into nested types, methods and
 * instruction operands. PartsOf then splits arrays and generics into plain types, and Outermost
 * lifts nested ones to the type around them.
 */
using Mono.Cecil;

namespace Mirevo.App.Tests;

/// <summary>Reads from a built assembly which of its types use which others. Constants leave no trace there.</summary>
internal static class TypeReferences
{
    public static IReadOnlyCollection<(string User, string Used)> ReadFrom(string path)
    {
        using var module = ModuleDefinition.ReadModule(path);
        // A type defined here has the module itself as its scope, so references into other
        // assemblies drop out. Pairs can repeat. The list is filled before the module is disposed
        // of.
        return [.. from user in module.Types
                   from used in UsedBy(user).SelectMany(PartsOf).Select(Outermost)
                   where used.Scope == module && used.FullName != user.FullName
                   select (user.FullName, used.FullName)];
    }

    private static IEnumerable<TypeReference?> UsedBy(TypeDefinition type) =>
    [
        type.BaseType,
        .. type.Interfaces.Select(static one => one.InterfaceType),
        .. type.CustomAttributes.Select(static one => one.AttributeType),
        .. type.GenericParameters.SelectMany(static one => one.Constraints).Select(static one => one.ConstraintType),
        .. type.Fields.Select(static one => one.FieldType),
        .. type.Methods.SelectMany(UsedBy),
        .. type.NestedTypes.SelectMany(UsedBy), // Iterators, async methods and lambdas, too.
    ];

    /// <summary>
    /// The cast selects the overload for operands, which reads the signature; without it the method
    /// would call itself forever. Abstract methods have no body and add nothing from there.
    /// </summary>
    private static IEnumerable<TypeReference?> UsedBy(MethodDefinition method) =>
    [
        .. UsedBy((MethodReference)method),
        .. method.GenericParameters.SelectMany(static one => one.Constraints).Select(static one => one.ConstraintType),
        .. method.Body?.Variables.Select(static one => one.VariableType) ?? [],
        .. method.Body?.Instructions.SelectMany(static one => UsedBy(one.Operand)) ?? [],
    ];

    /// <summary>
    /// An instruction without operand arrives as null and, like numbers and strings, ends in the
    /// last case.
    /// </summary>
    private static IEnumerable<TypeReference?> UsedBy(object operand) => operand switch
    {
        TypeReference type => [type],
        FieldReference field => [field.DeclaringType, field.FieldType],
        MethodReference method =>
        [
            method.DeclaringType,
            method.ReturnType,
            .. method.Parameters.Select(static one => one.ParameterType),
            .. (method as GenericInstanceMethod)?.GenericArguments ?? [],
        ],
        _ => [],
    };

    /// <summary>The types that a list, an array or the like is made of, and its own.</summary>
    private static IEnumerable<TypeReference> PartsOf(TypeReference? type) => type switch
    {
        null or GenericParameter or FunctionPointerType => [],
        GenericInstanceType generic => [generic.ElementType, .. generic.GenericArguments.SelectMany(PartsOf)],
        TypeSpecification made => PartsOf(made.ElementType),
        _ => [type],
    };

    /// <summary>
    /// For C nested in B nested in A this climbs to A.
    /// </summary>
    private static TypeReference Outermost(TypeReference type) =>
        type.DeclaringType is { } outer ? Outermost(outer) : type;
}
