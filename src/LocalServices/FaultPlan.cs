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
    private readonly Lock _lock = new();
    private readonly List<Fault> _faults = [];
    private HashSet<string>? _failedOnce;

    public void Add(Fault fault)
    {
        lock (_lock)
            _faults.AddRange(Enumerable.Repeat(fault, fault.Calls));
    }

    /// <summary>From now on, the first call of each address fails.</summary>
    public void FailEachOnce()
    {
        lock (_lock)
            _failedOnce = [];
    }

    public void Clear()
    {
        lock (_lock)
        {
            _faults.Clear();
            _failedOnce = null;
        }
    }

    internal async Task Apply(HttpContext context, RequestDelegate next)
    {
        if ((Take(context.Request.Path) ?? TakeFirst(context.Request)) is not { } fault)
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

    private Fault? TakeFirst(HttpRequest request)
    {
        lock (_lock)
        {
            return _failedOnce?.Add($"{request.Method} {request.Path}") == true
                ? new Fault { Path = request.Path, Status = StatusCodes.Status503ServiceUnavailable }
                : null;
        }
    }

    /// <summary>The oldest fault for this path, which counts as used.</summary>
    private Fault? Take(PathString path)
    {
        lock (_lock)
        {
            int index = _faults.FindIndex(fault => path.StartsWithSegments(fault.Path));
            if (index < 0)
                return null;
            var taken = _faults[index];
            _faults.RemoveAt(index);
            return taken;
        }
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
