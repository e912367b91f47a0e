using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices;

/// <summary>What goes wrong with the next calls of a path: for tests and demonstrations.</summary>
public sealed record Fault
{
    /// <summary>The start of the path, such as "/sessions".</summary>
    public required string Path { get; init; }

    public int Calls { get; init; } = 1;

    public int DelayMilliseconds { get; init; }

    /// <summary>Answered instead of doing anything; 0 lets the call through.</summary>
    public int Status { get; init; }

    /// <summary>Sent as the reply's text, for replies that no client can read.</summary>
    public string? Reply { get; init; }

    /// <summary>Ends the connection without a reply.</summary>
    public bool Cut { get; init; }
}

public sealed class FaultPlan
{
    private readonly ConcurrentQueue<Fault> _faults = new();

    public void Add(Fault fault)
    {
        for (int i = 0; i < fault.Calls; i++)
            _faults.Enqueue(fault);
    }

    public void Clear() => _faults.Clear();

    internal async Task Apply(HttpContext context, RequestDelegate next)
    {
        if (Take(context.Request.Path) is not { } fault)
        {
            await next(context);
            return;
        }
        await Task.Delay(fault.DelayMilliseconds, context.RequestAborted);
        if (fault.Cut)
        {
            context.Abort();
        }
        else if (fault.Status != 0 || fault.Reply is not null)
        {
            context.Response.StatusCode = fault.Status == 0 ? StatusCodes.Status200OK : fault.Status;
            await context.Response.WriteAsync(fault.Reply ?? "");
        }
        else
        {
            await next(context);
        }
    }

    /// <summary>The oldest fault for this path, which counts as used.</summary>
    private Fault? Take(PathString path)
    {
        Fault? taken = null;
        for (int count = _faults.Count; count > 0 && _faults.TryDequeue(out var fault); count--)
        {
            if (taken is null && path.StartsWithSegments(fault.Path))
                taken = fault;
            else
                _faults.Enqueue(fault);
        }
        return taken;
    }
}

internal static class FaultEndpoints
{
    public static void MapFaults(this IEndpointRouteBuilder routes, FaultPlan plan)
    {
        routes.MapPost("/faults", (Fault fault) => plan.Add(fault));
        routes.MapDelete("/faults", plan.Clear);
    }
}
