using System.Net;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Mirevo.LocalServices.Documents;

/// <summary>
/// A page for the web browser of this computer, on which the learner who is signed in adds and deletes slides. It only takes
/// what its own form sends: no other page can know the word that goes with it.
/// </summary>
internal sealed class UploadPage(DocumentStore documents)
{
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
            TooEarly: "Open the list of slides in Mirevo first, and then this page again."),
        ["fr"] = new(
            Title: "Vos présentations",
            Hint: "Enregistrez votre présentation en PDF, 100 Mo au plus, et choisissez le fichier. Puis revenez dans Mirevo et actualisez la liste.",
            Add: "Ajouter",
            Delete: "Supprimer",
            Added: "C’est fait.",
            NoPdf: "Ce n’est pas un fichier PDF.",
            TooLarge: "Ce fichier est trop lourd. Il peut faire 100 Mo au plus.",
            TooEarly: "Ouvrez d’abord la liste des présentations dans Mirevo, puis cette page."),
        ["de"] = new(
            Title: "Deine Folien",
            Hint: "Speichere sie als PDF mit höchstens 100 MB und wähle die Datei aus. Geh dann zu Mirevo zurück und aktualisiere die Liste.",
            Add: "Hinzufügen",
            Delete: "Löschen",
            Added: "Ist da.",
            NoPdf: "Das ist keine PDF-Datei.",
            TooLarge: "Diese Datei ist zu groß. Sie darf höchstens 100 MB haben.",
            TooEarly: "Öffne zuerst in Mirevo die Liste der Folien und dann diese Seite noch einmal."),
    };

    /// <summary>The texts name it, too.</summary>
    public const long MostBytes = 100_000_000;

    private readonly string _word = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    public enum Notice
    {
        None,
        Added,
        NoPdf,
        TooLarge,
    }

    /// <summary>Who asked for their documents last; null before anybody who is here did.</summary>
    public string? Owner { get; set; }

    public IResult Show(HttpContext context, Notice notice)
    {
        context.Response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'";
        string wanted = context.Request.Headers.AcceptLanguage.ToString();
        string language = _texts.Keys.OrderBy(key => wanted.IndexOf(key, StringComparison.OrdinalIgnoreCase) is >= 0 and var place ? place : int.MaxValue).First();
        var texts = _texts[language];
        string content = Owner is { } owner ? WriteForm(texts, notice) + WriteList(texts, owner) : $"<p>{texts.TooEarly}</p>";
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
            """, "text/html; charset=utf-8");
    }

    public async Task<IResult> Take(HttpContext context)
    {
        if (Owner is not { } owner || !context.Request.HasFormContentType)
            return Results.BadRequest();
        var form = await context.Request.ReadFormAsync();
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(form["word"].ToString()), Encoding.UTF8.GetBytes(_word)))
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        if (form["delete"].ToString() is { Length: > 0 } id)
        {
            documents.Delete(owner, id);
            return Show(context, Notice.None);
        }
        if (form.Files.GetFile("file") is not { } file)
            return Show(context, Notice.NoPdf);
        await using var content = file.OpenReadStream();
        return Show(context, await documents.Add(owner, file.FileName, content, DateTime.UtcNow) ? Notice.Added : Notice.NoPdf);
    }

    private string WriteForm(Texts texts, Notice notice)
    {
        string said = notice switch
        {
            Notice.Added => texts.Added,
            Notice.NoPdf => texts.NoPdf,
            Notice.TooLarge => texts.TooLarge,
            _ => "",
        };
        string answer = said.Length == 0 ? "" : $"<p role=\"status\"><b>{said}</b></p>";
        return $"""
            <p>{texts.Hint}</p>
            <form method="post" enctype="multipart/form-data"><input type="hidden" name="word" value="{_word}">
            <input type="file" name="file" accept="application/pdf" required><button class="first">{texts.Add}</button></form>{answer}
            """;
    }

    private string WriteList(Texts texts, string owner) => string.Concat(documents.Find(owner, []).Select(document => $"""
        <form method="post"><input type="hidden" name="word" value="{_word}"><span>{WebUtility.HtmlEncode(document.Name)}</span>
        <button name="delete" value="{document.ID}">{texts.Delete}</button></form>
        """));

    private sealed record Texts(string Title, string Hint, string Add, string Delete, string Added, string NoPdf, string TooLarge, string TooEarly);
}
