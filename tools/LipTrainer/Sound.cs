using Mirevo.Engine.LipSync;

namespace Mirevo.LipTrainer;

/// <summary>A sound of speech that ends at a time; those that glide end on another viseme.</summary>
public readonly record struct Sound(float End, Viseme First, Viseme Last)
{
    private static readonly Dictionary<string, (Viseme First, Viseme Last)> _visemes = new[]
    {
        (Viseme.Silence, "pau"), (Viseme.PP, "p b m"), (Viseme.FF, "f v"), (Viseme.TH, "th dh"), (Viseme.DD, "t d"),
        (Viseme.KK, "k g ng"), (Viseme.CH, "ch jh sh zh"), (Viseme.SS, "s z"), (Viseme.NN, "n l"), (Viseme.RR, "r er"),
        (Viseme.AA, "aa ae"), (Viseme.E, "eh"), (Viseme.I, "ih iy y"), (Viseme.O, "ao"), (Viseme.U, "uh uw w"),
        (Viseme.Schwa, "ah ax hh"),
    }
        .SelectMany(static group => group.Item2.Split(' ').Select(sound => (sound, (group.Item1, group.Item1))))
        .Concat([("ay", (Viseme.AA, Viseme.I)), ("aw", (Viseme.AA, Viseme.U)), ("ey", (Viseme.E, Viseme.I)),
            ("ow", (Viseme.O, Viseme.U)), ("oy", (Viseme.O, Viseme.I))])
        .ToDictionary();

    /// <param name="text">As flite prints it: "pau:0.195 th:0.280 ..." with the end of each in seconds.</param>
    public static IReadOnlyList<Sound> ReadAll(string text) =>
        [.. text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(static part =>
        {
            string[] sound = part.Split(':');
            var (first, last) = _visemes[sound[0]];
            return new Sound(float.Parse(sound[1]), first, last);
        })];
}
