using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Mirevo.LocalServices.Accounts;
using Mirevo.LocalServices.Classes;
using Mirevo.LocalServices.Content;
using Mirevo.LocalServices.Customisations;
using Mirevo.LocalServices.Developers;
using Mirevo.LocalServices.Documents;
using Mirevo.LocalServices.Profiles;
using Mirevo.LocalServices.Reports;
using Mirevo.LocalServices.Roleplay;
using Mirevo.LocalServices.Roleplay.Answers;
using Mirevo.LocalServices.Roleplay.Chats;
using Mirevo.LocalServices.Speech;
using Mirevo.LocalServices.Submissions;

namespace Mirevo.LocalServices;

public sealed record LocalServerOptions
{
    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Holds the database; made when it is missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The authored content, whose units are offered to every learner.</summary>
    public required string ContentFolder { get; init; }

    public string ApiKey { get; init; } = "localhost";

    /// <summary>What systems that vouch for their users must know.</summary>
    public string IntegratorKey { get; init; } = "localhost";

    /// <summary>Whether clients may order faults, for demonstrations.</summary>
    public bool TakesFaults { get; init; }

    /// <summary>Pretends that learners get e-mails, for demonstrations and tests.</summary>
    public bool SendsMail { get; init; }

    /// <summary>Fetches a speech model from there where the learner has none. Null leaves it at the built-in recogniser.</summary>
    public ModelSource? SpeechModel { get; init; }

    /// <summary>How long a report waits for a language model.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Told in a line what clients did. Names, codes and tokens stay out.</summary>
    public Action<string> Log { get; init; } = static _ => { };
}

/// <summary>A backend for one machine: it answers on loopback and keeps its data in a database file.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    private readonly WebApplication _application;

    private readonly SpeechServices _speech;

    private readonly AccountStore _accounts;

    private readonly Database _database;

    private LocalServer(WebApplication application, Database database, SpeechServices speech, AccountStore accounts, IReadOnlyList<string> unitIDs)
    {
        _application = application;
        _database = database;
        _speech = speech;
        _accounts = accounts;
        UnitIDs = unitIDs;
    }

    /// <summary>Such as "http://127.0.0.1:41873", without a slash at its end.</summary>
    public string Address => _application.Urls.First();

    /// <summary>What every learner may play.</summary>
    public IReadOnlyList<string> UnitIDs { get; }

    /// <summary>The learner has a cloud service, and access to speech is for that.</summary>
    public bool HasCloudSpeech => _speech.Settings.HasCloud;

    /// <summary>Whether anybody can say what was not recorded, and whether learners are understood when they speak.</summary>
    public (bool Speaks, bool Hears) Speech => (_speech.CanSpeak, _speech.CanHear);

    /// <summary>The language model that answers learners, as "name" at "address"; null if a script does.</summary>
    public (string Name, string Address)? LanguageModel => ChatService.IsIn(_speech.Settings)
        ? (_speech.Settings.ChatModel, _speech.Settings.ChatEndpoint)
        : null;

    /// <summary>The file in which a learner has written what cannot be understood, and the line, which is 0 if it is none in particular.</summary>
    public (string File, long Line)? WrongSettings => _speech.Settings.Mistake;

    /// <summary>The database was damaged and has begun anew.</summary>
    public bool HasLostData { get; private init; }

    public FaultPlan Faults { get; } = new();

    public static async Task<LocalServer> Start(LocalServerOptions options)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.Services.AddSingleton<IHostLifetime, LifetimeOfOwner>();
        builder.WebHost.UseUrls($"http://127.0.0.1:{options.Port}");
        // A page of the web that names this machine as its own host gets nothing.
        builder.Services.AddHostFiltering(static hosts => hosts.AllowedHosts = ["127.0.0.1", "localhost"]);
        builder.Services.ConfigureHttpJsonOptions(static json =>
        {
            // A body without its members is refused, not filled with nulls.
            json.SerializerOptions.RespectRequiredConstructorParameters = true;
            json.SerializerOptions.RespectNullableAnnotations = true;
        });
        var application = builder.Build();
        var database = new Database(options.DataFolder, options.Log);
        var content = new AuthoredContent(options.Log);
        var units = new UnitList(options.ContentFolder, content);
        var speech = new SpeechServices(options);
        var accounts = new AccountStore(database, units);
        var server = new LocalServer(application, database, speech, accounts, units.IDs) { HasLostData = database.IsStartedAnew };
        var customisations = new CustomisationShelf(options.ContentFolder, content);
        var submissions = new SubmissionStore(database);
        var conversations = new Conversations(options.ContentFolder, customisations, submissions, speech, options.Patience);
        DemoData.Fill(database, units, customisations);

        application.UseHostFiltering();
        application.Use(server.Faults.Apply);
        application.Use(new Access(options.ApiKey, accounts, speech.Access).Check);
        application.UseWebSockets();
        application.UseRouting();
        if (options.TakesFaults)
            application.MapFaults(server.Faults);
        application.MapAccounts(accounts, units, options);
        application.MapClasses(new ClassStore(database), accounts);
        application.MapProfiles(new ProfileStore(database), units);
        application.MapReports(new ReportStore(database), options.Log);
        application.MapSubmissions(submissions, new ReportWriter(options.ContentFolder), accounts, conversations, options.Log);
        application.MapDocuments(new DocumentStore(database, Path.Combine(options.DataFolder, "documents")), accounts, options.SendsMail);
        application.MapContent(options.ContentFolder, content);
        application.MapCustomisations(customisations);
        application.MapSpeech(speech);
        application.MapDevelopers(new ReportShelf(options.DataFolder), options.Log);
        application.MapRoleplay(
            conversations,
            new ModelAnswers(options.ContentFolder, database, speech),
            new ChatTalks(options.ContentFolder, speech),
            SpeechSettings.PathIn(options.DataFolder),
            options.Log);

        await application.StartAsync();
        return server;
    }

    /// <summary>For a device that still has its token, and maybe a learner, after the database was lost.</summary>
    public void Adopt(string account, string token, string? user, string name, string device) =>
        _accounts.Adopt(account, token, user, name, device);

    public async ValueTask DisposeAsync()
    {
        await _application.DisposeAsync();
        _speech.Dispose();
        _database.Dispose();
    }

    /// <summary>Leaves Ctrl+C and other signals to the program that the server is part of.</summary>
    private sealed class LifetimeOfOwner : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
