using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace CoachHop.Engine;

/// <summary>
/// Refuses texts in which a list has a gap: nobody who walks through a list of records expects one. A list whose places may be free says
/// so by its type, such as <c>List&lt;Place?></c> of a struct.
/// </summary>
class WholeListResolver : DefaultContractResolver
{
    protected override JsonArrayContract CreateArrayContract(Type type)
    {
        var contract = base.CreateArrayContract(type);
        if (contract.CollectionItemType is { } item && Nullable.GetUnderlyingType(item) != null)
            return contract;
        contract.OnDeserializedCallbacks.Add((list, _) =>
        {
            if (list is IList entries && entries.Contains(null))
                throw new JsonSerializationException("A list has an empty entry.");
        });
        return contract;
    }
}
