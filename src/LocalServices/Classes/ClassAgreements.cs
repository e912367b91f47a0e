using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.LocalServices.Accounts;

namespace Mirevo.LocalServices.Classes;

internal static class ClassAgreements
{
    /// <summary>What a class asks its learners to agree to; most ask for nothing.</summary>
    public static DataSharing FindAgreement(this SqliteConnection connection, string? classID) =>
        connection.QuerySingleOrDefault<DataSharing>(
            """
            SELECT ID AS AgreementID, Text AS AgreementText, Url AS AgreementUrl, AnonymiseData, Mandatory,
                1 AS EnableDataSharing
            FROM ClassAgreements WHERE Class = @classID
            """,
            new { classID }) ?? new DataSharing();
}
