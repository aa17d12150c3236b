using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace CoachHop.Engine;

/// <summary>
/// Refuses JSON lists with a null entry, because code that goes through a list of records doesn't expect one. A list that may have null
/// entries says so by its type, such as <c>List&lt;Place?></c> for a struct.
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
