namespace Mirevo.LocalServices.Roleplay;

/// <summary>
/// The words that no sentence of a language does without. Rules know no other words: these tell them whether somebody says
/// something at all, or hits the keys, speaks another language or writes one word again and again. In a language without such a
/// list, everything counts.
/// </summary>
internal static class SmallWords
{
    /// <summary>Shorter texts can do without.</summary>
    private const int FewestWords = 8;

    /// <summary>One of so many is small in any text. Mostly it is every second one.</summary>
    private const int LeastShare = 6;

    /// <summary>So many different words are enough, however long the text is.</summary>
    private const int ManyWords = 20;

    /// <summary>A word shorter than that names nothing.</summary>
    private const int FewestLetters = 3;

    private const int LongestStem = 5;

    private static readonly Dictionary<string, HashSet<string>> _asking = new()
    {
        ["en"] = Split("who what when where why how which whose whom whats whos hows"),
        ["fr"] = Split("qui quoi quand ou comment pourquoi combien quel quelle quels quelles lequel laquelle lesquels lesquelles"),
        ["de"] = Split(
            """
            wer wen wem wessen was wann wo wohin woher wie warum wieso weshalb wozu womit woran wovor wovon wofur woruber worum worauf wodurch inwiefern
            welche welcher welches welchen welchem
            """),
    };

    /// <summary>With those for how somebody feels, and what short questions are made of. Without accents; "it's" is "it" and "s".</summary>
    private static readonly Dictionary<string, HashSet<string>> _small = new()
    {
        ["en"] = Split(
            """
            the a an and or but if so because to of in on at for with from by about into than as is are was were be been am do does did have has had can
            could will would should must may not no yes i you he she it we they me him her us them my your his its our their this that these those there
            here then now more long much many often else s t re ll ve d m happened happend happens happen help time day wrong tell up out all any some
            anybody anything somebody something nobody nothing everybody everything just only very too also after before again
            since still come really seriously honestly sure okay ok right good bad better worse angry sad hurt upset disappointed worried afraid tired
            alone lonely u r today tomorrow yesterday tonight next one exactly old late soon sorry pardon please ready everyone matter matters want need
            know knows go going went come comes came say said make made change changed help helps helped feel feeling happening part idea
            decided voted mean early put see seeing under through above like most first last once own yet got keep thing told asked
            don didn doesn isn wasn haven hasn won couldn wouldn shouldn
            """),
        ["fr"] = Split(
            """
            le la les l un une des du de d et mais si que qu je j tu il elle on nous vous ils elles me m te t se s lui leur leurs y en ne n pas plus est
            suis etes sont etait etaient etiez etais ete avez ai as a ont avait avais aviez ce c cet cette ces ca cela mon ma mes votre vos notre nos son
            sa ses dans sur avec pour par sans chez au aux oui non bien tout tous toute fait faire dit dire peut peux pouvez voulez veux besoin alors
            encore maintenant apres avant jour heure temps passe rien quelqu personne parce comme aussi tres moi
            depuis toujours vraiment serieusement sur sure bon mal mieux pire fache fachee triste blesse blessee decu decue inquiet inquiete peur fatigue
            fatiguee seul seule aujourd hui hier demain ensuite autre exactement pardon va vas allez faut arrive change aide aider sait savez
            raconte racontez continuez idee ton ta tes toi tot sous chose fois dedans demande mis jusqu travers moment parlez
            """),
        ["de"] = Split(
            """
            der die das den dem des ein eine einen einem einer eines und oder aber wenn dass weil ich du er sie es wir ihr ihnen ihn ihm mich mir uns sich
            mein meine meinen meinem ihre ihren ihrem ihrer unser unsere ist sind war waren bin hat haben habe hatte hatten wird werden wurde kann konnen
            konnte soll sollen sollte muss mussen musste will wollen wollte mochte nicht nichts kein keine keinen ja nein in im an am auf aus bei beim mit
            nach von vom zu zum zur fur um uber vor als auch noch schon nur so da hier dort jetzt dann mal denn mehr lange viel viele oft etwas alles alle
            jemand niemand heute tag zeit passiert geht genau sehr man
            seit immer wirklich echt ehrlich sicher okay ok gut schlecht besser schlimm wutend bose sauer traurig verletzt enttauscht besorgt angst mude
            allein kaffee tee dein deine deinen deinem deiner dir dich euch sein seine seinen seinem diese dieser dieses diesen diesem jede jeder jedes
            jeden jedem jemanden damit ob bis durch ohne wieder gestern morgen danach sonst bitte entschuldigung tatsachlich gehts gerade los spat alt
            lang weit bist hast kannst bleibt kommt kam passierte fehlt hilft half weiß weiss tun tut idee fruh gibt unter hinter neben oben drin davon
            einmal erst gar gefragt gegangen gehort gesagt liegt lagen mache sache wegen wissen eigenen dabei stand erzahlen erzahlt
            """),
    };

    /// <summary>It has small words, besides one that asks, or is about something that the other knows. Nobody can answer "Banana?".</summary>
    /// <param name="topics">What it may be about.</param>
    public static bool MakeSense(string text, string topics, string language)
    {
        if (!_small.TryGetValue(language, out var small))
            return true;
        string[] others = [.. WordsOf(text).Where(word => !_asking[language].Contains(word))];
        return others.Length == 0
            || others.Any(small.Contains)
            || others.Where(static word => word.Length >= FewestLetters).Intersect(WordsOf(topics)).Any();
    }

    /// <summary>The beginnings of the words that say what a text is about.</summary>
    public static HashSet<string> NamesIn(string text, string language) =>
    [
        .. WordsOf(text).Where(word => word.Length >= FewestLetters && !_small[language].Contains(word) && !_asking[language].Contains(word))
            .Select(static word => word[..Math.Min(word.Length, LongestStem)]),
    ];

    /// <summary>Whether a longer text consists of sentences in this language, and not of the same few words.</summary>
    public static bool AreSentences(string text, string language)
    {
        if (!_small.TryGetValue(language, out var small))
            return true;
        string[] words = WordsOf(text);
        int count = Math.Max(words.Length, SaidWords.CountWords(text)); // "... ... ..." has no words, and is not short.
        return count < FewestWords
            || (words.Count(small.Contains) * LeastShare >= count
                && words.Distinct().Count() >= Math.Min(count / 3, ManyWords));
    }

    private static string[] WordsOf(string text) => SaidWords.MakeBare(text).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static HashSet<string> Split(string words) => [.. words.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)];
}
