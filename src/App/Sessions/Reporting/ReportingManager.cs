using Mirevo.Backend.Client;
using Mirevo.Engine;

namespace Mirevo.Sessions.Reporting;

/// <summary>Where the whole application reports what learners do.</summary>
public static class ReportingManager
{
    public static IReporting Handler => Composite;

    private static CompositeReportingHandler Composite => World.Current.Services.Get<CompositeReportingHandler>();

    /// <summary>Reports something that a learner did. Nobody waits for an answer.</summary>
    /// <param name="payload">A record with what there is to say about it.</param>
    public static void Post(Verbs verb, string? subject, object payload) =>
        Handler.PostEvent(verb, subject, RecordJson.Write(payload), null, null);

    /// <summary>Makes this the handler whose answers callers get.</summary>
    public static void RegisterHandler(IReporting handler)
    {
        MVLogger.Log($"[CompositeReportingHandler] Registered reporting handler =  {handler.Name}", LogClassification.Step);
        Composite.SetPrimaryHandler(handler);
    }

    public static void AddHandler(IReporting handler)
    {
        MVLogger.Log(
            $"[CompositeReportingHandler] Registered additional reporting handler =  {handler.Name}", LogClassification.Step);
        Composite.AddHandler(handler);
    }

    public static IReporting? GetAdditionalHandler(string name) => Composite.GetAdditionalHandler(name);

    public static bool HasHandler(string name) => Composite.HasHandler(name);
}
