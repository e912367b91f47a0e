using Mirevo.Core.Content;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Customisations;

/// <summary>The customisations that the local services send can be read, and belong to a unit.</summary>
public sealed class CustomisationsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string file in report.Files("customisations"))
        {
            var values = report.ReadObject(file);
            if (!Directory.Exists(report.PathOf($"units/{values["content"]}")))
                report.Add(file, 0, $"there is no unit \"{values["content"]}\"");
            if (values["texts"]?["en"] is not JObject)
                report.Add(file, 0, "there are no English texts");
        }
    }
}
