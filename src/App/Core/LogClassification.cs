/*
 * Kinds of log entries, by which LogBook colours and MVLogger filters.
 */
namespace Mirevo.Core;

public enum LogClassification
{
    Info,
    Transcript,
    Step,
    Network,
    Error,
    Warning,
    Voice,
}
