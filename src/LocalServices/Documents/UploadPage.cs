/*
 * Serves the HTML pages on which a browser adds and deletes the PDF files of one learner in
 * DocumentStore. Invite keeps a learner under a word in _invited; Open takes the entry out, puts
 * it into _pages under a new word and redirects there. Show and Take find the owner by that second
 * word, and ask AccountStore each time whether the token still leads to the same user. Both
 * dictionaries are only in memory, so no page outlives this object.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;
using Mirevo.LocalServices.Accounts;

namespace Mirevo.LocalServices.Documents;

/// <summary>
/// Pages for the web browser of this computer, on which learners add and delete their slides. Nobody else finds them: the address of
/// each ends with a word that cannot be guessed, and leads nowhere once the learner has gone.
/// </summary>
internal sealed class UploadPage(DocumentStore documents, AccountStore accounts)
{
    /// <summary>Below which they lie.</summary>
    public const string Path = "/slides";

    /// <summary>
    /// Show picks among these keys, so a new language needs only an entry here. The texts go into
    /// the page without HTML encoding: a "&lt;" or "&amp;" in them would act as markup.
    /// </summary>
    private static readonly Dictionary<string, Texts> _texts = new()
    {
        ["en"] = new(
            Title: "Your slides",
            Hint: "Save them as a PDF of up to 100 MB and choose the file. Then go back to Mirevo and refresh the list.",
            Add: "Add",
            Delete: "Delete",
            Added: "It’s there.",
            NoPdf: "This is no PDF file.",
            TooLarge: "This file is too large. It may have 100 MB at most.",
            Closed: "This page is closed. Open it from Mirevo again."),
        ["fr"] = new(
            Title: "Vos présentations",
            Hint: "Enregistrez votre présentation en PDF, 100 Mo au plus, et choisissez le fichier. Puis revenez dans Mirevo et actualisez la liste.",
            Add: "Ajouter",
            Delete: "Supprimer",
            Added: "C’est fait.",
            NoPdf: "Ce n’est pas un fichier PDF.",
            TooLarge: "Ce fichier est trop lourd. Il peut faire 100 Mo au plus.",
            Closed: "Cette page est fermée. Rouvrez-la depuis Mirevo."),
        ["de"] = new(
            Title: "Deine Folien",
            Hint: "Speichere sie als PDF mit höchstens 100 MB und wähle die Datei aus. Geh dann zu Mirevo zurück und aktualisiere die Liste.",
            Add: "Hinzufügen",
            Delete: "Löschen",
            Added: "Ist da.",
            NoPdf: "Das ist keine PDF-Datei.",
            TooLarge: "Diese Datei ist zu groß. Sie darf höchstens 100 MB haben.",
            Closed: "Diese Seite ist geschlossen. Öffne sie noch einmal aus Mirevo heraus."),
    };

    /// <summary>The texts name it, too.</summary>
    public const long MostBytes = 100_000_000;

    /// <summary>It may have to be typed.</summary>
    private const int InvitationLength = 12;

    private readonly ConcurrentDictionary<string, Learner> _invited = [];
    /// <summary>
    /// An entry alone opens nothing: FindOwner compares its ID with the user to whom its token
    /// leads now.
    /// </summary>
    private readonly ConcurrentDictionary<string, Learner> _pages = [];

    public enum Notice
    {
        None,
        Added,
        NoPdf,
        TooLarge,
    }

    /// <summary>
    /// Leads to the page of whoever is here with a token, just once: everybody who uses this computer can read with which addresses
    /// its programs are started.
    /// </summary>
    /// <returns>The last word of an address.</returns>
    public string Invite(string token)
    {
        // The 32 characters leave out l, o, 0 and 1, which are easily mistaken for others. Twelve
        // of them give 32^12, or 2^60, possible words.
        string word = RandomNumberGenerator.GetString("abcdefghijkmnpqrstuvwxyz23456789", InvitationLength);
        // The user is noted now, so that a token which later leads to somebody else does not open
        // this page to them.
        _invited[word] = new Learner(token, FindUser(token));
        return word;
    }

    public IResult Open(HttpContext context, string word)
    {
        // TryRemove looks and takes in one step, so of two requests with the same word only one
        // gets a page. Any other word goes to Show, which displays the page if the word belongs to
        // an open one and says that it is closed if not.
        if (!_invited.TryRemove(word, out var learner))
            return Show(context, word, Notice.None);
        // 16 random bytes make 32 hexadecimal digits. Unlike the invitation, this word stays valid
        // when the page is loaded again.
        string page = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        _pages[page] = learner;
        return Results.Redirect($"{Path}/{page}");
    }

    public IResult Show(HttpContext context, string word, Notice notice)
    {
        // Nothing may be loaded or run except the inline style, and forms may only post to this
        // server. A script or picture added to the page would stay blocked until it is allowed
        // here.
        context.Response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'";
        string wanted = context.Request.Headers.AcceptLanguage.ToString();
        // The key that stands first in the header wins; weights are not read. For "fr-CH,
        // fr;q=0.9, en;q=0.8", "fr" is found at 0 and "en" at 17, while "de" is missing and counts
        // as int.MaxValue. If none is found, all are equal and the stable sort keeps "en", the
        // first entry, in front.
        string language = _texts.Keys.OrderBy(key => wanted.IndexOf(key, StringComparison.OrdinalIgnoreCase) is >= 0 and var place ? place : int.MaxValue).First();
        var texts = _texts[language];
        string? owner = FindOwner(word);
        // Without an owner the notice is dropped, and the status below becomes 403.
        string content = owner is null ? $"<p>{texts.Closed}</p>" : WriteForm(texts, notice) + WriteList(texts, owner);
        // With two dollar signs, only doubled braces insert a value, so the single ones of the CSS
        // can stay as they are.
        return Results.Content($$"""
            <!doctype html>
            <html lang="{{language}}">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>Mirevo: {{texts.Title}}</title>
            <style>
              body { margin: 0; background: #06151C; color: #F1F6F7; font: 16px/1.5 "Noto Sans", system-ui, sans-serif }
              main { max-width: 560px; margin: 48px auto; padding: 24px 32px 32px; background: #0D222B; border-radius: 16px }
              h1 { font-size: 24px; margin: 0 }
              p { color: #B4C7CE }
              form { display: flex; gap: 12px; align-items: center; margin: 12px 0 }
              input, span { flex: 1; min-width: 0; overflow-wrap: anywhere }
              button { font: bold 15px system-ui; padding: 10px 20px; border: 0; border-radius: 8px; background: #17323D; color: #F1F6F7; cursor: pointer }
              .first { background: #7CD4E4; color: #06222B }
            </style>
            <main><h1>{{texts.Title}}</h1>{{content}}</main>
            """, "text/html; charset=utf-8", statusCode: owner is null ? StatusCodes.Status403Forbidden : StatusCodes.Status200OK);
    }

    /// <summary>Takes what the page's own forms send.</summary>
    public async Task<IResult> Take(HttpContext context, string word)
    {
        // Checked before the form is read, so that nothing is parsed for a page that is closed.
        if (FindOwner(word) is not { } owner)
            return Show(context, word, Notice.None);
        if (!context.Request.HasFormContentType)
            return Results.BadRequest();
        var form = await context.Request.ReadFormAsync();
        // A browser sends the name and value of a button only if it was pressed, so "delete" is
        // there just for the forms of the list.
        if (form["delete"].ToString() is { Length: > 0 } id)
        {
            // The id comes from the browser. The store deletes only where id and owner both match,
            // so the id of somebody else's document changes nothing.
            documents.Delete(owner, id);
            return Show(context, word, Notice.None);
        }
        if (form.Files.GetFile("file") is not { } file)
            return Show(context, word, Notice.NoPdf);
        await using var content = file.OpenReadStream();
        string name = file.FileName.Replace("%22", "\""); // Browsers send quotation marks so.
        // Add judges by the first bytes, which must be "%PDF-", and not by the file's name or
        // declared type.
        return Show(context, word, await documents.Add(owner, name, content, DateTime.UtcNow) ? Notice.Added : Notice.NoPdf);
    }

    /// <summary>Null if nobody has such a page, or no longer.</summary>
    private string? FindOwner(string word) =>
        _pages.TryGetValue(word, out var learner) && FindUser(learner.Token) == learner.ID ? learner.ID : null;

    /// <summary>Whoever has no account here shares what lies here with the others who have none.</summary>
    private string FindUser(string token) => accounts.FindUser(token) ?? "";

    private static string WriteForm(Texts texts, Notice notice)
    {
        string said = notice switch
        {
            Notice.Added => texts.Added,
            Notice.NoPdf => texts.NoPdf,
            Notice.TooLarge => texts.TooLarge,
            _ => "",
        };
        string answer = said.Length == 0 ? "" : $"<p role=\"status\"><b>{said}</b></p>";
        // Without multipart/form-data a browser would send the file's name but not its content.
        // The form has no action, so it posts to the address of the page itself.
        return $"""
            <p>{texts.Hint}</p>
            <form method="post" enctype="multipart/form-data">
            <input type="file" name="file" accept="application/pdf" required><button class="first">{texts.Add}</button></form>{answer}
            """;
    }

    /// <summary>
    /// Each document has a form of its own, whose button carries its id. The name came with the
    /// upload and must be encoded, or it could bring markup into the page.
    /// </summary>
    private string WriteList(Texts texts, string owner) => string.Concat(documents.Find(owner, []).Select(document => $"""
        <form method="post"><span>{WebUtility.HtmlEncode(document.Name)}</span>
        <button name="delete" value="{document.ID}">{texts.Delete}</button></form>
        """));

    /// <summary>Whose page it is, and the token with which they are here.</summary>
    private sealed record Learner(string Token, string ID);

    private sealed record Texts(string Title, string Hint, string Add, string Delete, string Added, string NoPdf, string TooLarge, string Closed);
}
