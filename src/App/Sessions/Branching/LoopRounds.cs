using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>How far the loops of a unit are that have begun.</summary>
internal sealed class LoopRounds : Dictionary<StepNode, int>;
