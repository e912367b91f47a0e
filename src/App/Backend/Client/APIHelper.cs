/*
 * Get, Post and Put differ only in method and body; all pass through Send, which adds the full
 * headers, lets RestClient do the exchange and hands a successful reply to Read. RestClient turns
 * network failures and timeouts into failed replies, so those end here as a log entry and default,
 * while a cancelled token makes the call throw. Since an empty reply also gives default, a caller
 * cannot tell it from a failure by the result alone.
 */
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Backend.Client;

/// <summary>
/// Reads and writes records at the backend. A failure is logged and gives the empty value; only a GET that is answered
/// with 426 throws a <see cref="RequestFailure"/>. A step passes its token, which ends the request when the step is left.
/// </summary>
public static class APIHelper
{
    public static Task<T?> Get<T>(
        string uri, NetworkConnections.Service service, CancellationToken token = default) =>
        Send<T>(HttpMethod.Get, uri, service, body: null, token);

    public static Task<T?> Post<T>(
        string uri, object body, NetworkConnections.Service service, CancellationToken token = default) =>
        Send<T>(HttpMethod.Post, uri, service, RecordJson.Write(body), token);

    public static Task<T?> Put<T>(
        string uri, object body, NetworkConnections.Service service, CancellationToken token = default) =>
        Send<T>(HttpMethod.Put, uri, service, RecordJson.Write(body), token);

    private static async Task<T?> Send<T>(
        HttpMethod method, string uri, NetworkConnections.Service service, string? body, CancellationToken token)
    {
        string name = method == HttpMethod.Get ? "API GET Request" : $"API {method}";
        var client = World.Current.Services.Get<RestClient>();
        var reply = await client.Send(method, NetworkConnections.URL(service, uri), RequestHeaders.Full(), body, token);
        if (reply.Succeeded)
            return Read<T>(reply, $"{name} {uri}");
        // Has to come before the general failure below; a POST or PUT answered with 426 is only
        // logged.
        if (method == HttpMethod.Get && reply.Status == RequestFailure.UpgradeRequired)
            throw new RequestFailure(reply);
        MVLogger.Log($"{name} {uri} Failed: {reply.Message}, {reply.LogText}", LogClassification.Error);
        return default;
    }

    private static T? Read<T>(RestReply reply, string request)
    {
        if (reply.Text.Length == 0)
            return default;
        try
        {
            return JsonConvert.DeserializeObject<T>(reply.Text);
        }
        catch (JsonException) when (typeof(T) == typeof(string))
        {
            // Plain text such as hello is not JSON and is returned as it came, while "hello" in
            // quotes has already been read without them.
            return (T)(object)reply.Text;
        }
        catch (JsonException)
        {
            MVLogger.Log(
                $"{request} returned data that could not be deserialized to type {typeof(T).Name} : {reply.LogText}",
                LogClassification.Error);
            return default;
        }
    }
}
