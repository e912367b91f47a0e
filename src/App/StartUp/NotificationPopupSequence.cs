/*
 * Fetches one notification from the backend and shows it in a dialog if it is meant for this
 * deployment and build. TimelineCR starts Fetch and waits for it with a time limit; a reply that
 * is late, failed or meant for others ends the sequence without a dialog. RunMemory keeps it to
 * one attempt in a run.
 */
using System.Collections;
using Mirevo.Backend.Client;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.StartUp;

/// <summary>Shows what we have to tell the users of this deployment and build, if there is anything.</summary>
public sealed class NotificationPopupSequence : Sequence
{
    private const string Asked = "notification";

    /// <summary>Seconds; nobody waits longer for news.</summary>
    private const float Patience = 3;

    public override bool ShouldSkip() => RunMemory.Current.Knows(Asked) || !AppSettings.Features.Internet;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        // Noted before the reply is there, so a failed or late request is not repeated in this run
        // either.
        RunMemory.Current.Note(Asked);
        var request = Fetch();
        double end = World.Clock.UnscaledTime + Patience;
        yield return Wait.Until(() => request.IsCompleted || World.Clock.UnscaledTime >= end);
        // The test for success comes first: GetResult would block on a request still running and
        // throw on a failed one. Null does not match the pattern either.
        if (!request.IsCompletedSuccessfully || request.GetAwaiter().GetResult() is not { IsForUs: true } notification)
            yield break;
        var dialog = this.AddDialog<DialogUI>("Notification");
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.Populate(
            notification.NotificationTitle ?? "", notification.NotificationText ?? "", Localisation.GetText("CONTINUE"));
        yield return dialog.RunCR();
    }

    private async Task<NotificationData?> Fetch()
    {
        var reply = await DirectCalls.Get("notification", RequestHeaders.Key(), token: Token);
        var (notification, problem) = reply.Read<NotificationData>();
        if (notification is null)
            MVLogger.Log($"Failed to fetch notification config: {problem}", LogClassification.Error);
        return notification;
    }

    /// <summary>
    /// Maps the names to camel case, so NotificationOn is read from "notificationOn".
    /// </summary>
    [JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
    private sealed record NotificationData
    {
        public bool NotificationOn { get; init; }

        /// <summary>The id of the deployment option that it is for.</summary>
        public string? Deployment { get; init; }

        public string? NotificationTitle { get; init; }

        public string? NotificationText { get; init; }

        /// <summary>
        /// Empty if the reply leaves it out, and then the notification is for no build.
        /// </summary>
        public string[] BundleVersions { get; init; } = [];

        /// <summary>
        /// Computed from the other values and kept out of the JSON. The build must match an entry
        /// exactly.
        /// </summary>
        [JsonIgnore]
        public bool IsForUs => NotificationOn
            && Deployment == DeploymentOptions.Current.ID
            && BundleVersions.Contains(BuildInfo.BUNDLE_VERSION);
    }
}
