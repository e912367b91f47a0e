/*
 * Adds each listed value to the number under its key, one after the other, so two entries for one
 * key add up.
 */
using System.Globalization;

namespace Mirevo.Sessions.State;

/// <summary>Counts: adds numbers to what the session's state holds.</summary>
public sealed class SessionSumNode : SessionNode
{
    public List<Addend> Properties { get; set; } = [];

    protected override void Work(Session session)
    {
        foreach (var (key, value) in Properties)
        {
            var sum = Read(session, key) + value;
            // The sum cannot overflow before it is clamped: 2147483647 plus 1 stays 2147483647.
            session.SetState(key, BigInteger.Clamp(sum, int.MinValue, int.MaxValue).ToString(CultureInfo.InvariantCulture));
        }
    }

    private static BigInteger Read(Session session, string key)
    {
        string? text = session.GetState(key);
        // A missing key counts as 0 silently; an empty text or "2.5" also logs the warning.
        if (!BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) && text is not null)
            MVLogger.Warning("Steps", $"\"{key}\" is no whole number and counts as 0");
        return number;
    }

    public sealed record Addend(string Key, int Value);
}
