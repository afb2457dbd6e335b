using System.Xml.Linq;
using Microsoft.AspNetCore.DataProtection.Repositories;

namespace Starveil.Backend.Data;

/// <summary>Stores the keys of all tokens, so that tokens are valid in every process and after a restart.</summary>
internal sealed class KeysTable(Database database) : IXmlRepository
{
    public IReadOnlyCollection<XElement> GetAllElements() =>
        [.. Wait(() => database.Read(work => work.List<string>("SELECT xml FROM keys"))).Select(XElement.Parse)];

    public void StoreElement(XElement element, string friendlyName) => Wait(() => database.Change(work => work.Execute(
        "INSERT INTO keys (name, xml) VALUES (@friendlyName, @xml)", new { friendlyName, xml = $"{element}" })));

    // The interface is synchronous. Blocking a thread is fine here: keys are rarely read.
    private static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();
}
