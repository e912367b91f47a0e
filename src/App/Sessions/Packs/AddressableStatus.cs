namespace Mirevo.Sessions.Packs;

/// <summary>How a piece of work with downloadable content ended.</summary>
/// <param name="Message">For the log.</param>
/// <param name="IsFaulty">Its files are here, but wrong: no connection helps.</param>
public readonly record struct AddressableStatus(string Message, bool Passed, bool IsFaulty = false);
