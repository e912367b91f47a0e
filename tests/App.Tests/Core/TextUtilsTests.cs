/*
 * Pins down the text helpers by input and expected output, mostly in small tables. The rows cover
 * matching and counting of phrases, distance and similarity by words, shortening, captions and
 * clean-up of markup. No application is started, since the helpers are called as plain static
 * functions. Many rows exist for a single edge, such as empty input or a limit that is just met.
 */
namespace Mirevo.App.Tests.Core;

public sealed class TextUtilsTests
{
    /// <summary>
    /// The pattern need not cover the whole text, so "en*" is found within "fr-en". Case is
    /// ignored, a dot stands for itself, a bar parts alternatives, and an empty pattern matches
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("en-GB", "en*", true)]
    [InlineData("fr-en", "en*", true)]
    [InlineData("en-GB", "en-??", true)]
    [InlineData("EN-us", "en-us", true)]
    [InlineData("1x2", "1.2", false)]
    [InlineData("de-DE", "fr|de", true)]
    [InlineData("en-GB", "", false)]
    public void WildcardsMatchAnywhere(string text, string pattern, bool expected) =>
        Assert.Equal(expected, TextUtils.IsLike(text, pattern));

    /// <summary>
    /// Commas part entries and bars part the alternatives within one. In the first row "thanks" is
    /// said but reported as "thank you", and "good question" as "great question". Hits must be
    /// whole words, empty entries or alternatives match nothing, and brackets are taken literally.
    /// </summary>
    [Theory]
    [InlineData("Thanks, that was a good question", "thank you|thanks, great question|good question", "thank you;great question")]
    [InlineData("thanksgiving", "thank you|thanks", "")]
    [InlineData("Thanks a lot", "thanks|, hello,", "thanks")]
    [InlineData("It costs 5 (five)", "(five)|five", "(five)")]
    [InlineData("MERCI BIEN", "merci", "merci")]
    public void SaidPhrasesAreReportedByTheFirstOfTheirEntry(string transcript, string phrases, string expected) =>
        Assert.Equal(expected, string.Join(';', TextUtils.GetKeywordMatchesOrAlternatives(transcript, phrases)));

    /// <summary>
    /// Words are the units, and swapping two neighbours costs 1. "a b c d" becomes "a x c" by one
    /// replacement and one removal, which just meets the threshold of 2. Anything beyond it comes
    /// back as int.MaxValue instead of the true distance.
    /// </summary>
    [Theory]
    [InlineData("a b c", "a b c", 0)]
    [InlineData("a b", "b a", 1)]
    [InlineData("a b c d", "a x c", 2)]
    [InlineData("a b c", "x y z", int.MaxValue)]
    [InlineData("a", "a b c d", int.MaxValue)]
    public void SentencesAreAsFarApartAsTheirWords(string one, string other, int expected) =>
        Assert.Equal(expected, TextUtils.DamerauLevenshteinDistance(one.Split(' '), other.Split(' '), threshold: 2));

    /// <summary>
    /// The comma separates two phrases, and what follows a bar is dropped. The blank before the bar
    /// stays.
    /// </summary>
    [Fact]
    public void AlternativesAreCutFromPhrasesThatAreShown() =>
        Assert.Equal(["hello there ", "thanks"], TextUtils.RemoveAlternativesAndCleanup("hello there | hi,thanks"));

    /// <summary>
    /// The search goes on behind a hit, so "aa" is found twice in "aaaa", not three times. With
    /// wordOnly a letter after the hit rules it out, as in "cats", but letters before it do not, as
    /// in "concat". An empty needle counts as 0.
    /// </summary>
    [Theory]
    [InlineData("aa", "aaaa", false, 2)]
    [InlineData("cat", "cat", true, 1)]
    [InlineData("cat", "cats", true, 0)]
    [InlineData("cat", "concat", true, 1)]
    [InlineData("", "cat", false, 0)]
    public void OccurrencesNeverOverlap(string needle, string haystack, bool wordOnly, int expected) =>
        Assert.Equal(expected, TextUtils.CountOccuranceInString(needle, haystack, wordOnly));

    /// <summary>
    /// Without repeats the words come sorted and distinct, with "b" and "B" kept apart; with
    /// repeats they stay in the order of the text. An apostrophe splits a word.
    /// </summary>
    [Fact]
    public void WordsAreSortedUnlessRepeatsCount()
    {
        Assert.Equal(["a", "b", "B"], TextUtils.ExtractWords("b a B a"));
        Assert.Equal(["b", "a", "B", "a"], TextUtils.ExtractWords("b a B a", allowDuplicates: true));
        Assert.Equal(["don", "t"], TextUtils.ExtractWords("don't", allowDuplicates: true));
    }

    /// <summary>
    /// Case is ignored, "some" does not count as "so", and a filler that never occurs gets no entry
    /// rather than a zero.
    /// </summary>
    [Fact]
    public void FillersAreCountedByWord() => Assert.Equal(
        new Dictionary<string, int> { ["um"] = 2, ["so"] = 1 },
        TextUtils.CountOccurrencesOf("Um, so that is, um, some summary", ["um", "so", "like"]));

    /// <summary>
    /// The second row gives 4 for three words because the doubled blank adds an empty one.
    /// </summary>
    [Theory]
    [InlineData("Hello world. How are you?", new[] { 2, 3 })]
    [InlineData("Two  blanks count.", new[] { 4 })]
    public void EachSentenceHasItsWordCount(string text, int[] expected) =>
        Assert.Equal(expected, TextUtils.GetWordCountInSentences(text));

    /// <summary>
    /// The limit does not include the ellipsis. Seven letters from the end would be "o three", so
    /// the cut moves on to the next whole word; a single long word is cut inside.
    /// </summary>
    [Theory]
    [InlineData("One two three", 13, "One two three")]
    [InlineData("One two three", 7, "…three")]
    [InlineData("Donaudampfschiff", 6, "…schiff")]
    public void OfLongTextsTheEndIsKept(string text, int letters, string expected) =>
        Assert.Equal(expected, TextUtils.KeepEnd(text, letters));

    /// <summary>
    /// Whole sentences are kept from the end while they fit: the last two take 22 letters of 25,
    /// all three would need 36. If even the last one is too long, its end is kept by words, behind
    /// an ellipsis.
    /// </summary>
    [Theory]
    [InlineData("I came early. Nobody was there. Why?", 40, "I came early. Nobody was there. Why?")]
    [InlineData("I came early. Nobody was there. Why?", 25, "Nobody was there. Why?")]
    [InlineData("I came early, and nobody was there?", 12, "…was there?")]
    public void OfLongTextsTheLastSentencesAreKept(string text, int letters, string expected) =>
        Assert.Equal(expected, TextUtils.KeepLastSentences(text, letters));

    /// <summary>
    /// Order, case and punctuation do not matter. Two shared words out of four make 0.5, which
    /// meets a threshold of 0.5 but not 0.6. Two empty texts are not similar, even at threshold 0.
    /// </summary>
    [Theory]
    [InlineData("Tell me more!", "more, tell me", 1f, true)]
    [InlineData("one two three four", "one two", 0.5f, true)]
    [InlineData("one two three four", "one two", 0.6f, false)]
    [InlineData("", "", 0f, false)]
    public void SimilarSentencesShareWords(string one, string other, float threshold, bool expected) =>
        Assert.Equal(expected, TextUtils.AreStringsSimilar(one, other, threshold));

    [Fact]
    public void CaptionsBeginWhereTheirWordsAreSpoken()
    {
        // The text has 60 + 1 + 39 = 100 characters over 10 seconds, so each takes 0.1 s. The
        // second caption starts after 61 of them, blank included, hence 6.1.
        string first = new string('a', 59) + ".";
        string second = new string('b', 39);
        var captions = TextUtils.GenerateCaptionTimings($"{first} {second}", 10);
        Assert.Equal([first, second], captions.Select(caption => caption.Text));
        Assert.Equal([0, 6.1f], captions.Select(caption => caption.Start));
    }

    /// <summary>
    /// Pieces are joined until they reach the shortest length, and then a comma may end a caption
    /// too. The rest "to be counted?" has 14 letters: it stands alone at 28 but is joined to the
    /// piece before it at 30. Abbreviations do not end a sentence.
    /// </summary>
    [Theory]
    [InlineData("Ask e.g. Mr. Smith. He knows.", 1, "Ask e.g. Mr. Smith.|He knows.")]
    [InlineData("Yes! Yes, yes. Perhaps not today. ", 8, "Yes! Yes,|yes. Perhaps not today.")]
    [InlineData("She asked me. Can one be too quiet, to be counted?", 28, "She asked me. Can one be too quiet,|to be counted?")]
    [InlineData("She asked me. Can one be too quiet, to be counted?", 30, "She asked me. Can one be too quiet, to be counted?")]
    [InlineData("", 50, "")]
    public void CaptionsAreLongEnoughToRead(string text, int shortest, string expected) =>
        Assert.Equal(expected, string.Join('|', TextUtils.SplitIntoSentences(text, shortest)));

    /// <summary>
    /// List items become lines with a dash, tags are recognised in either case and with attributes,
    /// entities are decoded, and longer runs of line breaks shrink to two.
    /// </summary>
    [Theory]
    [InlineData("<p>Bring:</p><ul><li>a pen</li><li class='x'>paper</li></ul>", "Bring:\n- a pen\n- paper")]
    [InlineData("A<br/>B<BR >C", "A\nB\nC")]
    [InlineData("Tom &amp; Ann&#39;s &quot;caf&eacute;&quot;", "Tom & Ann's \"café\"")]
    [InlineData("a\n\n\n\nb", "a\n\nb")]
    public void HtmlBecomesPlainText(string html, string expected) =>
        Assert.Equal(expected, TextUtils.StripHtmlTagsWithBasicFormatting(html));

    [Fact]
    public void ApostrophesStayWhenPunctuationGoes() =>
        Assert.Equal("Don't stop please", TextUtils.StripPunctuation("Don't stop, please!"));
}
