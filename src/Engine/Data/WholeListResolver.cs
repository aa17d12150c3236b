using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace CoachHop.Engine;

/// <summary>Refuses texts in which a list has a gap: nobody who walks through a list of records expects one.</summary>
class WholeListResolver : DefaultContractResolver
{
    protected override JsonArrayContract CreateArrayContract(Type type)
    {
        var contract = base.CreateArrayContract(type);
        contract.OnDeserializedCallbacks.Add((list, _) =>
        {
            if (list is IList entries && entries.Contains(null))
                throw new JsonSerializationException("A list has an empty entry.");
        });
        return contract;
    }
}
