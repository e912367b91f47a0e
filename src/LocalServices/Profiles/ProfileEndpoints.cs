/*
 * Maps the routes that read and save a user's profile through ProfileStore, and one that tells a
 * session its class and units. An unknown user gets 404 for the profile, but the session
 * configuration still answers, with default data sharing and no class name if no class is found.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Accounts;
using Mirevo.LocalServices.Content;

namespace Mirevo.LocalServices.Profiles;

internal static class ProfileEndpoints
{
    public static void MapProfiles(this IEndpointRouteBuilder routes, ProfileStore profiles, UnitList units)
    {
        routes.MapGet("/users/{id}/profile", (string id) =>
            profiles.Find(id) is { } profile ? Results.Ok(profile) : Results.NotFound());

        routes.MapPost("/users/{id}/profile", (string id, ProfileUpdate body) =>
        {
            // The JSON options refuse null for the array itself but do not look at its elements,
            // so a body with [null] gets this far.
            if (Array.Exists(body.Agreements, static item => item is null))
                return Results.BadRequest();
            return profiles.Save(id, body) ? Results.Ok(new { }) : Results.NotFound();
        });

        routes.MapGet("/users/{id}/sessionConfig", (string id, string? classLearner) =>
        {
            var found = profiles.FindClass(id, classLearner ?? "");
            return new
            {
                classLearnerId = found is null ? "" : classLearner,
                className = found?.Name ?? "",
                dataSharing = found?.DataSharing ?? new DataSharing(),
                moduleSelection = units.IDs,
                module = "",
            };
        });
    }
}
