/*
 * Lays messages out as bubbles over several pages. Fill clears the old pages, splits each text by
 * length and passes the parts to Place, which measures each bubble against the room left and
 * carries the remaining words to a new page. The page being filled is kept in _page, which
 * AddBubble and HeightOf also use. The room is computed from the size of _pages, so that size has
 * to be known when Fill runs.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Sessions.Profiles;
using Mirevo.UI.Lists;

namespace Mirevo.Analysis.Panels;

/// <summary>What was said, as bubbles on pages. A long one goes on on the next page.</summary>
public sealed class ChatPages : BoxComponent
{
    private const string Continuation = " ...";

    /// <summary>Share of a page that is worth beginning a bubble in.</summary>
    private const float LeastRoom = 0.15f;

    private Box _pages = null!;
    private Pagination _pagination = null!;
    private Column _page = null!;

    /// <summary>Characters in a bubble.</summary>
    public int MaxCharacterLimit { get; set; } = 1000;

    /// <summary>In the order in which it was said.</summary>
    public void Fill(IEnumerable<(string Speaker, string Text)> messages)
    {
        // Removed immediately, so that no old page stands beside the new ones when the pagination
        // is set up at the end.
        Scenegraph.DestroyImmediateChildren(_pages.Object);
        _page = AddPage();
        foreach (var (speaker, text) in messages)
        {
            bool isLearner = speaker == Transcript.USER;
            string name = isLearner ? NameOfLearner() : speaker;
            foreach (string part in SplitTextByCharLimit(text, MaxCharacterLimit))
                Place(name, part, isLearner);
        }
        _pagination.Setup();
    }

    /// <summary>Words stay whole, also one that is longer than the limit.</summary>
    public static List<string> SplitTextByCharLimit(string text, int charLimit)
    {
        // A short text is returned as it is, and an empty one still gives one part and so one
        // bubble.
        if (text.Length <= charLimit)
            return [text];
        var parts = new List<string>();
        string part = "";
        foreach (string word in WordsOf(text))
        {
            // The 1 is the joining space. With a limit of 7, "one two three" gives "one two" (3 +
            // 1 + 3 = 7) and then "three".
            if (part.Length > 0 && part.Length + 1 + word.Length > charLimit)
            {
                parts.Add(part);
                part = "";
            }
            part = part.Length > 0 ? $"{part} {word}" : word;
        }
        return [.. parts, part];
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Tiny;
        _pages = this.AddChild<Box>("Pages").Grow();
        _pagination = this.AddRow(align: Align.Centre).AddChild<Pagination>();
        _pagination.PageHolder = _pages.Object;
    }

    private static string[] WordsOf(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Without a profile manager, or with a null or empty name, the pattern fails and the general
    /// term is used.
    /// </summary>
    private static string NameOfLearner() =>
        UserProfileManager.Instance?.UserProfile.DisplayName is { Length: > 0 } name ? name : Localisation.GetText("YOU");

    private void Place(string name, string text, bool isLearner)
    {
        string[] words = WordsOf(text);
        while (true)
        {
            float room = _pages.Size.Y - _page.ContentHeight(_pages.Size.X);
            // On a page 600 high, a further bubble needs at least 90 of room. An empty page is
            // accepted whatever its room, or this would add pages forever.
            if (_page.Object.Children.Count > 0 && room < _pages.Size.Y * LeastRoom)
            {
                _page = AddPage();
                continue;
            }
            var bubble = AddBubble(name, text, isLearner);
            int fitting = FindFitting(bubble, name, words, room);
            // A text without words also ends here, after its bubble was placed.
            if (fitting >= words.Length)
                return;
            // At least one word was placed, so the rest gets shorter with each turn and the loop
            // ends.
            words = words[fitting..];
            text = string.Join(' ', words);
            _page = AddPage();
        }
    }

    /// <summary>
    /// The bubble is already a child of the page, so spacing counts only if there is another one
    /// before it.
    /// </summary>
    private float HeightOf(ChatMessageUI bubble) => bubble.Box.Size.Y + (_page.Object.Children.Count > 1 ? _page.Spacing : 0);

    /// <summary>Shortens a bubble until it fits.</summary>
    /// <returns>The words that it has now; at least one, and all if nothing had to go.</returns>
    private int FindFitting(ChatMessageUI bubble, string name, string[] words, float room)
    {
        int count = words.Length;
        for (float height = HeightOf(bubble); height > room && count > 1; height = HeightOf(bubble))
        {
            // Estimates by proportion: 40 words, 300 high, in a room of 150 become 20. The clamp
            // drops at least one word each turn and keeps at least one, even if that one is still
            // too high.
            count = Math.Clamp((int)(count * room / height), 1, count - 1);
            bubble.SetMessage(name, string.Join(' ', words.Take(count)) + Continuation);
        }
        return count;
    }

    private Column AddPage() => _pages.AddColumn(Space.Small).Fill();

    private ChatMessageUI AddBubble(string name, string text, bool isLearner)
    {
        var bubble = _page.AddChild<ChatMessageUI>();
        bubble.IsLearner = isLearner;
        bubble.FitInto(_pages.Size.X);
        bubble.SetMessage(name, text);
        return bubble;
    }
}
