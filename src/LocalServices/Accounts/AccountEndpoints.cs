/*
 * Maps the HTTP routes for signing in and out, joining a class and reading a device's settings
 * onto AccountStore. The sign-in handlers pass fields of the JSON body to the store and give its
 * result to Answer, which turns null into 403 and anything else into a logged 200. The handlers
 * keep no state of their own: they share the store, units and options given to MapAccounts.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Content;

namespace Mirevo.LocalServices.Accounts;

internal static class AccountEndpoints
{
    public static void MapAccounts(
        this IEndpointRouteBuilder routes, AccountStore accounts, UnitList units, LocalServerOptions options)
    {
        routes.MapPost("/auth/app-login/code", (CodeLogin body) =>
            Answer(accounts.SignIn(body.Code, body.UniqueHardwareID), "A learner signed in with a code", options));

        // The key is compared before the store is called, so a wrong one creates neither user nor
        // token. SignInFromIntegrator never returns null, so a 403 here means the key.
        routes.MapPost("/auth/app-login/integrator-store", (IntegratorLogin body) =>
            body.IntegratorKey == options.IntegratorKey
                ? Answer(accounts.SignInFromIntegrator(body.OrganizationKey, body.UserId, body.UniqueHardwareId), "An integrator signed in", options)
                : Results.StatusCode(StatusCodes.Status403Forbidden));

        // CreateGuest reads the account's length, so a body without an account is passed on as an
        // empty one.
        routes.MapPost("/users/createGuest", (GuestLogin body) =>
            Answer(accounts.CreateGuest(body.Account ?? "", body.UniqueHardwareID), "A guest came", options));

        routes.MapPost("/shortCodes/joinClass", (JoinClass body) =>
            Answer(accounts.JoinClass(body.Code, body.ClassLearner, body.UniqueHardwareID), "A learner joined a class", options));

        // The store clears the user only where token and id belong together; the answer is the
        // same empty object either way.
        routes.MapPost("/users/{id}/app-logout", (string id, HttpRequest request) =>
        {
            accounts.SignOut(id, request.Headers["sessiontoken"].ToString());
            options.Log("A learner signed out");
            return new { };
        });

        // This machine is the only region.
        routes.MapGet("/shortCodes/getRegion/{region}", (HttpRequest request) =>
            new { url = $"{request.Scheme}://{request.Host}", apikey = options.ApiKey });

        // The token comes from the query string. FindUser may still give null for a known token,
        // when nobody is signed in on the device.
        routes.MapGet("/devices/settings", (string token) =>
            accounts.KnowsToken(token)
                ? Results.Ok(new { displayName = "Mirevo", content = units.IDs, logoData = DemoData.LogoFor(accounts.FindUser(token)), config = "{}" })
                : Results.Unauthorized());
    }

    private static IResult Answer<T>(T? answer, string what, LocalServerOptions options) where T : class
    {
        if (answer is null)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        options.Log(what);
        return Results.Ok(answer);
    }
}
