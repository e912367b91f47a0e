using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Backend.Client;

using Headers = IReadOnlyList<KeyValuePair<string, string>>;

/// <summary>Requests whose callers look at the failure themselves. A step passes its token, which ends them when it is left.</summary>
public static class DirectCalls
{
    // Some backends write null for an empty list or text: the record's own default is meant.
    private static readonly JsonSerializerSettings _reading = new() { NullValueHandling = NullValueHandling.Ignore };

    public static Task<RestReply> Get(
        string uri, Headers headers, NetworkConnections.Service service = default, CancellationToken token = default) =>
        Client.Send(HttpMethod.Get, NetworkConnections.URL(service, uri), headers, token: token);

    public static Task<RestReply> Post(
        string uri, Headers headers, object? body = null, CancellationToken token = default) =>
        Send(HttpMethod.Post, uri, headers, body, token);

    public static Task<RestReply> Put(string uri, Headers headers, object body, CancellationToken token = default) =>
        Send(HttpMethod.Put, uri, headers, body, token);

    /// <summary>The record that a successful reply carries; an unreadable one counts as a failure, and its message says so.</summary>
    public static (T? Record, string Problem) Read<T>(this RestReply reply) where T : class
    {
        if (!reply.Succeeded)
            return (null, reply.Message);
        try
        {
            var record = JsonConvert.DeserializeObject<T>(reply.Text, _reading);
            return (record, record is null ? "The reply is empty" : "");
        }
        catch (JsonException error)
        {
            return (null, $"The reply cannot be read: {error.Message}");
        }
    }

    private static RestClient Client => World.Current.Services.Get<RestClient>();

    private static Task<RestReply> Send(HttpMethod method, string uri, Headers headers, object? body, CancellationToken token) =>
        Client.Send(
            method,
            NetworkConnections.URL(NetworkConnections.Service.Mirevo, uri),
            headers,
            body is null ? null : RecordJson.WriteWithEmptyTexts(body),
            token);
}
