using Mirevo.Engine.Hosting;

namespace Mirevo.LocalServices.Speech;

/// <summary>All that speaks and listens on this computer.</summary>
internal sealed class SpeechServices : IDisposable
{
    public SpeechServices(LocalServerOptions options)
    {
        Settings = SpeechSettings.LoadOrMake(options.DataFolder, options.Log);
        Access = new SpeechAccess(Settings, Web);
        Recognisers = new Recognisers(Settings);
        Voices = new Voices(options.ContentFolder);
        Log = options.Log;
    }

    public SpeechSettings Settings { get; }

    /// <summary>For the services that the learner has.</summary>
    public HttpClient Web { get; } = new(WebAccess.MakeHandler());

    public SpeechAccess Access { get; }

    public Recognisers Recognisers { get; }

    public Voices Voices { get; }

    public Action<string> Log { get; }

    public void Dispose()
    {
        Web.Dispose();
        Recognisers.Dispose();
    }
}
